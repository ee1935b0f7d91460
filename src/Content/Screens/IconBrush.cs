using Lampwarren.Content.Painting;
using SkiaSharp;

namespace Lampwarren.Content.Screens;

/// <summary>Functions that paint shapes which many icons share. Coordinates are in pixels of the art, with y pointing down.</summary>
public static class IconBrush
{
    /// <summary>Width and height of every icon, in pixels.</summary>
    public const int IconSizePx = 32;

    /// <summary>Calls a function that paints on the canvas rotated clockwise around a point.</summary>
    public static Dots PaintTurned(this Dots d, float degrees, float x, float y, Action<Dots> paint) =>
        d.PaintAt(x, y, degrees, o => o.PaintAt(-x, -y, degrees: 0, paint));

    /// <summary>Paints a small star with four points.</summary>
    public static Dots PaintFourPointStar(this Dots d, float x, float y, int r, SKColor c)
    {
        d.Rect(x - r, y, 2 * r + 1, 1, c).Rect(x, y - r, 1, 2 * r + 1, c);
        return r > 1 ? d.Rect(x - r / 2, y - r / 2, r / 2 * 2 + 1, r / 2 * 2 + 1, c) : d;
    }

    /// <summary>
    /// Paints a crystal from the middle of its foot to its tip. Its left side is bright and its right side dark.
    /// <paramref name="taperStart"/> is the share of its length at which it begins to taper.
    /// </summary>
    public static Dots CrystalSpike(this Dots d, float footX, float footY, float tipX, float tipY, float width, Tone t, float taperStart = .62f)
    {
        float dx = tipX - footX, dy = tipY - footY, length = MathF.Sqrt(dx * dx + dy * dy);
        // (sideX, sideY) leads from the middle line to the left edge, seen from the foot towards the tip.
        float sideX = dy / length * width / 2, sideY = -dx / length * width / 2;
        float taperX = footX + dx * taperStart, taperY = footY + dy * taperStart;
        return d.Polygon(t.Main, GetFace(1, -1)).Polygon(t.Light, GetFace(1, .2f)).Polygon(t.Dark, GetFace(-1, -.45f));

        // Returns the corners of a face between two lines: 1 is the left edge of the crystal, 0 its middle line and -1 its right edge.
        float[] GetFace(float a, float b) =>
        [
            footX + a * sideX, footY + a * sideY, taperX + a * sideX, taperY + a * sideY, tipX, tipY,
            taperX + b * sideX, taperY + b * sideY, footX + b * sideX, footY + b * sideY,
        ];
    }

    /// <summary>Paints a drop with its point at the top.</summary>
    public static Dots PaintDrop(this Dots d, float cx, float top, float r, SKColor c)
    {
        var cy = top + r * 2.1f;
        return d.Polygon(c, cx, top, cx + r * .92f, cy - r * .4f, cx - r * .92f, cy - r * .4f).Oval(cx, cy, r, r, c);
    }

    /// <summary>Paints a flame with a wide foot. Its tip bends to the left, or with a negative <paramref name="bend"/> to the right.</summary>
    public static Dots Flame(this Dots d, float cx, float bottom, float w, float h, SKColor c, float bend = 1)
    {
        float l = cx - w / 2, r = cx + w / 2, t = bottom - h, b = bend * w * .18f;
        return d.Path(c, $"M{cx} {bottom} Q{l} {bottom} {l} {bottom - h * .34f} Q{l} {bottom - h * .62f} {cx - b} {t} "
            + $"Q{cx + b} {bottom - h * .8f} {r - w * .1f} {bottom - h * .58f} Q{r + w * .05f} {bottom - h * .4f} {r} {bottom - h * .28f} "
            + $"Q{r} {bottom} {cx} {bottom} Z");
    }

    public static Dots Heart(this Dots d, float cx, float top, float r, SKColor c) =>
        d.Oval(cx - r * .5f, top + r * .55f, r * .56f, r * .56f, c).Oval(cx + r * .5f, top + r * .55f, r * .56f, r * .56f, c)
            .Polygon(c, cx - r, top + r * .75f, cx + r, top + r * .75f, cx, top + r * 1.9f);
}
