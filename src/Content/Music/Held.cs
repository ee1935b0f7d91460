using System.Collections.Concurrent;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// Winds, strings and choirs: a wave of harmonics that is held, opens up after the attack and sways a little.
/// <paramref name="Spread"/> (cents) sets two players apart, left and right; 0 is a single one.
/// </summary>
public sealed record Held(float Gain, float Pan, float Room, float Attack, float Release, float Sustain, float Sway,
    float Spread, params float[] Harmonics) : Instrument(Gain, Pan, Room)
{
    private const int Rate = SfxSynth.Rate, Size = 1024;

    /// <summary>Of each pitch the body (two lowest harmonics) and the shine (the others), which end before they are shrill.</summary>
    private readonly ConcurrentDictionary<int, (float[] Body, float[] Shine)> tables = new();

    /// <summary>How much air is heard beside the tone.</summary>
    public float Breath { get; init; }

    /// <summary>The frequencies at which a mouth rings, whatever is sung; none for instruments.</summary>
    public float[] Vowel { get; init; } = [];

    public override void Play(Note note, StereoMix mix)
    {
        if (Spread == 0)
        {
            mix.Add(Wave(note, mix, 0, 0), note.Start, note.Vol * Gain, Pan, Room);
            return;
        }
        mix.Add(Wave(note, mix, -Spread, 0.3), note.Start, note.Vol * Gain * 0.7f, Pan - 0.45f, Room);
        mix.Add(Wave(note, mix, Spread, 0.8), note.Start, note.Vol * Gain * 0.7f, Pan + 0.45f, Room);
    }

    private Span<float> Wave(Note note, StereoMix mix, float cents, double phase)
    {
        var (body, shine) = tables.GetOrAdd(note.Pitch, Tables);
        var f = SfxSynth.Note(note.Pitch) * Math.Pow(2, cents / 1200) / Rate;
        int held = (int)(note.Length * 0.96f * Rate), n = held + (int)(Release * Rate);
        var wave = mix.Blank(n);
        float rise = 1 / (Attack * Rate), fall = MathF.Exp(-5 / (Release * Rate)), settle = 1 - MathF.Exp(-3f / Rate);
        float level = 0, open = 0, bright = Math.Clamp(0.35f + 0.65f * note.Vol, 0, 1.1f);
        double sway = 0;
        var risen = false;
        var air = new Air(note.Pitch);
        for (var i = 0; i < n; i++)
        {
            if (i >= held) level *= fall;
            else if (!risen) risen = (level += rise) >= 1;
            else level += (Sustain - level) * settle;
            open += (level * bright - open) * 0.0006f;
            if (i % 32 == 0 && Sway > 0) sway = SwayAt(i / (double)Rate);
            phase += f * (1 + sway);
            phase -= (int)phase;
            var at = phase * Size;
            var k = (int)at;
            var x = (float)(at - k);
            var tone = body[k] + x * (body[k + 1] - body[k]) + open * (shine[k] + x * (shine[k + 1] - shine[k]));
            if (Breath > 0) tone += Breath * air.Next();
            wave[i] = level * tone;
        }
        for (var i = Math.Max(0, n - 200); i < n; i++) wave[i] *= (n - i) / 200f;
        return wave;
    }

    /// <summary>Nobody sways before the note stands.</summary>
    private double SwayAt(double t) => Sway * 0.00058 * Math.Clamp(t * 2.5 - 0.5, 0, 1) * Math.Sin(2 * Math.PI * 5.1 * t);

    private (float[] Body, float[] Shine) Tables(int pitch)
    {
        var f = SfxSynth.Note(pitch);
        float[] loud = [.. Harmonics.TakeWhile((_, h) => f * (h + 1) < 7500)];
        float[] sung = [.. loud.Select((v, h) => v * Ring(f * (h + 1)))];
        // A vowel changes the colour, not how loud a note is.
        var even = MathF.Sqrt(loud.Sum(v => v * v) / sung.Sum(v => v * v));
        float[] body = new float[Size + 1], shine = new float[Size + 1];
        for (var h = 0; h < sung.Length; h++)
        {
            var table = h < 2 ? body : shine;
            for (var i = 0; i <= Size; i++) table[i] += sung[h] * even * MathF.Sin(2 * MathF.PI * (h + 1) * i / Size);
        }
        return (body, shine);
    }

    private float Ring(float f)
    {
        if (Vowel.Length == 0) return 1;
        var gain = 0.35f;
        foreach (var peak in Vowel)
        {
            var off = (f - peak) / (60 + 0.12f * peak);
            gain += 1 / (1 + off * off);
        }
        return gain;
    }

    /// <summary>Noise around the third harmonic.</summary>
    private struct Air(int pitch)
    {
        private readonly float cut = 2 * MathF.Sin(MathF.PI * Math.Clamp(3 * SfxSynth.Note(pitch), 1200, 4000) / Rate);
        private uint seed = (uint)pitch * 7919;
        private float low, band;

        public float Next()
        {
            seed = seed * 1664525 + 1013904223;
            low += cut * band;
            band += cut * ((int)seed / 2147483648f - low - 0.7f * band);
            return band;
        }
    }
}
