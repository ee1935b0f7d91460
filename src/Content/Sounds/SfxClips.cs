namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

/// <summary>Lists all clips of the sound bank, which is made during the build.</summary>
public static class SfxClips
{
    /// <summary>Names of the two groups in the sound bank: sounds that play once, and loops that play until they are stopped.</summary>
    public const string OneShotBankGroup = "sfx", LoopBankGroup = "loop";

    /// <summary>Samples below this level at the end of a clip are cut off. They can't be heard, but would take up space.</summary>
    private const float SilenceLevel = 0.0015f;

    /// <summary>
    /// Factors for the volume of clips. Some sounds would be drowned out by the music. The sounds of walls are softer, because a
    /// wall often breaks at the first hit, and then two sounds play at once.
    /// </summary>
    private static readonly Dictionary<string, float> VolumeFactors = new()
    {
        // All other sounds have the factor 1.
        ["swing"] = 4.6f, ["hit"] = 1.15f, ["mine"] = 0.85f, ["break"] = 0.62f,
        ["wind"] = 2.5f, ["fireFloor"] = 1.6f, ["fireBreath"] = 1.2f, ["eclipseHum"] = 4, ["fuse"] = 3.6f,
    };

    private static readonly Dictionary<string, (float Volume, float SecondsBetweenCopies)> LoopSettings = new()
    {
        // A loop consists of overlapping copies of a short sound. For the wind, a copy begins every 0.05 seconds, and the mix is amplified by 1.2.
        ["wind"] = (1.2f, 0.05f),
        ["fireFloor"] = (0.6f, 0.05f),
        ["fireBreath"] = (0.65f, 0.05f),
        // This hum is a deep tone. The time between two copies is a whole number of its cycles, so the copies add up and the tone gets louder.
        ["eclipseHum"] = (0.2f, 0.1f),
        ["blizzard"] = (0.4f, 0.05f),
        // With 0.04 seconds between copies, their deep tones partly cancel each other out. Otherwise they would drown out the noise of the sand.
        ["burrow"] = (1.2f, 0.04f),
        ["fuse"] = (1.2f, 0.05f),
    };

    /// <summary>Returns all clips: their group and name, and a function that renders them.</summary>
    public static IEnumerable<(string Group, string Name, Func<float[]> Render)> All()
    {
        // A recipe adds the parts of a sound to the synthesiser. Some sounds have several variants, so that they don't always sound the same.
        foreach (var (name, sound) in SfxSynth.Sounds)
            for (var i = 0; i < SfxSynth.Variants(name); i++)
            {
                var variant = i;
                yield return (OneShotBankGroup, name, () => RenderClip(name, sound.Recipe, variant));
            }
        // Continuous sounds can also be played once. Only "burrow" needs another recipe for that, because its deep tone would sound like a heavy hit.
        foreach (var (name, loop) in SfxSynth.Loops)
        {
            yield return (OneShotBankGroup, name, () => RenderClip(name, name == "burrow" ? AddOneShotBurrowSound : loop.Recipe));
            yield return (LoopBankGroup, name, () => RenderLoop(name, loop.Recipe, loop.Length));
        }
        // The sound of a heavy stone that rolls into a wall is the only one that is neither in Sounds nor in Loops.
        yield return (OneShotBankGroup, "stone", () => RenderClip("stone", AddRollingBoulderSound));
    }

    private static void AddRollingBoulderSound(SfxSynth s)
    {
        s.Tone(0, s.Jit(150, 0.06f), 58, 0.2f, 0.6f);
        s.Noise(0, 0.07f, 0.5f, 1500, 500, 0.9f);
        s.Noise(0.01f, 0.2f, 0.5f, 700, 180, 1, "lowpass");
    }

    /// <summary>The recipe of "burrow" if it plays only once: the noise of the sand is louder than in the loop, but the deep tone isn't.</summary>
    private static void AddOneShotBurrowSound(SfxSynth s)
    {
        s.Noise(0, 0.55f, 1.4f, s.Jit(400, 0.2f), 250, 0.6f, "lowpass", 0.1f);
        s.Tone(0, 60, 60, 0.5f, 0.2f, attack: 0.1f);
    }

    /// <summary>Renders a sound that plays once. Each variant has different random numbers.</summary>
    private static float[] RenderClip(string name, Recipe recipe, int variant = 0)
    {
        var s = new SfxSynth(GetSeed(name) + variant);
        recipe(s);
        var wave = s.Render();
        // Cut off the silence at the end.
        wave = wave[..(Array.FindLastIndex(wave, static v => Math.Abs(v) > SilenceLevel) + 1)];
        // "mine_sand" and "mine_ice" both have the factor of "mine".
        var nameWithoutMaterial = name.Split('_')[0];
        Amplify(wave, VolumeFactors.GetValueOrDefault(nameWithoutMaterial, 1));
        return wave;
    }

    /// <summary>Renders a seamless loop. It lasts the first multiple of <paramref name="shortLoopSeconds"/> that is long enough.</summary>
    private static float[] RenderLoop(string name, Recipe recipe, float shortLoopSeconds)
    {
        // Players would notice the repetition of a shorter loop.
        const float minSeconds = 1.7f;
        // A single sound fades in and out. So fill the loop with many overlapping copies, which differ in volume and random numbers.
        var (loopVolume, secondsBetweenCopies) = LoopSettings[name];
        // With the lengths in SfxSynth.Loops, "seconds" is also a multiple of secondsBetweenCopies. Otherwise players would hear the loop restart.
        var seconds = shortLoopSeconds * MathF.Ceiling(minSeconds / shortLoopSeconds);
        var loop = new float[(int)(seconds * SfxSynth.Rate)];
        for (var i = 0; i < MathF.Round(seconds / secondsBetweenCopies); i++)
        {
            var s = new SfxSynth(GetSeed(name) + i);
            recipe(s);
            var volume = 0.6f + (float)Math.Pow(s.Rand(), 2);
            var index = (int)(i * secondsBetweenCopies * SfxSynth.Rate);
            // A copy that reaches the end of the loop continues at its beginning.
            foreach (var sample in s.Render()) loop[index++ % loop.Length] += volume * sample;
        }
        Amplify(loop, loopVolume);
        return loop;
    }

    private static void Amplify(float[] wave, float factor)
    {
        for (var i = 0; i < wave.Length; i++) wave[i] = Math.Clamp(wave[i] * factor, -1, 1);
    }

    /// <summary>Calculates a seed from the name, so that each build creates the same sounds.</summary>
    private static int GetSeed(string name) => name.Aggregate(17, static (h, c) => unchecked(h * 31 + c)) & 0xffffff;
}
