using System.Runtime.InteropServices;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// The stereo mix of one loop, made while it is read: a ring holds what rings on and what the echo still needs, not the
/// whole song. The band begins some seconds early, so that the start hears the end and the loop has no seam.
/// </summary>
public sealed unsafe class StereoMix : IDisposable
{
    /// <summary>Moments that are mixed at a time, that a note may ring, and after which the hall is as it always was.</summary>
    private const int Piece = 4096, Longest = 13 * SfxSynth.Rate / 2, Hall = 3 * SfxSynth.Rate;

    private const float Wet = 0.3f;

    /// <summary>How far apart left and right stand, against where the band sits.</summary>
    private const float Width = 1.6f;

    private static readonly int[] Delays = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    private readonly Note[] notes;
    private readonly int echo, ring;

    // Megabytes for a second or two: outside the heap, which would keep them for minutes.
    private readonly float* memory;
    private float* paper;
    private int room;

    // Moments of the song: where the round begins that the band plays now, up to where all is mixed, and is forgotten.
    private int round, done, forgotten;
    private int next;

    private readonly float[][] lines = [.. Delays.Select(static t => new float[t])];
    private readonly int[] at = new int[Delays.Length];
    private readonly float[] damp = new float[Delays.Length], taps = new float[Delays.Length];

    /// <param name="length">Of the loop.</param>
    /// <param name="notes">All of it.</param>
    /// <param name="echo">Seconds from one echo to the next, 0 for none.</param>
    public StereoMix(int length, IEnumerable<Note> notes, float echo)
    {
        Length = length;
        this.notes = [.. notes.OrderBy(static n => n.Start)];
        this.echo = (int)(echo * SfxSynth.Rate);
        ring = 4 * this.echo + Longest + Piece;
        memory = (float*)NativeMemory.AllocZeroed((nuint)ring * 3, sizeof(float));
        forgotten = done = -Hall - Longest;
        while (round > done) round -= length;
        while (next < this.notes.Length && Moment(this.notes[next].Start) < done) next++;
    }

    public int Length { get; }

    private Span<float> Left => new(memory, ring);

    private Span<float> Right => new(memory + ring, ring);

    /// <summary>What the room hears.</summary>
    private Span<float> Send => new(memory + 2L * ring, ring);

    public void Dispose()
    {
        NativeMemory.Free(memory);
        NativeMemory.Free(paper);
    }

    /// <summary>Silence to write the next note on; the same memory every time, since a song has thousands of them.</summary>
    public Span<float> Blank(int samples)
    {
        if (room < samples) paper = (float*)NativeMemory.Realloc(paper, (nuint)(room = samples) * sizeof(float));
        var blank = new Span<float>(paper, samples);
        blank.Clear();
        return blank;
    }

    public void Add(ReadOnlySpan<float> wave, float start, float vol, float pan, float room)
    {
        if (wave.Length > Longest) throw new ArgumentException("a note rings too long");
        var at = Place(Moment(start));
        while (!wave.IsEmpty)
        {
            var part = wave[..Math.Min(wave.Length, ring - at)];
            AddTo(Left[at..], part, vol * MathF.Sqrt(1 - pan));
            AddTo(Right[at..], part, vol * MathF.Sqrt(1 + pan));
            AddTo(Send[at..], part, vol * room);
            wave = wave[part.Length..];
            at = 0;
        }
    }

    /// <summary>
    /// Reads the samples from a moment on, left and right by turns; rare peaks are rounded off instead of clipped. Each
    /// moment can be read once, in their order.
    /// </summary>
    public void Read(int from, float gain, Span<short> samples)
    {
        var end = from + samples.Length / 2;
        while (done < end)
        {
            Forget(Math.Min(done, from));
            Mix(done < 0 ? Math.Min(done + Piece, 0) : Math.Min(done + Piece, Length));
        }
        Span<float> left = Left, right = Right;
        for (int i = from, to = 0; i < end; i++)
        {
            var place = Place(i);
            float middle = (left[place] + right[place]) / 2, side = Width * (left[place] - middle);
            samples[to++] = (short)MathF.Round(Round((middle + side) * gain) * short.MaxValue);
            samples[to++] = (short)MathF.Round(Round((middle - side) * gain) * short.MaxValue);
        }
    }

    private int Moment(float start) => round + (int)(start * SfxSynth.Rate);

    private int Place(int moment) => (moment % ring + ring) % ring;

    private void Mix(int end)
    {
        while (notes.Length > 0)
        {
            if (next == notes.Length) (next, round) = (0, round + Length);
            if (Moment(notes[next].Start) >= end) break;
            notes[next].Voice.Play(notes[next], this);
            next++;
        }
        for (; done < end; done++)
        {
            if (echo > 0) Echo(done);
            if (done >= -Hall) Reverb(Place(done));
        }
    }

    /// <summary>Repeats what the room hears, softer each time and from side to side.</summary>
    private void Echo(int moment)
    {
        var to = Place(moment);
        for (var n = 1; n <= 4; n++)
        {
            var side = n % 2 == 1 ? Right : Left;
            side[to] += 0.55f / (1 << n) * Send[Place(moment - n * echo)];
        }
    }

    /// <summary>A hall of eight crossed delays.</summary>
    private void Reverb(int place)
    {
        var sum = 0f;
        for (var k = 0; k < taps.Length; k++)
        {
            damp[k] += 0.45f * (lines[k][at[k]] - damp[k]);
            sum += taps[k] = damp[k] * 0.84f;
        }
        for (var k = 0; k < taps.Length; k++)
        {
            lines[k][at[k]] = Send[place] + taps[k] - sum / 4;
            if (++at[k] == Delays[k]) at[k] = 0;
        }
        Left[place] += Wet * (taps[0] - taps[2] + taps[4] - taps[6]);
        Right[place] += Wet * (taps[1] - taps[3] + taps[5] - taps[7]);
    }

    /// <summary>What was read makes room; the echo remembers longer.</summary>
    private void Forget(int end)
    {
        for (; forgotten < end; forgotten++)
        {
            var place = Place(forgotten);
            Left[place] = Right[place] = Send[Place(forgotten - 4 * echo)] = 0;
        }
    }

    private static float Round(float v)
    {
        const float knee = 0.6f, most = 0.95f;
        var a = Math.Abs(v);
        return a < knee ? v : MathF.CopySign(knee + (most - knee) * MathF.Tanh((a - knee) / (most - knee)), v);
    }

    private static void AddTo(Span<float> into, ReadOnlySpan<float> wave, float vol)
    {
        var i = 0;
        for (; i <= wave.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            var sum = new Vector<float>(into[i..]) + vol * new Vector<float>(wave[i..]);
            sum.CopyTo(into[i..]);
        }
        for (; i < wave.Length; i++) into[i] += vol * wave[i];
    }
}
