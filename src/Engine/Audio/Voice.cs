namespace Lampwarren.Engine.Audio;

/// <summary>
/// One sound in the mix. The main thread says what it wishes under the mixer's gate; the mixing thread takes that over
/// at the start of a block and keeps its own state. Every change of volume, even to silence, lasts a block: no clicks.
/// </summary>
internal sealed class Voice
{
    /// <summary>Who fetches no sound for so many seconds, with a lost device or asleep, doesn't want to hear later what he missed.</summary>
    private const double Missed = 0.5;

    // Wishes.
    public AudioClip? Clip;
    public double Asked;
    public bool Loop, Playing;
    public float Volume;
    public int Starts;

    // Of the mixing thread: what plays, and what it cut off and still fades out.
    private Playhead now, before;
    private float target;
    private double fetched;
    private int started;
    private volatile int ended;

    /// <summary>Whether the sound of the last start has run out.</summary>
    public bool Over => ended == Starts;

    /// <param name="time">Real time in seconds.</param>
    public void TakeWishes(double time)
    {
        target = Playing ? Volume : 0;
        var late = time - fetched > Missed;
        fetched = time;
        if (started != Starts)
        {
            started = Starts;
            late = time - Asked > Missed;
            if (now.Gain > 0) before = now;
            // A blow begins as hard as it is; what lasts may begin anywhere in its wave.
            now = new Playhead { Clip = Clip, Loop = Loop, Gain = Loop ? 0 : target };
        }
        if (!late || now.Loop) return;
        now = before = default;
        ended = started;
    }

    public void AddTo(Span<float> block)
    {
        before.AddTo(block, 0);
        if (before.Gain == 0) before = default;
        if (now.Clip == null) return;
        now.AddTo(block, target);
        if (now.Clip == null) ended = started;
    }

    private struct Playhead
    {
        public AudioClip? Clip;
        public bool Loop;
        public float Gain;
        private int at;

        /// <summary>Adds the next frames while the gain goes to a new one; a sound that has faded to nothing stands still.</summary>
        public void AddTo(Span<float> block, float to)
        {
            if (Clip == null || (Gain == 0 && to == 0)) return;
            var step = (to - Gain) / (block.Length / 2);
            Span<short> room = stackalloc short[AudioClip.Room(AudioMixer.BlockLength / 2, 2)];
            while (!block.IsEmpty && Clip != null)
            {
                var frames = Math.Min(block.Length / 2, Clip.Frames - at);
                var samples = Clip.Read(at, frames, room);
                if (Clip.Channels == 1) AddMono(block, samples, Gain, step);
                else AddStereo(block, samples, Gain, step);
                Gain += frames * step;
                at += frames;
                block = block[(2 * frames)..];
                if (at < Clip.Frames) continue;
                at = 0;
                if (!Loop) Clip = null;
            }
            Gain = to;
        }

        private static void AddMono(Span<float> block, ReadOnlySpan<short> samples, float gain, float step)
        {
            for (var i = 0; i < samples.Length; i++)
            {
                var v = samples[i] * (gain / 32768);
                block[2 * i] += v;
                block[2 * i + 1] += v;
                gain += step;
            }
        }

        private static void AddStereo(Span<float> block, ReadOnlySpan<short> samples, float gain, float step)
        {
            for (var i = 0; i < samples.Length; i += 2)
            {
                var k = gain / 32768;
                block[i] += samples[i] * k;
                block[i + 1] += samples[i + 1] * k;
                gain += step;
            }
        }
    }
}
