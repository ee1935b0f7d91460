namespace Lampwarren.Content.Sounds;

/// <summary>Every effect of the game by name, ready to be rendered.</summary>
public static class SfxClips
{
    public static IEnumerable<(string Name, Func<float[]> Render)> All()
    {
        foreach (var (name, sound) in SfxSynth.Sounds)
            for (var i = 0; i < SfxSynth.Variants(name); i++)
            {
                var variant = i;
                yield return (name, () => Fill(name, sound.Recipe, variant).Render());
            }
        // Lasting sounds may also be played once.
        foreach (var (name, loop) in SfxSynth.Loops) yield return (name, () => Fill(name, loop.Recipe).RenderLoop(loop.Length));
        yield return ("stone", () => Fill("stone", Boulder).Render());
    }

    /// <summary>Something heavy that rolls into a wall.</summary>
    private static void Boulder(SfxSynth s)
    {
        s.Tone(0, s.Jit(150, 0.06f), 58, 0.2f, 0.6f);
        s.Noise(0, 0.07f, 0.5f, 1500, 500, 0.9f);
        s.Noise(0.01f, 0.2f, 0.5f, 700, 180, 1, "lowpass");
    }

    /// <summary>The seed comes from the name, so that each build sounds the same.</summary>
    private static SfxSynth Fill(string name, Action<SfxSynth> recipe, int variant = 0)
    {
        var s = new SfxSynth((name.Aggregate(17, (h, c) => unchecked(h * 31 + c)) & 0xffffff) + variant);
        recipe(s);
        return s;
    }
}
