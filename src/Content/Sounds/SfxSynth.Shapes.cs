namespace Lampwarren.Content.Sounds;

// Building blocks that many recipes share. Times are in seconds after the sound began, frequencies in hertz.
public sealed partial class SfxSynth
{
    /// <summary>Adds short noises at regular intervals, such as crumbs, splinters or sparks that fall after a hit.</summary>
    private void AddNoiseGrains(int count, float secondsBetweenStarts, float hz, float duration, float volume, float start = 0)
    {
        for (var i = 1; i <= count; i++)
        {
            var randomHz = Jit(hz, 0.2f);
            Noise(start + secondsBetweenStarts * i, duration, volume, randomHz, randomHz, 2);
        }
    }

    /// <summary>
    /// Adds the knock of a heavy hit. Small speakers can't play the hit's deep tones, so without the knock the hit would be inaudible on them.
    /// </summary>
    private void AddKnock(float hz, float volume)
    {
        var randomHz = Jit(hz, 0.08f);
        Tone(0, randomHz, randomHz * 0.55f, 0.12f, volume * 0.75f, "triangle", 0.002f);
        Noise(0, 0.1f, volume * 2, randomHz * 2, randomHz, 1.2f);
    }

    /// <summary>Adds the crackle of a spark: one short noise at a random time between 0 and <paramref name="maxRandomStart"/>.</summary>
    private void AddCrackle(float maxRandomStart, float hz, float duration, float filterSharpness)
    {
        float start = maxRandomStart * (float)Rand(), randomHz = Jit(hz, 0.3f);
        Noise(start, duration, 0.15f, randomHz, randomHz, filterSharpness);
    }

    /// <summary>Adds the sound of small pieces of glass or ice: short tones with slightly different frequencies.</summary>
    private void AddSplinterTones(int count, float start, float secondsBetweenStarts, float hz, float duration, float volume)
    {
        for (var i = 0; i < count; i++)
        {
            var randomHz = Jit(hz, 0.22f);
            Tone(start + secondsBetweenStarts * i, randomHz, randomHz * 0.98f, duration, volume, attack: 0.002f);
        }
    }

    /// <summary>Adds bubbles: short tones whose pitch rises.</summary>
    private void AddBubbles(int count, float start, float secondsBetweenStarts, float hz, float volume)
    {
        for (var i = 0; i < count; i++)
        {
            var randomHz = Jit(hz, 0.2f);
            Tone(start + secondsBetweenStarts * i, randomHz, randomHz * 1.6f, 0.07f, volume, attack: 0.008f);
        }
    }

    /// <summary>Adds notes one after the other, each with a hard beginning.</summary>
    private void AddBells(float start, float secondsBetweenStarts, float duration, float volume, string waveform, float reverb,
        params int[] midiNotes)
    {
        for (var i = 0; i < midiNotes.Length; i++)
        {
            var frequency = Note(midiNotes[i]);
            Tone(start + secondsBetweenStarts * i, frequency, frequency, duration, volume, waveform, reverb: reverb);
        }
    }

    /// <summary>Adds notes that sound together, even if they begin one after the other.</summary>
    private void AddChord(float start, float secondsBetweenStarts, float duration, float volume, float attack, float reverb, params int[] midiNotes)
    {
        for (var i = 0; i < midiNotes.Length; i++)
        {
            var frequency = Note(midiNotes[i]);
            Tone(start + secondsBetweenStarts * i, frequency, frequency, duration, volume, "triangle", attack, reverb);
        }
    }

    /// <summary>Adds two tones with slightly different frequencies. Together they pulsate, which sounds like a wing, an engine or a growl.</summary>
    private void AddToneWithDetunedCopy(float start, float fromHz, float toHz, float duration, float volume, string waveform, float attack,
        float reverb = 0, float ratio = 1.03f)
    {
        Tone(start, fromHz, toHz, duration, volume, waveform, attack, reverb);
        Tone(start, fromHz * ratio, toHz * ratio, duration, volume, waveform, attack, reverb);
    }

    /// <summary>
    /// Adds a long noise whose frequency and volume change evenly. It is made of short ones that overlap, because <see cref="Noise"/> is
    /// limited to half a second.
    /// </summary>
    private void AddLongNoise(float start, float duration, float fromVolume, float toVolume, float fromHz, float toHz, float filterSharpness, string filterKind,
        float reverb = 0)
    {
        const float step = 0.1f;
        for (var time = 0f; time < duration - step / 2; time += step)
        {
            float progress = time / duration, frequency = fromHz * MathF.Pow(toHz / fromHz, progress);
            Noise(start + time, 0.3f, fromVolume + (toVolume - fromVolume) * progress, frequency, frequency, filterSharpness, filterKind, 0.09f, reverb);
        }
    }

    private void AddWingBeat(float start, float hz, float volume)
    {
        Noise(start, 0.1f, volume, Jit(hz, 0.15f), 240, 0.9f, attack: 0.012f);
        Tone(start, 135, 78, 0.08f, volume * 0.6f, attack: 0.01f);
    }
}
