using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>The one store of sprites made in code, by name; a painted sprite of that name goes before the made one.</summary>
public static class FxSprites
{
    private static readonly Dictionary<string, Sprite> Cache = [];
    private static readonly Dictionary<string, Sprite>.AlternateLookup<ReadOnlySpan<char>> ByParts =
        Cache.GetAlternateLookup<ReadOnlySpan<char>>();
    private static readonly StaticReset Resets = new(Cache.Clear);
    private static readonly Color Night = Color.FromBytes(6, 4, 8);

    /// <summary>A white disc.</summary>
    public static Sprite Circle => Get("fx-circle", MakeCircle);

    /// <summary>What a light takes out of the dark: strong in the middle, gone at the edge.</summary>
    public static Sprite Hole => Get("fx-hole", MakeHole);

    /// <summary>Darkness around a clear middle.</summary>
    public static Sprite Vignette => Get("fx-vignette", MakeVignette);

    public static Sprite TorchGlow => Get("fx-torch-glow", MakeTorchGlow);

    public static Sprite SoftGlow => Get("fx-soft-glow", MakeSoftGlow);

    /// <summary>Always the same sprite for a name: made at its first request and kept.</summary>
    public static Sprite Get(string name, Func<Sprite> make) =>
        Cache.TryGetValue(name, out var known) && known.IsAlive ? known : Add(name, make, static m => m());

    /// <summary>For names put together from parts, as in $"px-glyph-{id}": once made, asking costs no memory.</summary>
    /// <param name="name">Written as an interpolated text.</param>
    /// <param name="from">Handed to <paramref name="make"/>, which then needs to capture nothing.</param>
    /// <param name="make">Makes the sprite at the first request.</param>
    public static Sprite Get<T>(DefaultInterpolatedStringHandler name, T from, Func<T, Sprite> make)
    {
        if (!ByParts.TryGetValue(name.Text, out var known) || !known.IsAlive) return Add(name.ToStringAndClear(), from, make);
        name.Clear();
        return known;
    }

    /// <summary>A round sprite, one world unit across.</summary>
    /// <param name="n">Pixels across.</param>
    /// <param name="alpha">From the distance to the middle: 1 is the edge.</param>
    /// <param name="color">Its own alpha doesn't count.</param>
    public static Sprite Radial(int n, Func<float, float> alpha, Color color)
    {
        var texture = new Texture(n, n, "radial");
        var middle = new Vector2(n / 2f);
        for (var y = 0; y < n; y++)
            for (var x = 0; x < n; x++)
                texture[x, y] = color.WithAlpha(alpha(Vector2.Distance(new(x + 0.5f, y + 0.5f), middle) / middle.X)).ToPixel();
        return new Sprite("radial", texture, new Vector2(0.5f), n);
    }

    public static Sprite MakeCircle() => Radial(128, static d => Clamp01((1 - d) * 64), Color.White);

    public static Sprite MakeHole() => Radial(128, static d => d switch
    {
        >= 1 => 0,
        < 0.6f => 1 - 0.25f * d / 0.6f,
        _ => 0.75f * (1 - (d - 0.6f) / 0.4f),
    }, Color.White);

    public static Sprite MakeVignette() => MakeVignette(0.6f);

    /// <summary>Not kept: who asks for it disposes its texture.</summary>
    /// <param name="k">How far the clear middle goes, up to 1.</param>
    public static Sprite MakeVignette(float k)
    {
        var m = (k + 1) / 2;
        return Radial(256, d =>
        {
            if (d >= 1) return 1;
            if (d <= k) return 0;
            return d < m ? 0.45f * (d - k) / (m - k) : 0.45f + 0.55f * (d - m) / (1 - m);
        }, Night);
    }

    public static Sprite MakeTorchGlow() => Radial(128, static d => Clamp01(1 - d), Color.FromBytes(255, 140, 60));

    public static Sprite MakeSoftGlow() => Radial(128, static d => Clamp01(1 - d), Color.White);

    private static Sprite Add<T>(string name, T from, Func<T, Sprite> make)
    {
        var found = AtlasManager.Instance.Find(name);
        if (found == null)
        {
            found = make(from);
            found.Name = name;
        }
        return Cache[name] = found;
    }

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
