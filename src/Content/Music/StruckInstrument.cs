using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>
/// Plucked strings, bars and bells. The sound consists of partials that fade away, the high ones sooner than the low ones.
/// <paramref name="RingSecondsOfMiddleC"/> is the time in which the lowest partial of a middle C fades by 60 dB. Damped instruments stop at
/// the end of each note, the others ring on.
/// </summary>
public sealed record StruckInstrument(float Gain, float Pan, float Reverb, float RingSecondsOfMiddleC, bool IsDamped,
    params (float Ratio, float Volume, float RingRatio)[] Partials) : Instrument(Gain, Pan, Reverb)
{
    private const int SampleRate = SfxSynth.Rate;
    private const float MiddleCHertz = 262;

    public override void Play(Note note, StereoMix mix)
    {
        // Higher notes fade sooner.
        float frequency = SfxSynth.Note(note.Pitch), ringSeconds = RingSecondsOfMiddleC * MathF.Sqrt(MiddleCHertz / frequency);
        int heldSamples = (int)(note.Length * SampleRate), sampleCount = (int)(ringSeconds * SampleRate);
        // A damped note fades within an eighth of a second after its end.
        if (IsDamped) sampleCount = Math.Min(sampleCount, heldSamples + SampleRate / 8);
        var wave = mix.GetClearedNoteBuffer(sampleCount);
        AddPartials(wave, frequency, ringSeconds, note.Volume);
        // Fade in the first samples, otherwise the beginning would click.
        const int fadeInSamples = 90;
        for (var i = 0; i < Math.Min(fadeInSamples, sampleCount); i++) wave[i] *= i / (float)fadeInSamples;
        // Fade out the end as well.
        var fadeStart = IsDamped ? Math.Min(heldSamples, sampleCount) : sampleCount * 3 / 4;
        for (var i = fadeStart; i < sampleCount; i++)
        {
            var remaining = 1 - (i - fadeStart) / (float)(sampleCount - fadeStart);
            wave[i] *= remaining * remaining;
        }
        mix.Add(wave, note.Start, note.Volume * Gain, Pan, Reverb);
    }

    private void AddPartials(Span<float> wave, float frequency, float ringSeconds, float noteVolume)
    {
        // The partials are the sine waves of which the sound consists. Their frequencies and durations are relative to those of the lowest one.
        foreach (var (frequencyRatio, normalVolume, durationRatio) in Partials)
        {
            // Leave out partials above 9000 Hz, because they would sound shrill.
            if (frequency * frequencyRatio > 9000) continue;
            // Loud notes are brighter: the higher a partial is, the more its volume depends on that of the note. For the lowest one, the exponent
            // is 0, so its volume stays the same.
            var brightness = Math.Min(1.2, 0.5 + noteVolume);
            var volume = normalVolume * Math.Pow(brightness, Math.Log2(frequencyRatio + 1) - 1);
            var partialSamples = ringSeconds * durationRatio * SampleRate;
            // At the end of its time, the partial has a thousandth of its volume.
            var decayPerSample = Math.Pow(0.001, 1 / partialSamples);
            var radiansPerSample = 2 * Math.PI * frequency * frequencyRatio / SampleRate;
            AddFadingSineWave(wave[..(int)Math.Min(wave.Length, partialSamples)], radiansPerSample, volume, decayPerSample);
        }
    }

    private static void AddFadingSineWave(Span<float> wave, double radiansPerSample, double volume, double decayPerSample)
    {
        // Each sample of a fading sine wave is the sum of the two samples before it, multiplied by constant factors. That is faster than calling a sine
        // function for each sample.
        double lastFactor = 2 * decayPerSample * Math.Cos(radiansPerSample), secondLastFactor = decayPerSample * decayPerSample;
        // The wave begins at sin(0). These are the values at this point and one sample earlier.
        double last = 0, secondLast = -Math.Sin(radiansPerSample) * volume / decayPerSample;
        for (var i = 0; i < wave.Length; i++)
        {
            var sample = lastFactor * last - secondLastFactor * secondLast;
            (secondLast, last) = (last, sample);
            wave[i] += (float)sample;
        }
    }
}
