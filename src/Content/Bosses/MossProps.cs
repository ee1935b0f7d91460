/*
 * Paints a single leaf sprite with its pivot in the middle, deriving the light half and the vein
 * from one green.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the leaves that fly in the forest boss's storm.</summary>
public static class MossProps
{
    private static readonly SKColor Green = Hex("#6fc04a"), Rim = Hex("#2f5a1e");

    public static IEnumerable<AtlasSprite> PaintAll() => [new("boss-leaf", Picture.PivotInMiddle(PaintLeaf()))];

    /// <summary>
    /// The light area runs to the canvas edges and is cut to the leaf, so only its lower border
    /// shows as a line.
    /// </summary>
    private static Dots PaintLeaf() => new Dots(22, 11)
        .Path(Green, "M1 6 Q5 1 11 1.4 Q18 2 21 4.6 Q17 9.6 10 9.4 Q4 9.4 1 6 Z")
        .PaintOnPainted(d => d.Path(Green.Lighten(.42f), "M0 5 L0 0 L22 0 L22 5 L11 4 Z").Line(Green.Darken(.3f), 1, 2.5f, 6, 11, 5.5f, 20, 4.5f))
        .Outline(Rim);
}
