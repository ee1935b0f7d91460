using SkiaSharp;

namespace Lampwarren.Content.Painting;

// Light, shade and outlines, which are the same for all images.
public sealed partial class Dots
{
    /// <summary>Lights the image from the upper left: the edge towards the light gets lighter, the opposite edge darker.</summary>
    public Dots Shade(int width = 2, float light = .18f, float dark = .2f)
    {
        var flat = Copy();
        return SetPixels(flat.GetPaintedBounds(), (x, y) => !flat.IsPainted(x, y) ? null
            : !flat.IsPainted(x + 1, y + width) ? flat[x, y].Darken(dark)
            : !flat.IsPainted(x - 1, y - width) ? flat[x, y].Lighten(light)
            : null);
    }

    /// <summary>Draws a line, one pixel thick, around everything.</summary>
    public Dots Outline(SKColor colour)
    {
        var flat = Copy();
        return SetPixels(EnlargeByOnePixel(flat.GetPaintedBounds()), (x, y) => !flat.IsPainted(x, y) && flat.HasPaintedNeighbour(x, y) ? colour : null);
    }

    public Dots Outline() => Outline(Palette.Ink);

    /// <summary>Draws the outline around everything except ink-coloured pixels, so that antennae and whiskers stay one pixel thin.</summary>
    public Dots OutlineNonInkPixels()
    {
        var flat = Copy();
        bool NeedsOutline(int x, int y) => flat.IsPainted(x, y) && flat[x, y] != Palette.Ink;
        return SetPixels(EnlargeByOnePixel(flat.GetPaintedBounds()), (x, y) => !flat.IsPainted(x, y)
            && (NeedsOutline(x - 1, y) || NeedsOutline(x + 1, y) || NeedsOutline(x, y - 1) || NeedsOutline(x, y + 1)) ? Palette.Ink : null);
    }

    public Dots ShadeAndOutline(int shadeWidth = 1, float light = .22f, float dark = .2f) => Shade(shadeWidth, light, dark).Outline();

    /// <summary>
    /// Removes the outline at a joint, so that the limb blends into the body that it is attached to.
    /// <paramref name="isAtJoint"/> gets painter's coordinates and returns true for points at the joint.
    /// </summary>
    public Dots RemoveOutlineWhere(Func<SKPoint, bool> isAtJoint)
    {
        if (!Canvas.TotalMatrix.TryInvert(out var back)) return this;
        return SetPixels((x, y) => this[x, y] == Palette.Ink && isAtJoint(back.MapPoint(x + .5f, y + .5f)) ? SKColors.Empty : null);
    }

    /// <summary>Gives all painted pixels the same colour. Use it for flashes and glowing shapes.</summary>
    public Dots ColourPaintedPixels(SKColor colour) => SetPixels((x, y) => IsPainted(x, y) ? colour : null);

    private bool HasPaintedNeighbour(int x, int y) => IsPainted(x - 1, y) || IsPainted(x + 1, y) || IsPainted(x, y - 1) || IsPainted(x, y + 1);
}
