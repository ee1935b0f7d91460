using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>What can be measured of a clip without ears.</summary>
public sealed class Measure
{
    public const string Head =
        "name             peak  loud small  mean level   dip  secs  hole start   end  seam | <200  <800   <3k   <6k  more";

    /// <summary>The speakers of a laptop or a telephone play nothing below this.</summary>
    private const float SmallSpeakers = 250;

    private const float Silence = -60;

    /// <param name="clip">The sound.</param>
    /// <param name="hop">Samples between two looks at it.</param>
    /// <param name="round">Whether it is played round and round.</param>
    public Measure(AudioClip clip, int hop, bool round)
    {
        (Clip, Hop) = (clip, hop);
        var wave = Wave = Middle(clip);
        Spectrum = new Spectrum(wave, hop, round);
        Curve = Spectrum.Loudness();
        Loudness = Curve.Max();
        Small = Spectrum.Loudness(SmallSpeakers).Max();
        foreach (var sample in clip.Samples) Peak = Math.Max(Peak, Math.Abs(sample / 32767f));

        var last = Array.FindLastIndex(Curve, v => v > Math.Max(Silence, Loudness - 40));
        Seconds = last * hop / (float)AudioClip.SampleRate;
        Mean = MeanOf(Curve.AsSpan(0, last + 1));
        Dip = Mean - Curve.Min();
        Level = Spectrum.Level();
        var quiet = 0;
        foreach (var moment in Curve.Take(last))
        {
            quiet = moment < Silence ? quiet + 1 : 0;
            Hole = Math.Max(Hole, quiet * hop / (float)AudioClip.SampleRate);
        }
        var steps = 0.0;
        for (var i = 1; i < wave.Length; i++) steps += (wave[i] - wave[i - 1]) * (wave[i] - wave[i - 1]);
        Seam = Math.Abs(wave[0] - wave[^1]) / (6 * MathF.Sqrt((float)steps / wave.Length) + 1e-3f);
    }

    public AudioClip Clip { get; }

    public int Hop { get; }

    /// <summary>Both channels together.</summary>
    public float[] Wave { get; }

    public Spectrum Spectrum { get; }

    /// <summary>How loud it is to the ear over time, in decibels.</summary>
    public float[] Curve { get; }

    /// <summary>At its loudest moment, in decibels.</summary>
    public float Loudness { get; }

    /// <summary>What small speakers leave of its loudest moment, in decibels.</summary>
    public float Small { get; }

    /// <summary>From its start until it has died away, in decibels.</summary>
    public float Mean { get; }

    /// <summary>All of it as something that lasts, in decibels.</summary>
    public float Level { get; }

    /// <summary>How far its softest moment lies below the mean, in decibels.</summary>
    public float Dip { get; }

    public float Peak { get; }

    /// <summary>Until it has died away.</summary>
    public float Seconds { get; }

    /// <summary>The longest silence inside, in seconds.</summary>
    public float Hole { get; }

    /// <summary>The jump from the last sample to the first against the steps inside: above 1 a loop clicks.</summary>
    public float Seam { get; }

    public override string ToString()
    {
        var balance = string.Join(" ", Spectrum.Balance().Select(b => $"{100 * b,5:0}"));
        return $"{Clip.Name,-15} {Peak,5:0.00} {Loudness,5:0.0} {Small,5:0.0} {Mean,5:0.0} {Level,5:0.0} {Dip,5:0.0} {Seconds,5:0.00} {Hole,5:0.00} "
            + $"{Wave[0],5:0.000} {Wave[^1],5:0.000} {Seam,5:0.00} | {balance}";
    }

    /// <summary>
    /// How much the beginnings of two sounds are one and the same to the ear, from 0 to 1: their strength in bands of a
    /// third of an octave, moment by moment.
    /// </summary>
    public static float Likeness(Measure a, Measure b) => Match(a.Colour(), b.Colour());

    /// <summary>How much of one recording is in another, from 0 to 1, where the ear listens: not in the bass.</summary>
    public static float Sameness(Measure a, Measure b) => Math.Abs(Match(Steps(a.Wave), Steps(b.Wave)));

    /// <summary>Of loudnesses, as their power adds up.</summary>
    public static float MeanOf(ReadOnlySpan<float> decibels)
    {
        var sum = 0f;
        foreach (var v in decibels) sum += MathF.Pow(10, v / 10);
        return 10 * MathF.Log10(sum / Math.Max(1, decibels.Length) + 1e-9f);
    }

    private static float[] Steps(float[] wave) => [.. wave.Zip(wave.Skip(1), static (v, next) => next - v)];

    /// <summary>1 where one goes up and down as the other does, 0 where they have nothing in common.</summary>
    private static float Match(float[] one, float[] other)
    {
        double both = 0, ones = 0, others = 0;
        foreach (var (a, b) in one.Zip(other)) (both, ones, others) = (both + a * b, ones + a * a, others + b * b);
        return (float)(both / Math.Sqrt(ones * others + 1e-12));
    }

    private float[] Colour()
    {
        const float seconds = 0.25f, third = 1.26f;
        var colour = new List<float>();
        for (var moment = 0; moment < seconds * AudioClip.SampleRate / Hop; moment++)
            for (var f = 80f; f < 12000; f *= third)
            {
                var sum = 0f;
                if (moment < Spectrum.Columns.Length)
                    foreach (var power in Spectrum.Columns[moment][Spectrum.BinOf(f)..Spectrum.BinOf(f * third)]) sum += power;
                colour.Add(MathF.Sqrt(sum));
            }
        return [.. colour];
    }

    private static float[] Middle(AudioClip clip)
    {
        var wave = new float[clip.Frames];
        var samples = clip.Samples;
        for (var i = 0; i < samples.Length; i++) wave[i / clip.Channels] += samples[i] / 32767f / clip.Channels;
        return wave;
    }
}
