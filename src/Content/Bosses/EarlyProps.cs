/*
 * Paints five props as small pixel pictures and pairs each with a name and a pivot. All runs the
 * painters anew on each call, and they share only the colours. A painter stacks shapes from back
 * to front on its own blank canvas and outlines them once the silhouette is complete; only the
 * fuse of the dynamite comes after that.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>What the bosses of mine, moss and hive throw and leave lying.</summary>
public static class EarlyProps
{
    private static readonly SKColor Straw = Hex("#f0c070"), Petal = Hex("#6fc04a"), Vein = Hex("#2f5a1e"),
        Chitin = Hex("#6a423c"), Amber = Hex("#ffb42c"), Wax = Hex("#e8b04a"), Comb = Hex("#935420");

    /// <summary>
    /// The dynamite's pivot is the middle of its 18 pixels of width, in the last of its 29 rows, so
    /// it stands on that point.
    /// </summary>
    public static IEnumerable<Sketch> All() =>
    [
        new("boss-dynamite", new Picture(Dynamite(), 9, 28)),
        new("boss-dizzy", Picture.Middle(Dizzy())),
        new("boss-leaf", Picture.Middle(Leaf())),
        new("boss-needle", Picture.Middle(Needle())),
        new("boss-honey-cell", Picture.Middle(HoneyCell())),
    ];

    /// <summary>Three sticks in a paper band with the foreman's paw on it.</summary>
    private static Dots Dynamite()
    {
        var d = new Dots(18, 29);
        d.Path(Red, "M2 7 L4 6 L14 6 L16 7 L16 27 L14 28 L4 28 L2 27 Z").Shade(1, .25f, .25f);
        d.Rect(2, 7, 3, 20, Red.Lit(.35f)).Rect(6, 7, 1, 20, Red.Dim(.3f)).Rect(12, 7, 1, 20, Red.Dim(.3f))
            .Rect(14, 7, 2, 20, Red.Dim(.25f));
        d.Rect(1, 14, 16, 9, Cream).Rect(15, 14, 2, 9, Cream.Dim(.14f));
        d.Bits(6, 15, "..b.b./b.b.b.b/b.....b/..bbb/.bbbbb/.b.b.b", ('b', Hide.Dim(.3f)));
        d.Outline();
        // The fuse ends in row 4, above the sticks, and stays without an outline because it is
        // painted last.
        return d.Bits(8, 0, "..sss/.sss./.ss../sss../.s...", ('s', Straw));
    }

    /// <summary>Circles over the head of whoever ran into a wall.</summary>
    private static Dots Dizzy() => new Dots(19, 19).Star(9.5f, 10, 9, Lamp, 5, .5f)
        .Inside(d => d.Path(Lamp.Dim(.16f), "M19 6 L13 10 L5 19 L19 19 Z").Rect(7, 5, 2, 3, White)).Outline();

    private static Dots Leaf() => new Dots(22, 11)
        .Path(Petal, "M1 6 Q5 1 11 1.4 Q18 2 21 4.6 Q17 9.6 10 9.4 Q4 9.4 1 6 Z")
        .Inside(d => d.Path(Petal.Lit(.42f), "M0 5 L0 0 L22 0 L22 5 L11 4 Z").Line(Petal.Dim(.3f), 1, 2.5f, 6, 11, 5.5f, 20, 4.5f))
        .Outline(Vein);

    /// <summary>Flies to the right.</summary>
    private static Dots Needle() => new Dots(28, 11).Path(Chitin, "M1 2 L8 1 L27 5 L27 6 L8 10 L1 9 Z")
        .Inside(d => d.Rect(0, 0, 3, 11, Hex("#ffcf3a")).Rect(5, 0, 2, 11, Hex("#ffcf3a")).Rect(1, 2, 2, 2, Cream)
            .Path(Cream, "M11 3 L19 4 L27 5 L27 6 L11 5 Z")).Outline();

    /// <summary>A cell of the comb full of honey, as it lies on the ground.</summary>
    private static Dots HoneyCell()
    {
        var d = new Dots(64, 54);
        d.C.Translate(32, 27);
        Cell(1, Wax);
        Cell(.9f, Comb);
        Cell(.87f, Amber.Dim(.12f));
        // Shifts all that follows down, so the rim looks deeper at the top: the honey ends .8
        // pixels inside the cell below it at the bottom, but 3.8 at the top.
        d.C.Translate(0, 1.5f);
        Cell(.78f, Amber);
        Cell(.5f, Amber.Lit(.25f));
        d.Line(Cream, 2, -18, -8, -13, -13, -4, -17).Rect(1, -18, 4, 2, Cream);
        Bubble(9, 9, 5);
        Bubble(-12, 10, 3.4f);
        return d.Outline(Comb);

        // Scales around the current origin. Call it from large to small, or a larger cell hides
        // the smaller ones.
        void Cell(float k, SKColor c) => d.Placed(0, 0, 0, o => o.Path(c, "M0 -25.5 L30 -12.8 L30 12.8 L0 25.5 L-30 12.8 L-30 -12.8 Z"), k, k);

        void Bubble(float x, float y, float r) =>
            d.Oval(x, y, r + 1, r, Amber.Dim(.2f)).Oval(x, y, r, r - 1, Amber.Lit(.4f)).Rect(x - r * .4f, y - r * .5f, 2, 1, White);
    }
}
