using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Layer = Lampwarren.Game.Art.Painting.BossPaint.Layer;

namespace Lampwarren.Game.Shrines;

/// <summary>Shapes for shrines, altars and gates, in design pixels. Small shapes are aligned to art pixels, the pixels of the sprites.</summary>
internal static class ShrineShapes
{
    private const float ArtPixelSizePx = ShrineArt.Dot;

    public static float SnapToArtPixel(float px) => MathF.Round(px / ArtPixelSizePx) * ArtPixelSizePx;

    /// <summary>Draws a rectangle. X and Y are its lower left corner.</summary>
    public static void DrawRect(this Layer layer, float x, float y, float w, float h, Color color) =>
        layer.Quad(new(x, y), new(x + w, y), new(x + w, y + h), new(x, y + h), color);

    /// <summary>Draws a soft light that fades towards its rim.</summary>
    public static void DrawGlow(this Layer layer, float x, float y, float radius, Color color, float alpha)
    {
        if (alpha > 0) layer.RadialOval(x, y, radius, radius, color.WithAlpha(alpha), color.WithAlpha(0));
    }

    /// <summary>Draws a pillar of light. It is brightest at the bottom.</summary>
    public static void DrawPillar(this Layer layer, float x, float bottom, float width, float height, Color color, float alpha)
    {
        var (left, right, middle, top) = (x - width / 2, x + width / 2, bottom + 0.4f * height, bottom + height);
        var (bright, pale, none) = (color.WithAlpha(alpha), color.WithAlpha(0.16f * alpha), color.WithAlpha(0));
        layer.QuadG(new(left, bottom), new(right, bottom), new(right, middle), new(left, middle), bright, bright, pale, pale);
        layer.QuadG(new(left, middle), new(right, middle), new(right, top), new(left, top), pale, pale, none, none);
    }

    /// <summary>Draws a sprite that stands on the point (x, foot).</summary>
    /// <param name="fallback">Name of a sprite in <see cref="ShrineArt"/> that is used if the first one is missing. Null for none.</param>
    /// <param name="tint">The sprite's colours are multiplied by this colour. The default is white.</param>
    /// <param name="rot">Rotation around the point, in radians.</param>
    public static void DrawStandingSprite(this Layer layer, string name, string? fallback, float x, float foot, float alpha = 1, Color? tint = null,
        float scale = 1, float rot = 0, bool flip = false)
    {
        var art = AtlasManager.Instance.Find(name) ?? (fallback == null ? null : ShrineArt.Get(fallback));
        if (art == null) return;
        layer.Sprite(art, x, foot, art.Size.X * GameUnits.HtmlCellPx * scale, (tint ?? Color.White).WithAlpha(MathF.Min(1, alpha)), rot, flipX: flip);
    }

    public static float GetSpriteHeightPx(string name, float defaultHeight) =>
        AtlasManager.Instance.Find(name) is { } art ? art.Size.Y * GameUnits.HtmlCellPx : defaultHeight;
}
