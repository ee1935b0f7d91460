using System.Globalization;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>What can be measured of a clip without ears.</summary>
public sealed class Measure
{
    public const string Head =
        "name             peak  loud  secs  hole start   end  seam | <200  <800   <3k   <6k  more |";

    /// <summary>Samples between two spectra.</summary>
    public const int Hop = 256;

    public Measure(AudioClip clip, int hop = Hop)
    {
        Clip = clip;
        var wave = Wave = Middle(clip);
        Spectrum = new Spectrum(wave, hop);
        Curve = Spectrum.Loudness();
        Loudness = Curve.Max();
        foreach (var sample in clip.Samples) Peak = Math.Max(Peak, Math.Abs(sample / 32767f));

        var last = Array.FindLastIndex(wave, v => Math.Abs(v) > Peak * 0.003f);
        Seconds = last / (float)AudioClip.Rate;
        var quiet = 0;
        foreach (var loud in Curve.Take(last / hop))
        {
            quiet = loud < Math.Min(-60, Loudness - 30) ? quiet + 1 : 0;
            Hole = Math.Max(Hole, quiet * hop / (float)AudioClip.Rate);
        }
        var step = 1e-4f;
        for (var i = 1; i < wave.Length; i++) step = Math.Max(step, Math.Abs(wave[i] - wave[i - 1]));
        Seam = Math.Abs(wave[0] - wave[^1]) / step;
    }

    public AudioClip Clip { get; }

    /// <summary>Both channels together.</summary>
    public float[] Wave { get; }

    public Spectrum Spectrum { get; }

    /// <summary>How loud it is to the ear over time, in decibels.</summary>
    public float[] Curve { get; }

    /// <summary>At its loudest moment, in decibels.</summary>
    public float Loudness { get; }

    public float Peak { get; }

    /// <summary>Until it has died away.</summary>
    public float Seconds { get; }

    /// <summary>The longest silence inside, in seconds.</summary>
    public float Hole { get; }

    /// <summary>The jump from the last sample to the first against the largest step inside: above 1 a loop clicks.</summary>
    public float Seam { get; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{Clip.Name,-15} {Peak,5:0.00} {Loudness,5:0.0} {Seconds,5:0.00} {Hole,5:0.00} {Wave[0],5:0.000} {Wave[^1],5:0.000} {Seam,5:0.00} | {string.Join(" ", Spectrum.Balance().Select(b => $"{100 * b,5:0}"))} |");

    private static float[] Middle(AudioClip clip)
    {
        var wave = new float[clip.Frames];
        for (var i = 0; i < clip.Samples.Length; i++) wave[i / clip.Channels] += clip.Samples[i] / 32767f / clip.Channels;
        return wave;
    }
}
