/*
 * Draws the icons for shop benefits, partly by reusing painters of other icons. PaintWithPlus and
 * PaintSleepingTv run another painter at a reduced size and then draw over it, so a change to that
 * painter shows here too. The remaining methods draw their whole picture themselves. Methods with
 * extra parameters are wrapped in lambdas in the Icons table, which fix the values.
 */
using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the benefits that shop packs add to the game.
public static partial class UiIcons
{
    /// <summary>
    /// The order is main, light, dark. Painters read this field only when they run, so it does not
    /// matter that C# leaves the initialization order of static fields across the parts of a class
    /// undefined.
    /// </summary>
    private static readonly Tone Copper = Tone.Of("#d9764a", "#ffc09a", "#9a4438");

    /// <summary>Paints another icon with a plus sign in its lower right corner.</summary>
    private static void PaintWithPlus(Dots d, Action<Dots> paint)
    {
        // Scaling from the upper left corner shrinks 32 pixels to about 27.5 and frees space at
        // the right and bottom for the badge.
        d.PaintAt(0, 0, degrees: 0, paint, scaleX: .86f, scaleY: .86f);
        // The ink disc is 1 pixel larger than the green one, which leaves a dark ring between
        // badge and icon. It ends at 24 + 7.6 = 31.6, just inside the canvas.
        d.Oval(24, 24, 7.6f, 7.6f, Ink).Oval(24, 24, 6.6f, 6.6f, Green.Main).Rect(23, 20, 3, 9, White).Rect(20, 23, 9, 3, White);
    }

    private static void PaintOre(Dots d)
    {
        // Later lumps overlap earlier ones. In each, the main colour is smaller and shifted up and
        // left, so the dark tone remains as shade at the lower right.
        foreach (var (x, y, r) in new[] { (10f, 18f, 9f), (25f, 18f, 9f), (17f, 10f, 9f), (17f, 25f, 9f) })
            d.Oval(x, y, r, r * .88f, Ink).Oval(x, y, r - 1, r * .88f - 1, Copper.Dark).Oval(x - 1, y - 1, r - 2, r * .88f - 2, Copper.Main)
                .Oval(x - 3, y - 3, 2.4f, 1.8f, Copper.Light);
    }

    private static void PaintOreVein(Dots d)
    {
        d.Rect(2, 4, 28, 25, Hex("#6f5040")).Rect(2, 4, 28, 2, Hex("#93705a")).Rect(2, 26, 28, 3, Hex("#513a34"));
        // The shift of .6 leaves more shade on the right: for the first nugget, dark ends at x 13
        // and main at 11.4.
        foreach (var (x, y) in new[] { (9f, 14f), (18f, 12f), (14f, 21f), (24f, 20f) }) d.Oval(x, y, 4, 3.4f, Copper.Dark)
            .Oval(x - .6f, y - .6f, 3, 2.4f, Copper.Main).Rect(x - 2, y - 2, 2, 1, Copper.Light);
        d.PaintFourPointStar(26, 8, 3, Hex("#fff6c0")).PaintFourPointStar(6, 24, 2, Hex("#fff6c0"));
    }

    /// <summary>
    /// The arrow is drawn pointing down around its own origin, and a turn of 180 degrees makes it
    /// point up. Pointing down, its tip reaches 8.5 + 10 = 18.5, below the chest's top at 14, so
    /// the chest has to be painted first.
    /// </summary>
    private static void PaintChestWithArrow(Dots d, Tone arrow, bool pointsDown)
    {
        // Chest with golden bands and a lock.
        d.Path(Teal.Main, "M3 18 Q3 14 7 14 L25 14 Q29 14 29 18 L29 30 L3 30 Z").Rect(3, 27, 26, 3, Teal.Dark).Rect(7, 14, 3, 16, Gold.Main)
            .Rect(22, 14, 3, 16, Gold.Main).Rect(3, 19, 26, 2, Gold.Main).Oval(16, 23, 4, 3.6f, Cream).Oval(16, 24, 1.6f, 1.2f, Wood.Dark);
        // Arrow above the chest: down for putting things in, up for taking them out.
        d.PaintAt(16, 8.5f, degrees: pointsDown ? 0 : 180, o => o.Polygon(Ink, -5, -9, 5, -9, 5, -1, 10, -1, 0, 10, -10, -1, -5, -1)
            .Polygon(arrow.Main, -4, -8, 4, -8, 4, 0, 8, 0, 0, 8.4f, -8, 0, -4, 0).Rect(-4, -8, 2, 8, arrow.Light));
    }

    /// <summary>
    /// The wing is drawn beside x 0, the mirror axis, which PaintAt moves to x 16. The chest
    /// follows so that it hides the inner ends of both wings.
    /// </summary>
    private static void PaintWingedChest(Dots d)
    {
        // Wings.
        d.PaintAt(16, 0, degrees: 0, static o => o.PaintMirrorPair(static t => t.Path(White, "M6 18 Q6 6 15 1 Q16 7 13 10 Q16 11 13 15 Q11 19 6 20 Z")
            .Line(Hex("#bcd4e8"), 1, 8, 14, 13, 8)));
        // Chest with golden bands and a lock.
        d.Path(Teal.Main, "M7 16 Q7 12 11 12 L21 12 Q25 12 25 16 L25 30 L7 30 Z").Rect(7, 27, 18, 3, Teal.Dark).Rect(10, 12, 2, 18, Gold.Main)
            .Rect(20, 12, 2, 18, Gold.Main).Rect(7, 18, 18, 2, Gold.Main).Oval(16, 22, 3.4f, 3.2f, Cream).Oval(16, 23, 1.4f, 1, Wood.Dark);
    }

    private static void PaintTicket(Dots d) => d.PaintTurned(degrees: -10, x: 16, y: 16, static o => o.Rect(1, 8, 30, 17, Red.Main).Rect(1, 22, 30, 3, Red.Dark)
        .Rect(1, 8, 30, 2, Red.Light).Rect(25, 11, 1, 3, Cream).Rect(25, 17, 1, 3, Cream).Polygon(Gold.Main, 17, 9, 9, 18, 13, 18, 10, 25, 19, 15, 14, 15));

    private static void PaintSleepingTv(Dots d)
    {
        // Scaled to .94 and moved down by 2, the 32 pixels end at about y 32.
        d.PaintAt(0, 2, degrees: 0, PaintAdTv, scaleX: .94f, scaleY: .94f);
        // This dark screen covers what PaintAdTv drew there. Its position is fixed, so it has to
        // be adjusted if that painter's screen moves.
        d.Rect(5, 13, 15, 12, Night).Rect(7, 18, 4, 1, White).Rect(14, 18, 4, 1, White).Rect(11, 21, 3, 1, White)
            .Line(Ink, 4, 22, 2, 29, 2, 22, 9, 29, 9).Line(Hex("#bfe4ff"), 2, 22, 2, 29, 2, 22, 9, 29, 9);
    }
}
