using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

/// <summary>A small drum kit. Each drum is rendered once, with the synthesiser of the sound effects.</summary>
public sealed record Drums(float Gain, float Reverb) : Instrument(Gain, 0, Reverb)
{
    /// <summary>The letter of each drum, its rendered sound and its position between left (-1) and right (1).</summary>
    private static readonly Dictionary<char, (float[] Wave, float Pan)> Sounds = new()
    {
        // Kick drum
        ['k'] = (Render(AddKick), 0),
        // Snare
        ['s'] = (Render(AddSnare), 0.05f),
        // Hi-hat
        ['h'] = (Render(s => s.Noise(start: 0, duration: 0.06f, volume: 0.7f, fromHz: 6200, toHz: 6200, filterSharpness: 0.7f)), 0.3f),
        // Shaker
        ['x'] = (Render(s => s.Noise(0, 0.1f, 0.9f, 4000, 4800, 0.8f, attack: 0.025f)), -0.35f),
        // Rim of the snare
        ['r'] = (Render(AddRim), -0.25f),
        // Toms: middle, low and high
        ['t'] = (Render(s => AddTom(s, fromHz: 165, toHz: 88, duration: 0.3f, volume: 0.85f)), -0.2f),
        ['u'] = (Render(s => AddTom(s, 118, 62, 0.36f, 0.95f)), 0.2f),
        ['d'] = (Render(s => AddTom(s, 205, 118, 0.2f, 0.7f)), 0.15f),
        // Crash cymbal
        ['c'] = (Render(AddCrash), 0.15f),
    };

    public override void Play(Note note, StereoMix mix)
    {
        // For drums, the pitch is the letter of the drum.
        var (wave, pan) = Sounds[(char)note.Pitch];
        mix.Add(wave, note.Start, note.Volume * Gain, pan, Reverb);
    }

    private static void AddKick(SfxSynth s)
    {
        s.Tone(0, 130, 46, 0.26f, 1, attack: 0.003f);
        s.Noise(0, 0.03f, 0.25f, 1200, 500, 1);
    }

    private static void AddSnare(SfxSynth s)
    {
        s.Noise(0, 0.2f, 0.75f, 2300, 1500, 0.6f);
        s.Tone(0, 220, 160, 0.12f, 0.5f, "triangle");
    }

    private static void AddRim(SfxSynth s)
    {
        s.Tone(0, 830, 800, 0.06f, 0.5f, "triangle", 0.002f);
        s.Noise(0, 0.02f, 0.35f, 2400, 1800, 1.5f);
    }

    private static void AddTom(SfxSynth s, float fromHz, float toHz, float duration, float volume)
    {
        s.Tone(0, fromHz, toHz, duration, volume);
        s.Noise(0, 0.05f, 0.25f, fromHz * 6, fromHz * 3, 1);
    }

    private static void AddCrash(SfxSynth s)
    {
        for (var i = 0; i < 7; i++) s.Noise(0.1f * i, 0.5f, 0.3f * MathF.Pow(0.6f, i), 5200, 4600, 0.5f, attack: i == 0 ? 0.003f : 0.1f);
    }

    private static float[] Render(Action<SfxSynth> recipe)
    {
        var s = new SfxSynth(3);
        recipe(s);
        return s.Render();
    }
}
