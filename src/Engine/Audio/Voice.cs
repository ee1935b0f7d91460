namespace Lampwarren.Engine.Audio;

/// <summary>
/// One sound in the mix. The main thread writes its requests while it holds the mixer's lock. The sound thread reads them at the
/// start of each block and keeps its own state. Every change of volume is spread over a block, because sudden changes would click.
/// </summary>
internal sealed class Voice
{
    // Sounds that are later than this are skipped, for example after the device was lost or the computer slept.
    private const double MaxPlaybackDelaySeconds = 0.5;

    // Requests of the main thread. It changes RequestedPlaybackId to play the clip from the beginning.
    public AudioClip? Clip;
    public double PlaybackRequestTime;
    public bool IsLooping, IsPlaying;
    public float Volume;
    public int RequestedPlaybackId;

    // State of the sound thread: the current sound, and the previous one while it fades out.
    private Playhead current, previous;
    private float targetVolume;
    private double lastMixTime;
    private int currentPlaybackId;
    private volatile int endedPlaybackId;

    /// <summary>Whether the sound that was started last has been played to its end.</summary>
    public bool HasEnded => endedPlaybackId == RequestedPlaybackId;

    /// <param name="now">Real time in seconds.</param>
    public void ApplyPlaybackRequests(double now)
    {
        targetVolume = IsPlaying ? Volume : 0;
        var isNew = currentPlaybackId != RequestedPlaybackId;
        if (isNew)
        {
            currentPlaybackId = RequestedPlaybackId;
            // The previous sound fades out while the new one begins.
            if (current.Volume > 0) previous = current;
            // Effects begin at full volume, because their first moment matters. Loops fade in, so that their first sample doesn't click.
            current = new Playhead { Clip = Clip, IsLooping = IsLooping, Volume = IsLooping ? 0 : targetVolume };
        }
        // The delay of a new sound is measured from its request, that of the current sound from the last mixed block.
        var dueTime = isNew ? PlaybackRequestTime : lastMixTime;
        lastMixTime = now;
        var isTooLate = now - dueTime > MaxPlaybackDelaySeconds;
        if (!isTooLate || current.IsLooping) return;
        // The device was lost or the computer slept. The effect would no longer fit what is on the screen, so end it.
        current = previous = default;
        endedPlaybackId = currentPlaybackId;
    }

    public void AddTo(Span<float> block)
    {
        previous.AddTo(block, targetVolume: 0);
        if (previous.Volume == 0) previous = default;
        if (current.Clip == null) return;
        current.AddTo(block, targetVolume);
        if (current.Clip == null) endedPlaybackId = currentPlaybackId;
    }

    private struct Playhead
    {
        public AudioClip? Clip;
        public bool IsLooping;
        public float Volume;
        private int nextClipFrame;

        /// <summary>Adds the next frames to the block while the volume changes to the new value. Silent sounds don't advance.</summary>
        public void AddTo(Span<float> block, float targetVolume)
        {
            if (Clip == null || (Volume == 0 && targetVolume == 0)) return;
            // Change the volume evenly over the block until it reaches the target. A frame has two samples, one for each ear.
            var gainStep = (targetVolume - Volume) / (block.Length / 2);
            Span<short> buffer = stackalloc short[AudioClip.GetReadBufferLength(frames: AudioMixer.BlockSamples / 2, channels: 2)];
            // A looping clip may begin again in the middle of the block.
            while (!block.IsEmpty && Clip != null)
            {
                int missingFrames = block.Length / 2, framesUntilEnd = Clip.FrameCount - nextClipFrame;
                var frameCount = Math.Min(missingFrames, framesUntilEnd);
                var samples = Clip.Read(nextClipFrame, frameCount, buffer);
                if (Clip.ChannelCount == 1) AddMono(block, samples, Volume, gainStep);
                else AddStereo(block, samples, Volume, gainStep);
                Volume += frameCount * gainStep;
                nextClipFrame += frameCount;
                block = block[(2 * frameCount)..];
                if (nextClipFrame < Clip.FrameCount) continue;
                nextClipFrame = 0;
                if (!IsLooping) Clip = null;
            }
            Volume = targetVolume;
        }

        private static void AddMono(Span<float> block, ReadOnlySpan<short> samples, float gain, float gainStep)
        {
            for (var i = 0; i < samples.Length; i++)
            {
                var value = samples[i] * (gain / 32768);
                block[2 * i] += value;
                block[2 * i + 1] += value;
                gain += gainStep;
            }
        }

        // Samples are 16-bit numbers. Dividing by 32768 converts them to the range of −1 to 1.
        private static void AddStereo(Span<float> block, ReadOnlySpan<short> samples, float gain, float gainStep)
        {
            for (var i = 0; i < samples.Length; i += 2)
            {
                var scale = gain / 32768;
                block[i] += samples[i] * scale;
                block[i + 1] += samples[i + 1] * scale;
                gain += gainStep;
            }
        }
    }
}
