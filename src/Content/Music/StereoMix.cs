using System.Runtime.InteropServices;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// The stereo mix of one loop. It is a ring: what sounds past the end goes on at the start, so the loop has no seam.
/// </summary>
public sealed unsafe class StereoMix(int length) : IDisposable
{
    // Tens of megabytes for a second or two: outside the heap, which would keep them for minutes.
    private readonly float* memory = (float*)NativeMemory.AllocZeroed((nuint)length * 3, sizeof(float));
    private float* paper;
    private int room;

    public int Length => length;

    private Span<float> Left => new(memory, length);

    private Span<float> Right => new(memory + length, length);

    /// <summary>What the room hears.</summary>
    private Span<float> Send => new(memory + 2L * length, length);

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
        var at = (int)(start * SfxSynth.Rate) % length;
        while (!wave.IsEmpty)
        {
            var part = wave[..Math.Min(wave.Length, length - at)];
            AddTo(Left[at..], part, vol * MathF.Sqrt(1 - pan));
            AddTo(Right[at..], part, vol * MathF.Sqrt(1 + pan));
            AddTo(Send[at..], part, vol * room);
            wave = wave[part.Length..];
            at = 0;
        }
    }

    /// <summary>Repeats what the room hears, softer each time and from side to side.</summary>
    public void Echo(float seconds)
    {
        var delay = (int)(seconds * SfxSynth.Rate);
        for (var n = 1; n <= 4; n++)
        {
            var side = n % 2 == 1 ? Right : Left;
            var vol = 0.55f * MathF.Pow(0.5f, n);
            var cut = length - n * delay % length;
            AddTo(side[(length - cut)..], Send[..cut], vol);
            AddTo(side, Send[cut..], vol);
        }
    }

    /// <summary>
    /// A hall of eight crossed delays. Three seconds are played in beforehand, so that the start already hears the end.
    /// </summary>
    public void Reverb(float wet)
    {
        int[] times = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];
        var lines = times.Select(t => new float[t]).ToArray();
        var at = new int[8];
        var damp = new float[8];
        var taps = new float[8];
        Span<float> left = Left, right = Right, send = Send;
        for (var i = -3 * SfxSynth.Rate; i < length; i++)
        {
            var now = i < 0 ? i + length : i;
            var sum = 0f;
            for (var k = 0; k < 8; k++)
            {
                damp[k] += 0.45f * (lines[k][at[k]] - damp[k]);
                sum += taps[k] = damp[k] * 0.84f;
            }
            for (var k = 0; k < 8; k++)
            {
                lines[k][at[k]] = send[now] + taps[k] - sum / 4;
                if (++at[k] == times[k]) at[k] = 0;
            }
            if (i < 0) continue;
            left[i] += wet * (taps[0] - taps[2] + taps[4] - taps[6]);
            right[i] += wet * (taps[1] - taps[3] + taps[5] - taps[7]);
        }
    }

    /// <summary>The mean level so far, as ears weigh it: the lowest octaves count little.</summary>
    public float Level()
    {
        double power = 0;
        Span<float> left = Left, right = Right;
        float lowLeft = 0, lowRight = 0;
        for (var i = 0; i < length; i++)
        {
            lowLeft += 0.025f * (left[i] - lowLeft);
            lowRight += 0.025f * (right[i] - lowRight);
            float l = left[i] - lowLeft, r = right[i] - lowRight;
            power += l * l + r * r;
        }
        return MathF.Sqrt((float)(power / (2 * length)) + 1e-9f);
    }

    /// <summary>Reads samples from a moment on, left and right by turns; rare peaks are rounded off instead of clipped.</summary>
    public void Read(int at, float gain, Span<short> samples)
    {
        Span<float> left = Left[at..], right = Right[at..];
        for (var i = 0; i < samples.Length / 2; i++)
        {
            samples[2 * i] = (short)MathF.Round(Round(left[i] * gain) * short.MaxValue);
            samples[2 * i + 1] = (short)MathF.Round(Round(right[i] * gain) * short.MaxValue);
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
