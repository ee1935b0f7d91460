namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

/// <summary>Everything the sound bank holds, ready to be rendered.</summary>
public static class SfxClips
{
    /// <summary>The groups of the bank: what sounds once, and what goes round until it is stopped.</summary>
    public const string OneShotGroup = "sfx", LoopGroup = "loop";

    /// <summary>Samples below this are silence; nobody hears them, yet each takes room.</summary>
    private const float Silence = 0.0015f;

    /// <summary>
    /// How loud clips are against their recipes: some alone would drown in the music. A wall often falls at one blow, and
    /// then its hit and its break sound as one.
    /// </summary>
    private static readonly Dictionary<string, float> Gains = new()
    {
        ["swing"] = 4.6f, ["hit"] = 1.15f, ["mine"] = 0.85f, ["break"] = 0.62f,
        ["wind"] = 2.5f, ["fireFloor"] = 1.6f, ["fireBreath"] = 1.2f, ["eclipseHum"] = 4, ["fuse"] = 3.6f,
    };

    /// <summary>
    /// The same for the beds of lasting sounds, and the seconds from layer to layer. Tones that have turned as a whole by
    /// then add up, as the hum shall; others put each other out, as the burrow's does, which would drone over everything.
    /// </summary>
    private static readonly Dictionary<string, (float Gain, float Apart)> Beds = new()
    {
        ["wind"] = (1.2f, 0.05f),
        ["fireFloor"] = (0.6f, 0.05f),
        ["fireBreath"] = (0.65f, 0.05f),
        ["eclipseHum"] = (0.2f, 0.1f),
        ["blizzard"] = (0.4f, 0.05f),
        ["burrow"] = (1.2f, 0.04f),
        ["fuse"] = (1.2f, 0.05f),
    };

    public static IEnumerable<(string Group, string Name, Func<float[]> Render)> All()
    {
        foreach (var (name, sound) in SfxSynth.Sounds)
            for (var i = 0; i < SfxSynth.Variants(name); i++)
            {
                var take = i;
                yield return (OneShotGroup, name, () => Take(name, sound.Recipe, take));
            }
        // Lasting sounds may also be played once.
        foreach (var (name, loop) in SfxSynth.Loops)
        {
            yield return (OneShotGroup, name, () => Take(name, name == "burrow" ? DigIn : loop.Recipe));
            yield return (LoopGroup, name, () => Bed(name, loop.Recipe, loop.Length));
        }
        yield return (OneShotGroup, "stone", () => Take("stone", Boulder));
    }

    /// <summary>Something heavy that rolls into a wall.</summary>
    private static void Boulder(SfxSynth s)
    {
        s.Tone(0, s.Jit(150, 0.06f), 58, 0.2f, 0.6f);
        s.Noise(0, 0.07f, 0.5f, 1500, 500, 0.9f);
        s.Noise(0.01f, 0.2f, 0.5f, 700, 180, 1, "lowpass");
    }

    /// <summary>The sand of the lasting burrow. Its hum, as loud as the sand must be, would be a great blow.</summary>
    private static void DigIn(SfxSynth s)
    {
        s.Noise(0, 0.55f, 1.4f, s.Jit(400, 0.2f), 250, 0.6f, "lowpass", 0.1f);
        s.Tone(0, 60, 60, 0.5f, 0.2f, at: 0.1f);
    }

    private static float[] Take(string name, Recipe recipe, int take = 0)
    {
        var s = new SfxSynth(Seed(name) + take);
        recipe(s);
        var wave = s.Render();
        wave = wave[..(Array.FindLastIndex(wave, static v => Math.Abs(v) > Silence) + 1)];
        Scale(wave, Gains.GetValueOrDefault(name.Split('_')[0], 1));
        return wave;
    }

    /// <summary>
    /// A recipe swells and dies away. Many of them, each begun a moment after the one before and not quite as loud, make
    /// a bed that is always there, yet lives, and is long enough that nobody hears it come round.
    /// </summary>
    private static float[] Bed(string name, Recipe recipe, float length)
    {
        const float least = 1.7f;
        var (gain, apart) = Beds[name];
        var rounds = length * MathF.Ceiling(least / length);
        var bed = new float[(int)(rounds * SfxSynth.Rate)];
        for (var i = 0; i < MathF.Round(rounds / apart); i++)
        {
            var s = new SfxSynth(Seed(name) + i);
            recipe(s);
            var loud = 0.6f + (float)Math.Pow(s.Rand(), 2);
            var at = (int)(i * apart * SfxSynth.Rate);
            foreach (var sample in s.Render()) bed[at++ % bed.Length] += loud * sample;
        }
        Scale(bed, gain);
        return bed;
    }

    private static void Scale(float[] wave, float by)
    {
        for (var i = 0; i < wave.Length; i++) wave[i] = Math.Clamp(wave[i] * by, -1, 1);
    }

    /// <summary>It comes from the name, so that each build sounds the same.</summary>
    private static int Seed(string name) => name.Aggregate(17, static (h, c) => unchecked(h * 31 + c)) & 0xffffff;
}
