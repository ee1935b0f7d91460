using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Keeps all sprites that are made in code, by name. If an atlas contains a sprite of the same name, that one is used instead.</summary>
public static class FxSprites
{
    private static readonly Dictionary<string, Sprite> Cache = [];
    private static readonly Dictionary<string, Sprite>.AlternateLookup<ReadOnlySpan<char>> CacheBySpan = Cache.GetAlternateLookup<ReadOnlySpan<char>>();
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Cache.Clear);
    private static readonly Color VignetteColor = Color.FromBytes(6, 4, 8);

    /// <summary>A white disc.</summary>
    public static Sprite Circle => Get("fx-circle", MakeCircle);

    /// <summary>Mask with which a light cuts a hole into the darkness. The darkness disappears where the mask is opaque, in its middle.</summary>
    public static Sprite Hole => Get("fx-hole", MakeHole);

    /// <summary>Darkness around a transparent middle.</summary>
    public static Sprite Vignette => Get("fx-vignette", MakeVignette);

    public static Sprite TorchGlow => Get("fx-torch-glow", MakeTorchGlow);

    public static Sprite SoftGlow => Get("fx-soft-glow", MakeSoftGlow);

    /// <summary>Returns the sprite of this name. It is made at the first call and kept.</summary>
    public static Sprite Get(string name, Func<Sprite> make) =>
        Cache.TryGetValue(name, out var known) && known.IsAlive ? known : FindOrMake(name, make, static m => m());

    /// <summary>
    /// Returns the sprite of a name that is made of parts, as in $"px-glyph-{id}". Once the sprite is made, further calls allocate no memory.
    /// </summary>
    /// <param name="name">Write an interpolated string here.</param>
    /// <param name="argument">Passed to <paramref name="make"/>, so that it doesn't have to capture variables.</param>
    public static Sprite Get<T>(DefaultInterpolatedStringHandler name, T argument, Func<T, Sprite> make)
    {
        if (!CacheBySpan.TryGetValue(name.Text, out var known) || !known.IsAlive)
            return FindOrMake(name.ToStringAndClear(), argument, make);
        name.Clear();
        return known;
    }

    /// <summary>Makes a round sprite with a diameter of one world unit. The colour's own alpha is ignored.</summary>
    /// <param name="alpha">Returns the opacity for a distance from the centre, where 1 is the edge.</param>
    public static Sprite Radial(int size, Func<float, float> alpha, Color color)
    {
        var texture = new Texture(size, size, "radial");
        var middle = new Vector2(size / 2f);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                texture[x, y] = color.WithAlpha(alpha(Vector2.Distance(new(x + 0.5f, y + 0.5f), middle) / middle.X)).ToPixel();
        return new Sprite("radial", texture, new Vector2(0.5f), size);
    }

    public static Sprite MakeCircle() => Radial(128, static d => Clamp01((1 - d) * 64), Color.White);

    public static Sprite MakeHole() => Radial(128, static d => d switch
    {
        >= 1 => 0,
        < 0.6f => 1 - 0.25f * d / 0.6f,
        _ => 0.75f * (1 - (d - 0.6f) / 0.4f),
    }, Color.White);

    public static Sprite MakeVignette() => MakeVignette(0.6f);

    /// <summary>Makes a new vignette that isn't kept. The caller disposes its texture.</summary>
    /// <param name="clearRadius">Radius of the transparent middle, where 1 is the edge.</param>
    public static Sprite MakeVignette(float clearRadius)
    {
        // The darkness increases slowly up to this distance, then faster.
        var middle = (clearRadius + 1) / 2;
        return Radial(256, d =>
        {
            if (d >= 1) return 1;
            if (d <= clearRadius) return 0;
            return d < middle
                ? 0.45f * (d - clearRadius) / (middle - clearRadius)
                : 0.45f + 0.55f * (d - middle) / (1 - middle);
        }, VignetteColor);
    }

    public static Sprite MakeTorchGlow() => Radial(128, static d => Clamp01(1 - d), Color.FromBytes(255, 140, 60));

    public static Sprite MakeSoftGlow() => Radial(128, static d => Clamp01(1 - d), Color.White);

    /// <summary>Finds the sprite in an atlas, or makes it, and adds it to the cache.</summary>
    private static Sprite FindOrMake<T>(string name, T argument, Func<T, Sprite> make)
    {
        var found = AtlasManager.Instance.Find(name);
        if (found == null)
        {
            found = make(argument);
            found.Name = name;
        }
        return Cache[name] = found;
    }

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
