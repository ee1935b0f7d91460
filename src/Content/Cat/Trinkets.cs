/*
 * Builds each icon as a stack of flat shapes in which later shapes cover earlier ones, so the
 * order of the calls decides what stays visible. Callers pick an entry of All and run its Paint
 * delegate. That method passes its drawing steps to PaintIcon, which supplies the canvas, runs the
 * steps and finishes with shading and outline.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the six accessories that bosses drop, as icons of 32 × 32 pixels.</summary>
// Coordinates are in pixels of the art, from the upper left.
public static class Trinkets
{
    private static readonly SKColor Leaf = Hex("#7cc354");

    /// <summary>
    /// Holds the methods, not finished pictures: nothing is painted until Paint is called, and
    /// every call paints on a new canvas.
    /// </summary>
    public static readonly (string Name, Func<Dots> Paint)[] All =
    [
        ("sprout", PaintSprout), ("carrot", PaintCarrot), ("sandwing", PaintSandWing), ("thorn", PaintThorn), ("frostcrown", PaintFrostCrown),
        ("horn", PaintHornTipPendant),
    ];

    /// <summary>Paints a golden hairpin with two young leaves.</summary>
    private static Dots PaintSprout() => PaintIcon(d => d
        .Line(Gold, 2.6f, 4, 25, 26, 25)
        .Line(Gold, 2.6f, 7, 21, 24, 21, 27, 22, 27, 24)
        .Line(Leaf.Darken(), 2.4f, 16, 21, 16, 12)
        .Path(Leaf, "M16 13 C9 14 4 10 4 3 C11 2 16 6 16 13 Z")
        .Path(Leaf.Lighten(.25f), "M16 13 C16 7 20 3 28 4 C28 11 23 14 16 13 Z")
        .PaintOnPainted(o => o.Line(Leaf.Darken(.3f), 1, 7, 5, 15, 12).Line(Leaf.Darken(.1f), 1, 25, 6, 17, 12))
        .Oval(16, 22.4f, 3, 3, Hex("#ff7f9a")));

    /// <summary>Paints a golden carrot on a chain.</summary>
    private static Dots PaintCarrot() => PaintIcon(d => d.Line(Gold.Darken(.15f), 1.6f, 4, 3, 7, 8, 12, 11, 16, 12, 20, 11, 25, 8, 28, 3)
        .Path(Leaf, "M16 15 C11 14 10 10 11 7 C14 8 15 10 16 12 C17 10 18 8 21 7 C22 10 21 14 16 15 Z")
        .Path(Hex("#ff9a3c"), "M10 15 C12 12.6 20 12.6 22 15 C22 21 19 26 16 30 C13 26 10 21 10 15 Z")
        .PaintOnPainted(o => o.Line(Hex("#e0702a"), 1, 10, 18, 14, 18).Line(Hex("#e0702a"), 1, 18, 22, 21, 22)
            .Line(Hex("#ffd08a"), 1.4f, 13, 15, 13, 20)));

    /// <summary>Paints two wings of sand around a drop of amber.</summary>
    private static Dots PaintSandWing() => PaintIcon(d =>
    {
        // From here on, (0, 0) is the middle of the jewel, so the tip of the drop at (0, -6) lands
        // on pixel (16, 9).
        d.Canvas.Translate(16, 15);
        // Only the right wing is described. It ends at x = 15, which is pixel 31 after the shift,
        // so a wider wing would leave the icon.
        d.PaintMirrorPair(w => w.Path(Hex("#f2dcaa"), "M2 1 C4 -8 10 -12 15 -11 C15 -7 14 -4 12.6 -2 C13.4 1 12 4 9.4 5 C9 9 5 11 2 9 Z")
            .Line(Hex("#c8985a"), 1, 4, 0, 13, -8).Line(Hex("#c8985a"), 1, 4, 3, 11, -.6f).Line(Hex("#c8985a"), 1, 4, 6, 8, 4.6f));
        // Comes after the wings to cover their roots: they start at x = 2, and the drop reaches x
        // = 5.
        d.Path(Hex("#ff9a2a"), "M0 -6 C4 -2 5 2 5 5 C5 9 3 11 0 11 C-3 11 -5 9 -5 5 C-5 2 -4 -2 0 -6 Z")
            .PaintOnPainted(o => o.Oval(-1.4f, 3, 1.4f, 2.6f, Cream));
    });

    /// <summary>Paints a ring of thorns with one flower.</summary>
    private static Dots PaintThorn() => PaintIcon(d =>
    {
        var green = Hex("#4fa060");
        // The extra 22.5 degrees leave a gap at the top for the flower. The spikes start 9 pixels
        // from the middle, under the ring painted next.
        for (var i = 0; i < 8; i++)
            d.PaintAt(16, 17, degrees: i * 45 + 22.5f, t => t.Polygon(green.Lighten(.35f), -2.4f, -9, 0, -15, 2.4f, -9));
        // The hole must be cut before the flower is painted, because the lower petals hang over
        // its upper edge at y = 11.
        d.Oval(16, 17, 11, 10.6f, green).CutHole("M16 11 C20 11 22.4 13.6 22.4 17 C22.4 20.4 20 23 16 23 C12 23 9.6 20.4 9.6 17 C9.6 13.6 12 11 16 11 Z");
        // Five petals at steps of 72 degrees fill the circle, the first pointing up.
        for (var i = 0; i < 5; i++) d.PaintAt(16, 8, i * 72, t => t.Oval(0, -3, 2.2f, 2.6f, Hex("#ff8fb0")));
        d.Oval(16, 8, 1.8f, 1.8f, Gold);
    });

    /// <summary>
    /// The band is painted after the facets and hides the lower edge of the points, which end at y
    /// = 25 while it covers 23 to 28.
    /// </summary>
    private static Dots PaintFrostCrown() => PaintIcon(d => d.Path(Hex("#9adcff"), "M4 25 L3 11 L9 17 L16 4 L23 17 L29 11 L28 25 Z")
        .PaintOnPainted(o => o.Path(Hex("#eafcff"), "M4 25 L3 11 L7 18 L7 25 Z M11 25 L16 4 L16 25 Z")
            .Path(Hex("#5fb4e4"), "M23 17 L29 11 L28 25 L23 25 Z")).Rect(4, 23, 24, 5, Hex("#dff4ff"))
        .Oval(16, 25.4f, 2.4f, 2.4f, Hex("#4f8fe0")).Oval(8, 25.4f, 1.4f, 1.4f, Hex("#7fc8f4")).Oval(24, 25.4f, 1.4f, 1.4f, Hex("#7fc8f4")));

    /// <summary>Paints the tip of a horn on a violet cord, with a star that foretells the weather.</summary>
    private static Dots PaintHornTipPendant() => PaintIcon(d => d
        .Line(Hex("#8a6ad0"), 1.6f, 3, 2, 4, 6, 7, 9).Line(Hex("#8a6ad0"), 1.6f, 19, 2, 17, 6, 13, 9)
        .Path(Hex("#f4ecff"), "M4 12 C4 24 13 31 22 27 C28 24 30 16 28.6 7 C26.6 14 24 17.6 20.6 18 C17 18.4 15 15 15 12 Z")
        .PaintOnPainted(o => o.Line(Hex("#b8a0e8"), 1.4f, 5, 20, 15, 15.6f).Line(Hex("#b8a0e8"), 1.4f, 11, 27, 17, 18)
            .Line(Hex("#b8a0e8"), 1.4f, 20, 28, 21, 18).Line(Hex("#b8a0e8"), 1.4f, 27.6f, 22, 24, 15.6f))
        .Path(Gold, "M3 9.6 C7 8 12 8 16 9.6 L16 13.6 C12 12.2 7 12.2 3 13.6 Z").Star(22.4f, 10, 4.4f, Hex("#ffe27a")));

    private static Dots PaintIcon(Action<Dots> paint)
    {
        var d = new Dots(32, 32);
        paint(d);
        // Runs last, so that shading and outline follow the finished silhouette, holes included.
        return d.ShadeAndOutline(shadeWidth: 1, light: .2f, dark: .16f);
    }
}
