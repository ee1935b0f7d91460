using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Painting;

/// <summary>One billow of a stream of fire, which cools from white to a dark red as it ages.</summary>
public static class FirePuff
{
    private static readonly Color Rim = BossPaint.Rgba(170, 30, 10, 1), Core = BossPaint.Rgba(255, 248, 200, 1);
    private static readonly (float At, Color Color)[] Cooling =
    [
        (0, BossPaint.Rgba(255, 252, 225, 1)), (0.15f, BossPaint.Rgba(255, 228, 120, 1)),
        (0.45f, BossPaint.Rgba(255, 150, 40, 1)), (1, BossPaint.Rgba(215, 60, 18, 1)),
    ];

    /// <summary>A white disc with a soft rim.</summary>
    public static Sprite Soft => FxSprites.Get("fx-fire-puff", static () => FxSprites.Radial(64, static d =>
    {
        var x = Math.Clamp((d - 0.6f) / 0.4f, 0, 1);
        return 1 - (3 - 2 * x) * x * x;
    }, Color.White));

    /// <param name="layer">Where it is painted.</param>
    /// <param name="sprite">A white puff.</param>
    /// <param name="x">Its middle.</param>
    /// <param name="y">Its middle.</param>
    /// <param name="r">Its radius.</param>
    /// <param name="k">How much of its life is over.</param>
    /// <param name="rot">Where it flies.</param>
    /// <param name="see">How much of it is to be seen.</param>
    public static void Draw(BossPaint.Layer layer, Sprite sprite, float x, float y, float r, float k, float rot, float see = 1)
    {
        var (fire, alpha) = (ColorAt(k), Math.Clamp(k / 0.05f, 0, 1) * MathF.Min((1 - k) / 0.3f, 1) * see);
        Blot(layer, sprite, x, y, 1.1f * r, Color.Lerp(Rim, fire, 0.25f).Fade(0.9f * alpha), rot, 1.3f);
        Blot(layer, sprite, x, y, r, fire.Fade(alpha), rot, 1.3f);
        Blot(layer, sprite, x, y + 0.18f * r, 0.58f * r, Color.Lerp(fire, Core, 0.55f).Fade(0.9f * alpha), rot, 1.3f);
    }

    /// <summary>The light of a young puff. Paint it when the whole stream is painted.</summary>
    public static void Shine(BossPaint.Layer layer, float x, float y, float r, float k, float rot, float see = 1)
    {
        if (k > 0.55f) return;
        var alpha = (1 - k / 0.55f) * Math.Clamp(k / 0.05f, 0, 1) * 0.55f * see;
        Blot(layer, Soft, x, y, 0.5f * r, BossPaint.Rgba(255, 240, 190, alpha), rot, 1.5f, Material.Additive);
    }

    /// <summary>The blaze where a stream begins.</summary>
    public static void Mouth(BossPaint.Layer layer, float x, float y, float r)
    {
        Blot(layer, Soft, x, y, r, BossPaint.Rgba(255, 170, 60, 0.7f), 0, 1, Material.Additive);
        Blot(layer, Soft, x, y, 0.53f * r, BossPaint.Rgba(255, 250, 220, 0.9f), 0, 1, Material.Additive);
    }

    private static Color ColorAt(float k)
    {
        var i = k < Cooling[1].At ? 0 : k < Cooling[2].At ? 1 : 2;
        var (from, to) = (Cooling[i], Cooling[i + 1]);
        return Color.Lerp(from.Color, to.Color, Math.Clamp((k - from.At) / (to.At - from.At), 0, 1));
    }

    private static void Blot(BossPaint.Layer layer, Sprite sprite, float x, float y, float r, Color col, float rot, float stretch,
        Material? material = null)
    {
        if (layer.Sprite(sprite, x, y, 2 * r, col, rot, 0.5f, 0.5f, material: material) is { } puff)
            puff.Scale *= new Vector2(stretch, 1 / MathF.Sqrt(stretch));
    }
}
