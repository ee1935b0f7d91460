using System.Numerics;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>The spectrum of a sound over time, and the loudness that follows from it.</summary>
public sealed class Spectrum
{
    /// <summary>Number of samples that each spectrum is calculated from.</summary>
    public const int WindowSizeSamples = 2048;

    // Each spectrum fades its samples in and out, because sharp edges would add frequencies that aren't in the sound.
    private static readonly double[] FadeFactors = [.. Enumerable.Range(0, WindowSizeSamples).Select(i =>
        0.5 - 0.5 * Math.Cos(2 * Math.PI * i / WindowSizeSamples))];
    private const double MeanSquareOfFadeFactors = 0.375;
    private static readonly float[] AWeightingFactors =
        [.. Enumerable.Range(0, WindowSizeSamples / 2).Select(bin => GetAWeightingFactor(GetFrequency(bin)))];
    private static readonly float[] KWeightingFactors =
        [.. Enumerable.Range(0, WindowSizeSamples / 2).Select(bin => GetKWeightingFactor(GetFrequency(bin)))];

    /// <summary>Calculates the spectra: each shows how strong every frequency is at one moment.</summary>
    /// <param name="wave">The samples, from -1 to 1.</param>
    /// <param name="hopSize">Number of samples from one spectrum to the next.</param>
    /// <param name="loops">True when the sound repeats. The first spectra then also contain samples from its end, and vice versa.</param>
    public Spectrum(ReadOnlySpan<float> wave, int hopSize, bool loops)
    {
        SpectrumByTime = new float[Math.Max(1, (wave.Length + hopSize - 1) / hopSize)][];
        var numbers = new Complex[WindowSizeSamples];
        for (var i = 0; i < SpectrumByTime.Length; i++)
        {
            CopyFadedSamples(wave, middle: i * hopSize, loops, numbers);
            ApplyFourierTransform(numbers);
            // Scale the values so that their sum is the power of the sound at this moment: the mean square of its samples. The factor 2 stands for
            // the upper half of the transform, which is a mirror image of the lower half.
            SpectrumByTime[i] = Array.ConvertAll(numbers[..(WindowSizeSamples / 2)], static n =>
                (float)((n.Real * n.Real + n.Imaginary * n.Imaginary) * 2 / (MeanSquareOfFadeFactors * WindowSizeSamples * WindowSizeSamples)));
        }
    }

    /// <summary>One spectrum for each hop: the power of each frequency bin.</summary>
    public float[][] SpectrumByTime { get; }

    /// <summary>Returns the frequency of a bin in hertz.</summary>
    public static double GetFrequency(int bin) => bin * (double)AudioClip.SampleRate / WindowSizeSamples;

    /// <summary>Returns the bin that contains a frequency, given in hertz.</summary>
    public static int GetBin(double frequency) => (int)Math.Round(frequency * WindowSizeSamples / AudioClip.SampleRate);

    /// <summary>Returns the perceived loudness of each spectrum in decibels, without frequencies below <paramref name="lowestFrequency"/>.</summary>
    public float[] MeasureLoudness(float lowestFrequency = 0) => [.. SpectrumByTime.Select(spectrum =>
    {
        var power = 0f;
        for (var bin = Math.Max(1, GetBin(lowestFrequency)); bin < spectrum.Length; bin++) power += spectrum[bin] * AWeightingFactors[bin];
        return 10 * MathF.Log10(power + 1e-9f);
    })];

    /// <summary>Returns the average loudness of a continuous sound in decibels, with the K-weighting.</summary>
    public float MeasureKWeightedLoudness()
    {
        var power = 0.0;
        foreach (var spectrum in SpectrumByTime)
            for (var bin = 1; bin < spectrum.Length; bin++) power += spectrum[bin] * KWeightingFactors[bin];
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
    private static void CopyFadedSamples(ReadOnlySpan<float> wave, int middle, bool loops, Complex[] window)
    {
        for (var i = 0; i < WindowSizeSamples; i++)
        {
            var at = middle + i - WindowSizeSamples / 2;
            if (loops) at = (at % wave.Length + wave.Length) % wave.Length;
            window[i] = at >= 0 && at < wave.Length ? wave[at] * FadeFactors[i] : 0;
        }
    }

    /// <summary>Returns how much a frequency adds to the loudness of a short sound: the standard A-weighting, as a factor for its power.</summary>
    private static float GetAWeightingFactor(double frequency)
    {
        double f2 = frequency * frequency;
        var gain = 12194 * 12194 * f2 * f2 / ((f2 + 20.6 * 20.6) * Math.Sqrt((f2 + 107.7 * 107.7) * (f2 + 737.9 * 737.9)) * (f2 + 12194 * 12194));
        return (float)(gain * gain * 1.585);
    }

    /// <summary>Returns how much a frequency adds to the loudness of a continuous sound: nearly the standard K-weighting. Bass counts more.</summary>
    private static float GetKWeightingFactor(double frequency)
    {
        double shelf = Math.Pow(frequency / 1682, 4), highPass = frequency * frequency / (frequency * frequency + 38 * 38);
        return (float)((1 + 2.51 * shelf) / (1 + shelf) * highPass * highPass);
    }

    /// <summary>The usual fast Fourier transform by Cooley and Tukey, for lengths that are powers of two.</summary>
    private static void ApplyFourierTransform(Complex[] numbers)
    {
        ReorderByReversedBits(numbers);
        // Combine pairs of spectra into spectra of twice their length, until one is left.
        for (var length = 2; length <= numbers.Length; length *= 2)
        {
            var rotationStep = Complex.FromPolarCoordinates(1, 2 * Math.PI / length);
            for (var start = 0; start < numbers.Length; start += length)
            {
                var rotation = Complex.One;
                // "a" runs through the first spectrum of a pair, and "b" through the second.
                for (int a = start, b = start + length / 2; b < start + length; a++, b++)
                {
                    var rotated = numbers[b] * rotation;
                    (numbers[a], numbers[b]) = (numbers[a] + rotated, numbers[a] - rotated);
                    rotation *= rotationStep;
                }
            }
        }
    }

    /// <summary>Moves each number to the index with the same bits in reverse order: of eight numbers, the one at 001 goes to 100.</summary>
    private static void ReorderByReversedBits(Complex[] numbers)
    {
        for (int i = 1, reversed = 0; i < numbers.Length; i++)
        {
            // Add 1 to the reversed index: from the highest bit down, change each 1 to 0, and the first 0 to 1.
            var bit = numbers.Length / 2;
            for (; (reversed & bit) != 0; bit /= 2) reversed ^= bit;
            reversed ^= bit;
            if (i < reversed) (numbers[i], numbers[reversed]) = (numbers[reversed], numbers[i]);
        }
    }
}
