using System.Collections.Concurrent;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// Winds, strings and choirs, which can hold a note. The sound consists of harmonics. It becomes brighter after the attack and has
/// a light vibrato. If <paramref name="Detune"/> isn't 0, two players play each note: the left one that many cents too low, the right one too high.
/// A cent is a hundredth of a semitone.
/// </summary>
public sealed record SustainedInstrument(float Gain, float Pan, float Reverb, float Attack, float Release, float Sustain, float Vibrato,
    float Detune, params float[] Harmonics) : Instrument(Gain, Pan, Reverb)
{
    private const int SampleRate = SfxSynth.Rate, WavetableSize = 1024;

    /// <summary>Harmonics above this frequency are left out, because they would sound shrill.</summary>
    private const float HighestHarmonicHertz = 7500;

    /// <summary>One cycle of the wave for each MIDI pitch. The high harmonics are separate, because only they make a sound brighter.</summary>
    private readonly ConcurrentDictionary<int, (float[] LowHarmonics, float[] HighHarmonics)> tables = new();

    public float BreathVolume { get; init; }

    /// <summary>Frequencies that a singing mouth amplifies. Empty for instruments.</summary>
    public float[] FormantsHertz { get; init; } = [];

    public override void Play(Note note, StereoMix mix)
    {
        if (Detune == 0)
        {
            mix.Add(RenderWave(note, mix, cents: 0, phase: 0), note.Start, note.Volume * Gain, Pan, Reverb);
            return;
        }
        // Two players, one on the left and one on the right, are slightly out of tune and don't begin at the same point of the wave. That makes the sound wide.
        mix.Add(RenderWave(note, mix, -Detune, phase: 0.3), note.Start, note.Volume * Gain * 0.7f, Pan - 0.45f, Reverb);
        mix.Add(RenderWave(note, mix, Detune, phase: 0.8), note.Start, note.Volume * Gain * 0.7f, Pan + 0.45f, Reverb);
    }

    private Span<float> RenderWave(Note note, StereoMix mix, float cents, double phase)
    {
        // "cents" makes the note slightly too high or too low, in hundredths of a semitone. "phase" is where in its cycle the wave begins, 0 to 1. Two waves
        // that differ in both sound like two players.
        var (lowHarmonics, highHarmonics) = tables.GetOrAdd(note.Pitch, CreateTables);
        var frequency = SfxSynth.Note(note.Pitch) * Math.Pow(2, cents / 1200);
        var cyclesPerSample = frequency / SampleRate;
        // The note is held for 96 % of its length. Then it fades.
        int heldSamples = (int)(note.Length * 0.96f * SampleRate), sampleCount = heldSamples + (int)(Release * SampleRate);
        var wave = mix.GetClearedNoteBuffer(sampleCount);
        var envelope = new Envelope(Attack, Sustain, Release);
        // Loud notes are also brighter.
        float brightness = 0, fullBrightness = Math.Clamp(0.35f + 0.65f * note.Volume, 0, 1.1f);
        double vibrato = 0;
        var breath = new BreathNoise(note.Pitch);
        for (var i = 0; i < sampleCount; i++)
        {
            // Volume: the note begins, is held and fades.
            var level = envelope.GetNextVolume(isNoteHeld: i < heldSamples);
            // The high harmonics follow the volume with a delay.
            const float brightnessChangePerSample = 0.0006f;
            brightness += (level * fullBrightness - brightness) * brightnessChangePerSample;
            // Pitch: the vibrato makes it a little higher and lower. Calculating it for every 32nd sample is exact enough.
            if (i % 32 == 0 && Vibrato > 0) vibrato = GetVibratoShareOfFrequency(i / (double)SampleRate);
            phase += cyclesPerSample * (1 + vibrato);
            // The phase is the position in the cycle, so it starts again at 0 when it reaches 1.
            phase -= (int)phase;
            // Tone: read the two tables at this phase. Between two of their entries, interpolate.
            var position = phase * WavetableSize;
            var index = (int)position;
            var fraction = (float)(position - index);
            var tone = Interpolate(lowHarmonics, index, fraction) + brightness * Interpolate(highHarmonics, index, fraction);
            if (BreathVolume > 0) tone += BreathVolume * breath.GetNextSample();
            wave[i] = level * tone;
        }
        // Fade out the last samples, otherwise the end would click.
        for (var i = Math.Max(0, sampleCount - 200); i < sampleCount; i++) wave[i] *= (sampleCount - i) / 200f;
        return wave;
    }

    private static float Interpolate(float[] table, int index, float fraction) => table[index] + fraction * (table[index + 1] - table[index]);

    /// <summary>The vibrato starts after 0.2 seconds, as with real players.</summary>
    private double GetVibratoShareOfFrequency(double seconds)
    {
        const double sharePerCent = 0.00058;
        return Vibrato * sharePerCent * Math.Clamp(seconds * 2.5 - 0.5, 0, 1) * Math.Sin(2 * Math.PI * 5.1 * seconds);
    }

    private (float[] LowHarmonics, float[] HighHarmonics) CreateTables(int pitch)
    {
        // The wave is a sum of sine waves, the harmonics. Their frequencies are 1, 2, 3 ... times that of the note, so harmonic h, counted from 0, has h + 1
        // times its frequency. The two lowest harmonics get a table of their own, because only the others get louder when the sound becomes brighter.
        const int lowHarmonicCount = 2;
        var frequency = SfxSynth.Note(pitch);
        float[] volumes = [.. Harmonics.TakeWhile((_, h) => frequency * (h + 1) < HighestHarmonicHertz)];
        // Choirs sing a vowel, which makes some harmonics louder than others.
        float[] sungVolumes = [.. volumes.Select((v, h) => v * GetVowelGain(frequency * (h + 1)))];
        // A vowel should change only the timbre, so make the sound as loud as without it. The loudness of a sum of sine waves is the square root of the sum
        // of their squared volumes.
        var correction = MathF.Sqrt(volumes.Sum(v => v * v) / sungVolumes.Sum(v => v * v));
        // The additional last value repeats the first one, so that Interpolate can always read the next value.
        float[] lowHarmonics = new float[WavetableSize + 1], highHarmonics = new float[WavetableSize + 1];
        for (var h = 0; h < sungVolumes.Length; h++)
        {
            var table = h < lowHarmonicCount ? lowHarmonics : highHarmonics;
            for (var i = 0; i <= WavetableSize; i++) table[i] += sungVolumes[h] * correction * MathF.Sin(2 * MathF.PI * (h + 1) * i / WavetableSize);
        }
        return (lowHarmonics, highHarmonics);
    }

    private float GetVowelGain(float frequency)
    {
        if (FormantsHertz.Length == 0) return 1;
        // A mouth that sings a vowel amplifies some frequencies most. They are called formants.
        var gain = 0.35f;
        foreach (var formant in FormantsHertz)
        {
            // High formants are broader.
            var width = 60 + 0.12f * formant;
            var distance = (frequency - formant) / width;
            gain += 1 / (1 + distance * distance);
        }
        return gain;
    }

    /// <summary>The volume of a note over time. Attack and release are in seconds.</summary>
    private struct Envelope(float attack, float sustain, float release)
    {
        private readonly float attackStep = 1 / (attack * SampleRate);

        /// <summary>The share of the way to the sustain level that each sample covers. After a second, 5 % of the way are left (e^-3).</summary>
        private readonly float decayFactor = 1 - MathF.Exp(-3f / SampleRate);

        /// <summary>The factor for the volume in each sample after the note's end. After the release time, less than 1 % is left (e^-5).</summary>
        private readonly float releaseFactor = MathF.Exp(-5 / (release * SampleRate));

        private float level;
        private bool isAttackOver;

        public float GetNextVolume(bool isNoteHeld)
        {
            // The level rises to 1, then sinks towards the sustain level while the note is held, slower and slower. At the end of the note, it fades away.
            if (!isNoteHeld) level *= releaseFactor;
            else if (!isAttackOver)
            {
                level += attackStep;
                isAttackOver = level >= 1;
            }
            else level += (sustain - level) * decayFactor;
            return level;
        }
    }

    private struct BreathNoise(int pitch)
    {
        private readonly float filterCoefficient = 2 * MathF.Sin(MathF.PI * Math.Clamp(3 * SfxSynth.Note(pitch), 1200, 4000) / SampleRate);
        private uint randomNumber = (uint)pitch * 7919;
        private float lowPassOutput, bandPassOutput;

        public float GetNextSample()
        {
            // The next random number, between -1 and 1
            randomNumber = randomNumber * 1664525 + 1013904223;
            var noise = (int)randomNumber / 2147483648f;
            // A band-pass filter lets only frequencies around the third harmonic of the note through, so that the noise seems to have a pitch. The lower the
            // damping, the fewer frequencies pass.
            const float damping = 0.7f;
            lowPassOutput += filterCoefficient * bandPassOutput;
            bandPassOutput += filterCoefficient * (noise - lowPassOutput - damping * bandPassOutput);
            return bandPassOutput;
        }
    }
}
