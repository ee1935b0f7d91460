using System.Collections.Concurrent;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// Winds, strings and choirs, which can hold a note. The sound consists of harmonics. It becomes brighter after the attack and has
/// a light vibrato. If <paramref name="Detune"/> isn't 0, two players play each note: the left one that many cents too low, the right one too high.
/// </summary>
public sealed record Held(float Gain, float Pan, float Reverb, float Attack, float Release, float Sustain, float Vibrato,
    float Detune, params float[] Harmonics) : Instrument(Gain, Pan, Reverb)
{
    private const int SampleRate = SfxSynth.Rate, TableSize = 1024;

    /// <summary>
    /// One cycle of the wave for each pitch. The two lowest harmonics are separate, because only the others get louder when the sound becomes
    /// brighter. Harmonics above 7500 Hz are left out, because they would sound shrill.
    /// </summary>
    private readonly ConcurrentDictionary<int, (float[] LowHarmonics, float[] HighHarmonics)> tables = new();

    /// <summary>Volume of the breath noise.</summary>
    public float BreathVolume { get; init; }

    /// <summary>Frequencies that a mouth amplifies when it sings a vowel. Empty for instruments.</summary>
    public float[] Formants { get; init; } = [];

    public override void Play(Note note, StereoMix mix)
    {
        if (Detune == 0)
        {
            mix.Add(RenderWave(note, mix, 0, 0), note.Start, note.Volume * Gain, Pan, Reverb);
            return;
        }
        mix.Add(RenderWave(note, mix, -Detune, 0.3), note.Start, note.Volume * Gain * 0.7f, Pan - 0.45f, Reverb);
        mix.Add(RenderWave(note, mix, Detune, 0.8), note.Start, note.Volume * Gain * 0.7f, Pan + 0.45f, Reverb);
    }

    /// <summary>Renders a note into a buffer of the mix and returns that buffer.</summary>
    /// <param name="note">The note.</param>
    /// <param name="mix">The mix that provides the buffer.</param>
    /// <param name="cents">How much higher than its pitch the note is played, in cents.</param>
    /// <param name="phase">Where in its cycle the wave begins, 0 to 1.</param>
    private Span<float> RenderWave(Note note, StereoMix mix, float cents, double phase)
    {
        var (lowHarmonics, highHarmonics) = tables.GetOrAdd(note.Pitch, CreateTables);
        var cyclesPerSample = SfxSynth.Note(note.Pitch) * Math.Pow(2, cents / 1200) / SampleRate;
        int heldSamples = (int)(note.Length * 0.96f * SampleRate), sampleCount = heldSamples + (int)(Release * SampleRate);
        var wave = mix.GetClearedBuffer(sampleCount);
        float attackStep = 1 / (Attack * SampleRate), releaseFactor = MathF.Exp(-5 / (Release * SampleRate)), decayFactor = 1 - MathF.Exp(-3f / SampleRate);
        float level = 0, brightness = 0, fullBrightness = Math.Clamp(0.35f + 0.65f * note.Volume, 0, 1.1f);
        double vibrato = 0;
        var isAttackOver = false;
        var breath = new BreathNoise(note.Pitch);
        for (var i = 0; i < sampleCount; i++)
        {
            if (i >= heldSamples) level *= releaseFactor;
            else if (!isAttackOver)
            {
                level += attackStep;
                isAttackOver = level >= 1;
            }
            else level += (Sustain - level) * decayFactor;
            // The high harmonics follow the volume with a delay.
            brightness += (level * fullBrightness - brightness) * 0.0006f;
            // Calculating the vibrato for every 32nd sample is exact enough.
            if (i % 32 == 0 && Vibrato > 0) vibrato = GetVibrato(i / (double)SampleRate);
            phase += cyclesPerSample * (1 + vibrato);
            phase -= (int)phase;
            var at = phase * TableSize;
            var index = (int)at;
            var fraction = (float)(at - index);
            // Interpolate between two entries of the tables.
            var tone = lowHarmonics[index] + fraction * (lowHarmonics[index + 1] - lowHarmonics[index])
                + brightness * (highHarmonics[index] + fraction * (highHarmonics[index + 1] - highHarmonics[index]));
            if (BreathVolume > 0) tone += BreathVolume * breath.Next();
            wave[i] = level * tone;
        }
        // Fade out the last samples, otherwise the end would click.
        for (var i = Math.Max(0, sampleCount - 200); i < sampleCount; i++) wave[i] *= (sampleCount - i) / 200f;
        return wave;
    }

    /// <summary>
    /// Returns by which share the vibrato changes the frequency, a number of seconds after the note began. The vibrato starts after 0.2
    /// seconds, as with real players, and has 5.1 cycles per second.
    /// </summary>
    private double GetVibrato(double seconds)
    {
        const double sharePerCent = 0.00058;
        return Vibrato * sharePerCent * Math.Clamp(seconds * 2.5 - 0.5, 0, 1) * Math.Sin(2 * Math.PI * 5.1 * seconds);
    }

    private (float[] LowHarmonics, float[] HighHarmonics) CreateTables(int pitch)
    {
        var frequency = SfxSynth.Note(pitch);
        float[] volumes = [.. Harmonics.TakeWhile((_, h) => frequency * (h + 1) < 7500)];
        float[] sungVolumes = [.. volumes.Select((v, h) => v * GetVowelGain(frequency * (h + 1)))];
        // Correct the volume, because a vowel should change only the timbre.
        var correction = MathF.Sqrt(volumes.Sum(v => v * v) / sungVolumes.Sum(v => v * v));
        float[] lowHarmonics = new float[TableSize + 1], highHarmonics = new float[TableSize + 1];
        for (var h = 0; h < sungVolumes.Length; h++)
        {
            var table = h < 2 ? lowHarmonics : highHarmonics;
            for (var i = 0; i <= TableSize; i++) table[i] += sungVolumes[h] * correction * MathF.Sin(2 * MathF.PI * (h + 1) * i / TableSize);
        }
        return (lowHarmonics, highHarmonics);
    }

    /// <summary>Returns the factor by which a singing mouth amplifies a frequency. It is highest near the formants.</summary>
    private float GetVowelGain(float frequency)
    {
        if (Formants.Length == 0) return 1;
        var gain = 0.35f;
        foreach (var peak in Formants)
        {
            var distance = (frequency - peak) / (60 + 0.12f * peak);
            gain += 1 / (1 + distance * distance);
        }
        return gain;
    }

    /// <summary>The noise of breath: random numbers through a filter around the third harmonic.</summary>
    private struct BreathNoise(int pitch)
    {
        private readonly float cut = 2 * MathF.Sin(MathF.PI * Math.Clamp(3 * SfxSynth.Note(pitch), 1200, 4000) / SampleRate);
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
