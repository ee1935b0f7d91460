using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Layer = Lampwarren.Game.Art.Painting.BossPaint.Layer;

namespace Lampwarren.Game.Shrines;

/// <summary>The shapes that shrines, altars and gates are painted with. Small ones lie on a grid of dots, like the pictures.</summary>
internal static class ShrineShapes
{
    private const float ArtPixel = ShrineArt.Dot;

    public static float SnapToArtPixel(float v) => MathF.Round(v / ArtPixel) * ArtPixel;

    /// <param name="layer">Where it is painted.</param>
    /// <param name="x">Its lower left corner.</param>
    /// <param name="y">Its lower left corner.</param>
    public static void Rect(this Layer layer, float x, float y, float w, float h, Color c) =>
        layer.Quad(new(x, y), new(x + w, y), new(x + w, y + h), new(x, y + h), c);

    /// <summary>A light that fades towards its rim.</summary>
    public static void Glow(this Layer layer, float x, float y, float r, Color c, float alpha)
    {
        if (alpha > 0) layer.RadialOval(x, y, r, r, c.WithAlpha(alpha), c.WithAlpha(0));
    }

    /// <summary>Light that falls from above: bright at its foot.</summary>
    public static void Pillar(this Layer layer, float x, float bottom, float w, float h, Color c, float alpha)
    {
        var (left, right, middle, top) = (x - w / 2, x + w / 2, bottom + 0.4f * h, bottom + h);
        var (bright, pale, none) = (c.WithAlpha(alpha), c.WithAlpha(0.16f * alpha), c.WithAlpha(0));
        layer.QuadG(new(left, bottom), new(right, bottom), new(right, middle), new(left, middle), bright, bright, pale, pale);
        layer.QuadG(new(left, middle), new(right, middle), new(right, top), new(left, top), pale, pale, none, none);
    }

    /// <summary>A picture that stands on its foot, in its own size; one painted in code while there are no others.</summary>
    /// <param name="layer">Where it is painted.</param>
    /// <param name="name">In the atlases.</param>
    /// <param name="fallback">In <see cref="ShrineArt"/>; null for none.</param>
    /// <param name="x">The middle of its foot.</param>
    /// <param name="foot">Where it stands.</param>
    /// <param name="alpha">0 draws nothing.</param>
    /// <param name="tint">Multiplies it; none is white.</param>
    /// <param name="scale">Times its own size.</param>
    /// <param name="rot">Around its foot.</param>
    /// <param name="flip">Mirrored.</param>
    public static void StandingSprite(this Layer layer, string name, string? fallback, float x, float foot, float alpha = 1, Color? tint = null,
        float scale = 1, float rot = 0, bool flip = false)
    {
        var art = AtlasManager.Instance.Find(name) ?? (fallback == null ? null : ShrineArt.Get(fallback));
        if (art == null) return;
        layer.Sprite(art, x, foot, art.Size.X * GameUnits.HtmlCellPx * scale, (tint ?? Color.White).WithAlpha(MathF.Min(1, alpha)), rot, flipX: flip);
    }

    /// <summary>How high a picture is.</summary>
    public static float GetSpriteHeight(string name, float defaultHeight) =>
        AtlasManager.Instance.Find(name) is { } art ? art.Size.Y * GameUnits.HtmlCellPx : defaultHeight;
}
