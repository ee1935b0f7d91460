using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Measures a clip, so that faults can be found without listening. All loudness values are in decibels.</summary>
public sealed class ClipMeasurement
{
    /// <summary>The column titles for <see cref="ToString"/>, which shows the property behind each column.</summary>
    public const string TableHeader = "name             peak   max small  mean K-wtd  drop  secs   gap start   end  jump | <200  <800   <3k   <6k  more";

    /// <summary>The speakers of laptops and phones can't play lower frequencies than this, in hertz.</summary>
    private const float LowestHzOfSmallSpeakers = 250;

    private const float MaxSilenceDecibels = -60;

    public ClipMeasurement(AudioClip clip, int hopSize, bool loops)
    {
        (Clip, HopSizeSamples) = (clip, hopSize);
        Wave = MixToMono(clip);
        Spectrum = new Spectrum(Wave, hopSize, loops);
        LoudnessOverTime = Spectrum.MeasureLoudness();
        MaxLoudness = LoudnessOverTime.Max();
        LoudnessOnSmallSpeakers = Spectrum.MeasureLoudness(LowestHzOfSmallSpeakers).Max();
        foreach (var sample in clip.Samples) PeakAmplitude = Math.Max(PeakAmplitude, Math.Abs(sample / 32767f));

        // A moment that is 40 dB softer than the loudest one can't be heard any more.
        var lastAudible = Array.FindLastIndex(LoudnessOverTime, v => v > Math.Max(MaxSilenceDecibels, MaxLoudness - 40));
        AudibleSeconds = lastAudible * hopSize / (float)AudioClip.SampleRate;
        MeanLoudness = AverageDecibels(LoudnessOverTime.AsSpan(0, lastAudible + 1));
        // Search the softest moment in the whole clip, even after it has died away, because a loop then has a gap before it restarts.
        LargestDropBelowMeanLoudness = MeanLoudness - LoudnessOverTime.Min();
        KWeightedLoudness = Spectrum.MeasureKWeightedLoudness();
        LongestSilenceSeconds = MeasureLongestSilenceSeconds(LoudnessOverTime.AsSpan(0, Math.Max(0, lastAudible)), hopSize);
        SampleJumpWhereLoopRestarts = MeasureSampleJumpWhereLoopRestarts(Wave);
    }

    public AudioClip Clip { get; }

    /// <summary>Number of samples from one spectrum to the next.</summary>
    public int HopSizeSamples { get; }

    /// <summary>The samples of all channels mixed into one, from -1 to 1.</summary>
    public float[] Wave { get; }

    public Spectrum Spectrum { get; }

    /// <summary>The perceived loudness over time, one value for each spectrum.</summary>
    public float[] LoudnessOverTime { get; }

    /// <summary>The loudest value of <see cref="LoudnessOverTime"/>.</summary>
    public float MaxLoudness { get; }

    /// <summary>Like <see cref="MaxLoudness"/>, but on speakers without bass.</summary>
    public float LoudnessOnSmallSpeakers { get; }

    /// <summary>The average loudness from the start until the clip has died away.</summary>
    public float MeanLoudness { get; }

    /// <summary>The average loudness of a continuous sound. Its K-weighting counts bass more than the A-weighting of the other values.</summary>
    public float KWeightedLoudness { get; }

    /// <summary>How far the softest moment is below <see cref="MeanLoudness"/>.</summary>
    public float LargestDropBelowMeanLoudness { get; }

    /// <summary>The largest sample, from 0 to 1.</summary>
    public float PeakAmplitude { get; }

    /// <summary>Time until the clip has died away.</summary>
    public float AudibleSeconds { get; }

    /// <summary>Length of the longest silence before the clip has died away, in seconds.</summary>
    public float LongestSilenceSeconds { get; }

    /// <summary>The step from the last sample to the first, compared with the usual steps inside the clip. Above 1, the loop clicks there.</summary>
    public float SampleJumpWhereLoopRestarts { get; }

    public override string ToString()
    {
        var balance = string.Join(" ", Spectrum.MeasureSharesOfFrequencyBands().Select(share => $"{100 * share,5:0}"));
        return $"{Clip.Name,-15} {PeakAmplitude,5:0.00} {MaxLoudness,5:0.0} {LoudnessOnSmallSpeakers,5:0.0} {MeanLoudness,5:0.0} "
            + $"{KWeightedLoudness,5:0.0} {LargestDropBelowMeanLoudness,5:0.0} {AudibleSeconds,5:0.00} {LongestSilenceSeconds,5:0.00} "
            + $"{Wave[0],5:0.000} {Wave[^1],5:0.000} {SampleJumpWhereLoopRestarts,5:0.00} | {balance}";
    }

    /// <summary>Returns how similar the first quarter of a second of two clips sounds, from 0 to 1.</summary>
    public static float GetTimbreSimilarity(ClipMeasurement a, ClipMeasurement b) => Correlate(a.MeasureTimbre(), b.MeasureTimbre());

    /// <summary>
    /// Returns how similar the waves of two clips are, from 0 to 1. Compares the differences between neighbouring samples, because they are
    /// small for bass, which matters less to the ear.
    /// </summary>
    public static float GetWaveSimilarity(ClipMeasurement a, ClipMeasurement b) =>
        Math.Abs(Correlate(GetSampleDifferences(a.Wave), GetSampleDifferences(b.Wave)));

    /// <summary>Returns the decibels of the average power.</summary>
    public static float AverageDecibels(ReadOnlySpan<float> decibels)
    {
        var power = 0f;
        foreach (var v in decibels) power += MathF.Pow(10, v / 10);
        return 10 * MathF.Log10(power / Math.Max(1, decibels.Length) + 1e-9f);
    }

    private static float MeasureLongestSilenceSeconds(ReadOnlySpan<float> loudnessCurve, int hopSize)
    {
        int silent = 0, longest = 0;
        foreach (var loudness in loudnessCurve)
        {
            silent = loudness < MaxSilenceDecibels ? silent + 1 : 0;
            longest = Math.Max(longest, silent);
        }
        return longest * hopSize / (float)AudioClip.SampleRate;
    }

    private static float MeasureSampleJumpWhereLoopRestarts(float[] wave)
    {
        var squares = 0.0;
        for (var i = 1; i < wave.Length; i++) squares += (wave[i] - wave[i - 1]) * (wave[i] - wave[i - 1]);
        var usualStep = MathF.Sqrt((float)squares / wave.Length);
        return Math.Abs(wave[0] - wave[^1]) / (6 * usualStep + 1e-3f);
    }

    private static float[] GetSampleDifferences(float[] wave) => [.. wave.Zip(wave.Skip(1), static (v, next) => next - v)];

    /// <summary>Returns 1 if both rise and fall together, 0 if they have nothing in common, and -1 if they are opposite.</summary>
    private static float Correlate(float[] a, float[] b)
    {
        double products = 0, squaresOfA = 0, squaresOfB = 0;
        foreach (var (x, y) in a.Zip(b))
        {
            products += x * y;
            squaresOfA += x * x;
            squaresOfB += y * y;
        }
        return (float)(products / Math.Sqrt(squaresOfA * squaresOfB + 1e-12));
    }

    /// <summary>Returns the strength of each third of an octave, for each spectrum of the first quarter of a second.</summary>
    private float[] MeasureTimbre()
    {
        const float seconds = 0.25f, thirdOfOctave = 1.26f;
        var timbre = new List<float>();
        for (var column = 0; column < seconds * AudioClip.SampleRate / HopSizeSamples; column++)
            for (var frequency = 80f; frequency < 12000; frequency *= thirdOfOctave)
            {
                var power = 0f;
                // A shorter clip is silent after its end. So all results have the same length and can be compared.
                if (column < Spectrum.SpectrumByTime.Length)
                    foreach (var p in Spectrum.SpectrumByTime[column][Spectrum.GetBin(frequency)..Spectrum.GetBin(frequency * thirdOfOctave)]) power += p;
                timbre.Add(MathF.Sqrt(power));
            }
        return [.. timbre];
    }

    private static float[] MixToMono(AudioClip clip)
    {
        var wave = new float[clip.FrameCount];
        var samples = clip.Samples;
        for (var i = 0; i < samples.Length; i++) wave[i / clip.ChannelCount] += samples[i] / 32767f / clip.ChannelCount;
        return wave;
    }
}
