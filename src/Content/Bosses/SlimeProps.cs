using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the slime and the seeds that the slime king spits.</summary>
public static class SlimeProps
{
    private static readonly SKColor SeedLeaf = Hex("#8acb50"), SeedBody = Hex("#a8dc6a"), SeedGleam = Hex("#e2f8a0");

    /// <summary>The slime is violet, because green ground means shelter in a fight.</summary>
    private static readonly SKColor Goo = Hex("#a986c6"), GooRim = Hex("#8a68aa"), GooOutline = Hex("#54396e"), GooShine = Hex("#eedcfa");

    /// <summary>The ellipses that form each of the three puddles.</summary>
    private static readonly (float X, float Y, float Rx, float Ry)[][] Pools =
    [
        [(0, 0, 40, 27), (-24, -9, 22, 20), (-28, 8, 20, 18), (26, -10, 22, 21), (28, 8, 20, 19), (4, 14, 26, 19)],
        [(0, 0, 40, 27), (-20, -14, 24, 18), (-31, 4, 17, 17), (24, -8, 22, 22), (29, 10, 19, 16), (-8, 13, 26, 19)],
        [(0, 0, 38, 28), (-12, -13, 22, 20), (-30, -1, 18, 15), (18, -11, 22, 19), (32, 3, 16, 15), (-4, 16, 24, 18)],
    ];

    private static readonly (float X, float Y, float R)[][] Bubbles =
    [
        [(-4, -15, 3.5f), (16, -9, 6.5f), (-20, 6, 5.5f), (29, 7, 4)],
        [(-8, -15, 3.5f), (14, -9, 6.5f), (2, 12, 4.5f), (27, 7, 4)],
        [(-4, -13, 4), (-31, -4, 3), (5, 13, 4.5f), (30, 6, 4)],
    ];

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        .. Enumerable.Range(0, Pools.Length).Select(i => new AtlasSprite("boss-goo-" + i, Picture.PivotInMiddle(PaintSlimePool(i)))),
        new("boss-goo-blob", Picture.PivotInMiddle(PaintFlyingSlimeBlob())),
        new("boss-seed", Picture.PivotInMiddle(PaintThrownSeed())),
    ];

    /// <summary>Paints a puddle as the player sees it, already flattened by perspective.</summary>
    private static Dots PaintSlimePool(int shape)
    {
        var d = new Dots(102, 76);
        d.Canvas.Translate(51, 38);
        // The pool consists of overlapping ellipses. Painted in three sizes, they form a dark edge, a rim and the slime.
        PaintEllipses(inset: 0, GooOutline);
        PaintEllipses(inset: 1.2f, GooRim);
        PaintEllipses(inset: 6, Goo);
        // Bubbles
        foreach (var (x, y, r) in Bubbles[shape])
            d.Oval(x, y, r, r, GooOutline.WithAlpha(150)).Oval(x - .3f, y - .3f, r - 1, r - 1, GooRim.Lighten(.12f))
                .Oval(x - r * .3f, y - r * .4f, r * .4f, r * .35f, GooShine);
        // Reflections
        return d.Line(GooShine, 2, -38, -10, -33, -16, -27, -20, -20, -22).Rect(-17, -24, 3, 2, GooShine).Line(GooShine, 1.4f, 20, 20, 26, 18, 30, 16);

        void PaintEllipses(float inset, SKColor c)
        {
            foreach (var (x, y, rx, ry) in Pools[shape]) d.Oval(x, y, rx - inset, ry - inset, c);
        }
    }

    /// <summary>Paints a flying blob of slime with a drop behind it.</summary>
    private static Dots PaintFlyingSlimeBlob()
    {
        var d = new Dots(28, 22);
        return d.PaintLayer(o => o.Oval(13, 10, 11, 8, GooRim).Oval(5, 8, 4, 4, GooRim).Oval(23, 17, 2.5f, 2.5f, GooRim), shadeWidth: 3)
            .Oval(10, 6, 5, 2, GooShine).Outline(GooOutline.Darken(.25f));
    }

    private static Dots PaintThrownSeed()
    {
        var d = new Dots(24, 32);
        d.Canvas.Translate(12, 21);
        // Two leaves on a round seed
        d.PaintLayer(o => o.Path(SeedLeaf, "M0 -8 Q-9 -10 -10 -17 Q-1 -17 1 -9 Q3 -18 9 -19 Q11 -11 2 -7 Z"), shadeWidth: 1);
        d.PaintLayer(o => o.Oval(0, 0, 9, 9, SeedBody.Darken(.08f)), shadeWidth: 3);
        // Reflection, eyes, mouth and cheeks
        return d.Oval(-4, -4, 3, 2, SeedGleam).Rect(-4, -1, 2, 3, Ink).Rect(3, -1, 2, 3, Ink).Rect(-1, 3, 3, 1, Ink)
            .Rect(-7, 2, 2, 1, Creature.CheekColour).Rect(6, 2, 2, 1, Creature.CheekColour).Outline();
    }
}
