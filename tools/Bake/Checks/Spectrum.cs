using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>The spectrum of a sound over time, and the loudness that follows from it.</summary>
public sealed class Spectrum
{
    /// <summary>Number of samples that each spectrum is calculated from.</summary>
    public const int WindowSize = 2048;

    // Each spectrum fades its samples in and out, because sharp edges would add frequencies that aren't in the sound.
    private static readonly double[] FadeFactors = [.. Enumerable.Range(0, WindowSize).Select(i => 0.5 - 0.5 * Math.Cos(2 * Math.PI * i / WindowSize))];
    private const double MeanSquareOfFadeFactors = 0.375;
    private static readonly float[] FrequencyWeightsForShortSound =
        [.. Enumerable.Range(0, WindowSize / 2).Select(bin => GetFrequencyWeightForShortSound(GetFrequency(bin)))];
    private static readonly float[] FrequencyWeightsForLoopedSound =
        [.. Enumerable.Range(0, WindowSize / 2).Select(bin => GetFrequencyWeightForLoopedSound(GetFrequency(bin)))];

    /// <summary>Calculates the spectra: each shows how strong every frequency is at one moment.</summary>
    /// <param name="wave">The samples, from -1 to 1.</param>
    /// <param name="hopSize">Number of samples from one spectrum to the next.</param>
    /// <param name="loops">Whether the samples before the start are those from the end, and the other way round.</param>
    public Spectrum(ReadOnlySpan<float> wave, int hopSize, bool loops)
    {
        SpectrumByTime = new float[Math.Max(1, (wave.Length + hopSize - 1) / hopSize)][];
        double[] re = new double[WindowSize], im = new double[WindowSize];
        for (var i = 0; i < SpectrumByTime.Length; i++)
        {
            CopyFadedSamples(wave, middle: i * hopSize, loops, re);
            Array.Clear(im);
            ApplyFourierTransform(re, im);
            var spectrum = SpectrumByTime[i] = new float[WindowSize / 2];
            // Scale the values so that their sum is the power of the sound at this moment: the mean square of its samples. The factor 2 stands for the
            // upper half of the transform, which is a mirror image of the lower half.
            for (var bin = 0; bin < spectrum.Length; bin++)
                spectrum[bin] = (float)((re[bin] * re[bin] + im[bin] * im[bin]) * 2 / (MeanSquareOfFadeFactors * WindowSize * WindowSize));
        }
    }

    /// <summary>One spectrum for each hop: the power of each frequency bin.</summary>
    public float[][] SpectrumByTime { get; }

    /// <summary>Returns the frequency of a bin in hertz.</summary>
    public static double GetFrequency(int bin) => bin * (double)AudioClip.SampleRate / WindowSize;

    /// <summary>Returns the bin that contains a frequency, given in hertz.</summary>
    public static int GetBin(double frequency) => (int)Math.Round(frequency * WindowSize / AudioClip.SampleRate);

    /// <summary>Returns the perceived loudness of each spectrum in decibels, without the frequencies below the lowest one.</summary>
    public float[] MeasureLoudness(float lowestFrequency = 0) => [.. SpectrumByTime.Select(spectrum =>
    {
        var power = 0f;
        for (var bin = Math.Max(1, GetBin(lowestFrequency)); bin < spectrum.Length; bin++) power += spectrum[bin] * FrequencyWeightsForShortSound[bin];
        return 10 * MathF.Log10(power + 1e-9f);
    })];

    /// <summary>Returns the loudness of the whole sound in decibels, as people perceive a continuous sound.</summary>
    public float MeasureLoudnessWhenLooped()
    {
        var power = 0.0;
        foreach (var spectrum in SpectrumByTime)
            for (var bin = 1; bin < spectrum.Length; bin++) power += spectrum[bin] * FrequencyWeightsForLoopedSound[bin];
        return (float)(10 * Math.Log10(power / SpectrumByTime.Length + 1e-9));
    }

    /// <summary>Returns which shares of the power are below 200 Hz, below 800, below 3,000, below 6,000, and above.</summary>
    public float[] MeasureSharesOfFrequencyBands()
    {
        int[] limits = [200, 800, 3000, 6000, int.MaxValue];
        var shares = new float[limits.Length];
        foreach (var spectrum in SpectrumByTime)
            for (var bin = 1; bin < spectrum.Length; bin++) shares[Array.FindIndex(limits, limit => GetFrequency(bin) < limit)] += spectrum[bin];
        var sum = shares.Sum() + 1e-12f;
        return [.. shares.Select(s => s / sum)];
    }

    /// <summary>Copies the samples around a position, and fades them in and out.</summary>
    private static void CopyFadedSamples(ReadOnlySpan<float> wave, int middle, bool loops, double[] window)
    {
        for (var i = 0; i < WindowSize; i++)
        {
            var at = middle + i - WindowSize / 2;
            if (loops) at = (at % wave.Length + wave.Length) % wave.Length;
            window[i] = at >= 0 && at < wave.Length ? wave[at] * FadeFactors[i] : 0;
        }
    }

    /// <summary>Returns how much a frequency adds to the loudness of a short sound: the standard A-weighting, as a factor of power.</summary>
    private static float GetFrequencyWeightForShortSound(double frequency)
    {
        double f2 = frequency * frequency;
        var gain = 12194 * 12194 * f2 * f2 / ((f2 + 20.6 * 20.6) * Math.Sqrt((f2 + 107.7 * 107.7) * (f2 + 737.9 * 737.9)) * (f2 + 12194 * 12194));
        return (float)(gain * gain * 1.585);
    }

    // Close to the standard K-weighting, as a factor of power. In a continuous sound, bass counts more.
    private static float GetFrequencyWeightForLoopedSound(double frequency)
    {
        double shelf = Math.Pow(frequency / 1682, 4), highPass = frequency * frequency / (frequency * frequency + 38 * 38);
        return (float)((1 + 2.51 * shelf) / (1 + shelf) * highPass * highPass);
    }

    // The usual fast Fourier transform by Cooley and Tukey, for lengths that are powers of two. "re" and "im" are the real and imaginary parts of the numbers.
    private static void ApplyFourierTransform(double[] re, double[] im)
    {
        ReorderByReversedBits(re, im);
        // Combine pairs of spectra into spectra of twice their length, until one is left.
        for (var length = 2; length <= re.Length; length <<= 1)
        {
            var (stepSin, stepCos) = Math.SinCos(2 * Math.PI / length);
            for (var start = 0; start < re.Length; start += length)
            {
                // "a" goes through the first half, and "b" is at the same place in the second half. Each b is turned by an angle that grows from pair to
                // pair. Then a becomes the sum of both, and b their difference.
                double cos = 1, sin = 0;
                for (int a = start, b = start + length / 2; a < start + length / 2; a++, b++)
                {
                    double turnedRe = re[b] * cos - im[b] * sin, turnedIm = re[b] * sin + im[b] * cos;
                    (re[b], im[b], re[a], im[a]) = (re[a] - turnedRe, im[a] - turnedIm, re[a] + turnedRe, im[a] + turnedIm);
                    (cos, sin) = (cos * stepCos - sin * stepSin, cos * stepSin + sin * stepCos);
                }
            }
        }
    }

    /// <summary>Moves each number to the index with the same bits in reverse order: of eight numbers, the one at 001 goes to 100.</summary>
    private static void ReorderByReversedBits(double[] re, double[] im)
    {
        for (int i = 1, reversed = 0; i < re.Length; i++)
        {
            // Add 1 to the reversed index: from the highest bit down, clear all bits that are set, and set the first that isn't.
            var bit = re.Length >> 1;
            for (; (reversed & bit) != 0; bit >>= 1) reversed ^= bit;
            reversed ^= bit;
            if (i < reversed) (re[i], re[reversed], im[i], im[reversed]) = (re[reversed], re[i], im[reversed], im[i]);
        }
    }
}
