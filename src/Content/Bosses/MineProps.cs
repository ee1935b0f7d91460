/*
 * Paints two sprites, each on a canvas of its own, and PaintAll pairs them with their names and
 * pivots. Light and shadow are derived from a few base colours, so changing a base colour changes
 * its tones too.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the dynamite that the mole throws, and the stars around his head when he is dizzy.</summary>
public static class MineProps
{
    private static readonly SKColor FuseColour = Hex("#f0c070");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        new("boss-dynamite", new Picture(PaintDynamite(), 9, 28)),
        new("boss-dizzy", Picture.PivotInMiddle(PaintDizzyStar())),
    ];

    private static Dots PaintDynamite()
    {
        // Three red sticks
        var d = new Dots(18, 29);
        d.Path(Red, "M2 7 L4 6 L14 6 L16 7 L16 27 L14 28 L4 28 L2 27 Z").Shade(width: 1, light: .25f, dark: .25f);
        // The dark columns 6 and 12 divide the body into sticks 4, 5 and 3 pixels wide. These
        // rectangles are not clipped, so they must stay inside the path above.
        d.Rect(2, 7, 3, 20, Red.Lighten(.35f)).Rect(6, 7, 1, 20, Red.Darken(.3f)).Rect(12, 7, 1, 20, Red.Darken(.3f)).Rect(14, 7, 2, 20, Red.Darken(.25f));
        // Paper band with a paw print
        d.Rect(1, 14, 16, 9, Cream).Rect(15, 14, 2, 9, Cream.Darken(.14f));
        d.SetPixelsFromText(6, 15, "..b.b./b.b.b.b/b.....b/..bbb/.bbbbb/.b.b.b", ('b', LightLeather.Darken(.3f)));
        d.Outline();
        // Fuse
        return d.SetPixelsFromText(8, 0, "..sss/.sss./.ss../sss../.s...", ('s', FuseColour));
    }

    /// <summary>
    /// The shadow reaches the corner of the canvas, but PaintOnPainted keeps only what falls on the
    /// star.
    /// </summary>
    private static Dots PaintDizzyStar() => new Dots(19, 19).Star(9.5f, 10, 9, LampYellow, points: 5, innerShare: .5f)
        .PaintOnPainted(d => d.Path(LampYellow.Darken(.16f), "M19 6 L13 10 L5 19 L19 19 Z").Rect(7, 5, 2, 3, White)).Outline();
}
