using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Art;

/// <summary>The one store of sprites made in code, by name; a painted sprite of that name goes before the made one.</summary>
public static class FxSprites
{
    private static readonly Dictionary<string, Sprite> Cache = [];
    private static readonly StaticReset Resets = new(Cache.Clear);

    public static Sprite Get(string name, Func<Sprite> make)
    {
        if (Cache.TryGetValue(name, out var known) && known.Alive) return known;
        var painted = AtlasManager.Instance.IsLoaded ? AtlasManager.Instance.Find(name) : null;
        return Cache[name] = painted ?? make();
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
}
