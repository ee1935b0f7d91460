using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Short-time spectra of a sound, and what they say about its loudness and balance.</summary>
public sealed class Spectrum
{
    public const int Size = 2048;

    private static readonly double[] Window = [.. Enumerable.Range(0, Size).Select(i => 0.5 - 0.5 * Math.Cos(2 * Math.PI * i / Size))];
    private static readonly float[] Ear = [.. Enumerable.Range(0, Size / 2).Select(k => Hearing(FrequencyOf(k)))];
    private static readonly float[] Steady = [.. Enumerable.Range(0, Size / 2).Select(k => SteadyHearing(FrequencyOf(k)))];

    /// <summary>One column every so many samples; what goes round sounds before its start and after its end.</summary>
    public Spectrum(ReadOnlySpan<float> wave, int hop, bool round)
    {
        Columns = new float[Math.Max(1, (wave.Length + hop - 1) / hop)][];
        double[] re = new double[Size], im = new double[Size];
        for (var c = 0; c < Columns.Length; c++)
        {
            for (var i = 0; i < Size; i++)
            {
                var at = c * hop + i - Size / 2;
                if (round) at = (at % wave.Length + wave.Length) % wave.Length;
                re[i] = at >= 0 && at < wave.Length ? wave[at] * Window[i] : 0;
            }
            Array.Clear(im);
            Transform(re, im);
            var column = Columns[c] = new float[Size / 2];
            // Scaled so that a column's sum is the mean square of the wave.
            for (var k = 0; k < column.Length; k++) column[k] = (float)((re[k] * re[k] + im[k] * im[k]) * 2 / (0.375 * Size * Size));
        }
    }

    /// <summary>Power by frequency, column by column.</summary>
    public float[][] Columns { get; }

    public static double FrequencyOf(int bin) => bin * (double)AudioClip.SampleRate / Size;

    public static int BinOf(double frequency) => (int)Math.Round(frequency * Size / AudioClip.SampleRate);

    /// <summary>How loud each column is to the ear, in decibels, without whatever lies below a frequency.</summary>
    public float[] Loudness(float above = 0) => [.. Columns.Select(c =>
    {
        var sum = 0f;
        for (var k = Math.Max(1, BinOf(above)); k < c.Length; k++) sum += c[k] * Ear[k];
        return 10 * MathF.Log10(sum + 1e-9f);
    })];

    /// <summary>How loud all of it is as something that lasts, in decibels.</summary>
    public float Level()
    {
        var sum = 0.0;
        foreach (var column in Columns)
            for (var k = 1; k < column.Length; k++) sum += column[k] * Steady[k];
        return (float)(10 * Math.Log10(sum / Columns.Length + 1e-9));
    }

    /// <summary>Shares of the power below 200 Hz, up to 800, up to 3,000, up to 6,000 and above.</summary>
    public float[] Balance()
    {
        int[] edges = [200, 800, 3000, 6000, int.MaxValue];
        var share = new float[edges.Length];
        foreach (var column in Columns)
            for (var k = 1; k < column.Length; k++) share[Array.FindIndex(edges, e => FrequencyOf(k) < e)] += column[k];
        var sum = share.Sum() + 1e-12f;
        return [.. share.Select(s => s / sum)];
    }

    /// <summary>The weight of a frequency in what ears take for loudness (the standard curve A), as power.</summary>
    private static float Hearing(double f)
    {
        double f2 = f * f;
        var gain = 12194 * 12194 * f2 * f2
            / ((f2 + 20.6 * 20.6) * Math.Sqrt((f2 + 107.7 * 107.7) * (f2 + 737.9 * 737.9)) * (f2 + 12194 * 12194));
        return (float)(gain * gain * 1.585);
    }

    /// <summary>The same for what goes on and on, where bass weighs more (the standard curve K, nearly).</summary>
    private static float SteadyHearing(double f)
    {
        double shelf = Math.Pow(f / 1682, 4), low = f * f / (f * f + 38 * 38);
        return (float)((1 + 2.51 * shelf) / (1 + shelf) * low * low);
    }

    /// <summary>The fast Fourier transform, in place.</summary>
    private static void Transform(double[] re, double[] im)
    {
        var n = re.Length;
        for (int i = 1, j = 0; i < n; i++)
        {
            var bit = n >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) (re[i], re[j], im[i], im[j]) = (re[j], re[i], im[j], im[i]);
        }
        for (var len = 2; len <= n; len <<= 1)
        {
            var (ws, wc) = Math.SinCos(2 * Math.PI / len);
            for (var i = 0; i < n; i += len)
            {
                double cr = 1, ci = 0;
                for (int a = i, b = i + len / 2; a < i + len / 2; a++, b++)
                {
                    double xr = re[b] * cr - im[b] * ci, xi = re[b] * ci + im[b] * cr;
                    (re[b], im[b], re[a], im[a]) = (re[a] - xr, im[a] - xi, re[a] + xr, im[a] + xi);
                    (cr, ci) = (cr * wc - ci * ws, cr * ws + ci * wc);
                }
            }
        }
    }
}
