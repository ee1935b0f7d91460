/*
 * Paints the pictures for the "rare-" and "boss-" entries of the Drops table. CreateSprites walks
 * that table, turns the one colour of an entry into a Tone, and hands it to the entry's method
 * with a canvas of its own. The methods share no state and build a picture from back to front, so
 * the order of the calls decides what covers what. Many colours are fixed here and not taken from
 * the tone, so a new colour in the table changes just part of a picture.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the rare materials that monsters leave behind, and of those from bosses.
public static partial class MaterialIcons
{
    /// <summary>
    /// Up to MirrorLeftHalf, what counts is the part left of x = 16, the middle of the 32 pixels.
    /// </summary>
    private static void PaintShell(Dots d, Tone t)
    {
        // Left half: three round bulges along the edge, the shell with its flat lower end, three ribs and two dark grooves. The right half is its mirror image.
        var rib = Hex("#8fd6b0");
        foreach (var (x, y) in new[] { (5.4f, 12f), (10.4f, 6.4f), (16f, 4.8f) }) d.Oval(x, y, 3.8f, 3.8f, t.Main);
        // The dark foot covers x 10 to 16, and so becomes 12 pixels wide once mirrored. The first
        // rib is only half a rib: it is one pixel wide at the top, and its mirror image adds the
        // other.
        d.Polygon(t.Main, 16, 5, 5, 9, 2, 14, 11, 26, 16, 26).Rect(10, 25, 6, 4, t.Dark).Polygon(rib, 16, 25, 15, 5, 16, 5).Polygon(rib, 14, 24, 9, 6, 12, 6)
            .Polygon(rib, 12, 23, 3, 13, 5, 10);
        // Shading and reflections come after the mirroring, because they belong to one side.
        // Painted earlier, the two cream spots would show up on the right as well.
        d.Line(t.Dark, 1, 14.5f, 24, 13, 6).Line(t.Dark, 1, 12.5f, 24, 7, 10).MirrorLeftHalf().Shade(width: 2, light: .25f, dark: .25f)
            .Rect(11, 25, 8, 1, t.Light).Rect(9, 4, 2, 2, Cream).Rect(4, 10, 1, 2, Cream);
    }

    /// <summary>
    /// The cap comes after the stem, as its curved lower edge hangs over the stem's top at y = 17.
    /// </summary>
    private static void PaintMushroom(Dots d, Tone t)
    {
        // Stem, cap with white spots, a reflection, and glowing spores in the air.
        d.Path(Cream, "M12 17 L20 17 Q20 24 22 28 Q16 31 10 28 Q12 24 12 17Z").Path(Hex("#d3bda6"), "M17 17 L20 17 Q20 24 22 28 L18 29Z")
            .Path(t.Main, "M2 17 Q4 3 16 3 Q28 3 30 17 Q16 22 2 17 Z");
        // In the middle the dark band reaches down to y = 21, but the cap only to about 19.5. The
        // rest falls on the stem as the cap's shadow, and PaintOnPainted keeps it off the empty
        // canvas beside the stem. The spores float on empty canvas, so they are painted outside
        // that call.
        d.PaintOnPainted(o => o.Path(t.Dark, "M2 16 Q16 20 30 16 L30 19 Q16 23 2 19Z")).Oval(16, 8, 3, 2.4f, White)
            .Oval(8, 13, 2.2f, 2, White).Oval(24, 13, 2.2f, 2, White)
            .Rect(8, 7, 3, 1, t.Light).Rect(7, 8, 2, 1, t.Light).Rect(4, 24, 2, 2, t.Light).Rect(27, 25, 2, 2, t.Light);
    }

    /// <summary>
    /// The lid has to come last: it covers row 10, where the glass begins.
    /// </summary>
    private static void PaintHoney(Dots d, Tone t)
    {
        d.Path(t.Main, "M7 10 Q2 14 3 21 Q4 29 10 30 L22 30 Q28 29 29 21 Q30 14 25 10 Z")
            .PaintOnPainted(o => o.Path(t.Dark, "M24 10 Q28 22 16 31 L30 31 L31 10Z").Path(Hex("#fff0b0"), "M7 13 Q4 19 7 26 L9 26 Q7 19 10 13Z"));
        // Label.
        PaintHexagon(d, 17, 20, 6.2f, Hex("#c9701a"));
        // The smaller hexagon has the same middle, so a border of 1.6 pixels of the first one
        // stays visible.
        PaintHexagon(d, 17, 20, 4.6f, Hex("#fff0b0"));
        // Lid.
        d.Rect(6, 7, 20, 4, Hex("#e6d4c8")).Rect(6, 10, 20, 1, Hex("#b59a94")).Rect(7, 2, 18, 5, Hex("#b8794a")).Rect(7, 2, 18, 1, Hex("#e0a874"))
            .Rect(21, 3, 4, 4, Hex("#8a5434")).Rect(9, 4, 5, 1, Hex("#8a5434"));
    }

    private static void PaintDesertEye(Dots d, Tone t)
    {
        // Three lens shapes, each inside the one before, leave a dark rim and a coloured lid
        // around the pale eyeball. The pupil is taller than the yellow part of the iris (5.6
        // against 5.2), so its slit runs into the orange ring.
        d.Path(Hex("#8a4a28"), "M1 16 Q8 4 16 4 Q24 4 31 16 Q24 28 16 28 Q8 28 1 16 Z")
            .Path(t.Main, "M3 15.5 Q9 6 16 6 Q23 6 29 15.5 Q23 25 16 25 Q9 25 3 15.5 Z")
            .Path(Hex("#fff2c8"), "M6 16 Q11 9 16 9 Q21 9 26 16 Q21 23 16 23 Q11 23 6 16 Z");
        // Iris and pupil.
        d.Oval(16, 16, 6, 6.6f, Hex("#f0722a")).Oval(16, 16, 4.4f, 5.2f, Hex("#ffc23a")).Oval(16, 16, 1.6f, 5.6f, Hex("#4a2430")).Rect(12, 12, 2, 3, White)
            .Rect(9, 8, 4, 1, Hex("#ffd890"));
    }

    /// <summary>
    /// The three sides share the corner 16, 14. Move it in all three polygons, or a gap opens; the
    /// light edge in front starts there too.
    /// </summary>
    private static void PaintEternalIce(Dots d, Tone t)
    {
        // A cube: its top, left and right side.
        d.Polygon(t.Light, 16, 2, 29, 8, 16, 14, 3, 8).Polygon(t.Main, 3, 8, 16, 14, 16, 30, 3, 23).Polygon(Hex("#5aa6d8"), 29, 8, 16, 14, 16, 30, 29, 23);
        // Snowflake on the left side.
        d.Line(White, 1, 9, 13, 9, 23).Line(White, 1, 5, 16, 13, 20.6f).Line(White, 1, 5, 21, 13, 16.4f);
        // Light edge in front, and reflections.
        d.Rect(15, 14, 2, 15, Hex("#d8f6ff")).Rect(12, 5, 5, 1, White).Rect(25, 12, 2, 6, Hex("#9fdcff"));
    }

    private static void PaintGlowCore(Dots d, Tone t)
    {
        // The ring goes around the ball, so it is painted in two steps. This is the whole ring,
        // with a violet oval as its hollow; the ball then hides its middle.
        d.PaintTurned(degrees: -24, x: 16, y: 16, o => o.Oval(16, 16, 15, 5.4f, Hex("#ffd86a")).Oval(16, 16, 12, 3, Hex("#8a4fb8")));
        d.Oval(16, 16, 9.4f, 9.4f, t.Dark).Oval(15.6f, 15.6f, 8.6f, 8.6f, t.Main).Oval(15, 15, 5.6f, 5.6f, t.Light).Oval(15, 15, 3, 3, White);
        // The front of the ring, over the ball. It needs the same angle and turning point as the
        // whole ring above, or the two would not meet at the sides.
        d.PaintTurned(-24, 16, 16, o => o.Path(Hex("#ffd86a"), "M1.4 17 Q16 25 30.6 17 Q29 21.4 16 21.6 Q3 21.4 1.4 17Z"));
    }

    private static void PaintHellHeart(Dots d, Tone t)
    {
        // The flames stand on y = 16, and the heart is painted over their feet, so that they seem
        // to burn behind it.
        d.Flame(10, 16, 9, 13, Hex("#ff8a2a"), -1).Flame(22, 16, 9, 12, Hex("#ff8a2a")).Flame(16, 16, 9, 15, Hex("#ffc23a")).Heart(16, 11, 11.6f, t.Main);
        // The shade runs past the heart, down to y = 33, and relies on PaintOnPainted to stay
        // inside. The glowing veins follow it, so they stay bright on the dark side.
        d.PaintOnPainted(o => o.Path(Hex("#a8182e"), "M26 14 Q27 20 16 33 L30 33 L30 12Z")
                .Line(Hex("#ffd06a"), 1.4f, 12, 18, 15, 21, 13, 24, 16, 27).Line(Hex("#ffd06a"), 1.2f, 19, 16, 18, 19)).Rect(8, 14, 3, 2, Hex("#ffc0b0"));
    }

    /// <summary>
    /// The tone is ignored, and is there only because the Drops table needs this signature. The
    /// colour given in the table has no effect on this icon: the crown uses Gold, the rest fixed
    /// colours.
    /// </summary>
    private static void PaintSlimeCrown(Dots d, Tone _)
    {
        d.Polygon(Gold.Main, 4, 24, 2, 8, 9, 14, 16, 4, 23, 14, 30, 8, 28, 24).Polygon(Gold.Dark, 23, 14, 30, 8, 28, 24, 22, 24)
            .Polygon(Gold.Light, 4, 11, 9, 15, 15, 7, 11, 20, 5, 20);
        // Jewels.
        d.Oval(16, 4.5f, 2.5f, 2.5f, Hex("#ff6a7a")).Oval(2.8f, 8, 1.9f, 1.9f, Hex("#ff6a7a")).Oval(29.2f, 8, 1.9f, 1.9f, Hex("#ff6a7a"));
        // Slime that drips from the crown.
        d.Path(Mint, "M3 21 Q9 18 16 20 Q23 18 29 21 L29 26 Q26 30 24 26 Q21 25 20 28 Q17 31 15 27 Q12 25 10 27 Q7 31 5 26 " +
            "Q3 25 3 21Z")
            .Path(Hex("#4fb890"), "M5 24 Q16 27 28 23 L28 26 Q26 29 24 25 Q20 25 19 28 Q17 30 15 26 Q12 24 9 26 Q7 29 5 25Z").Rect(7, 21, 5, 1, White);
    }

    private static void PaintGoldCarrot(Dots d, Tone t)
    {
        // The leaves come first, so that the top of the carrot covers the ends of their stalks.
        d.Path(Leaf.Dark, "M21 12 Q19 3 23 1 Q25 4 24 8 Q28 3 31 5 Q31 9 26 10 Q31 10 30 14 Q26 16 20 13Z")
            .Path(Leaf.Main, "M22 11 Q21 5 23 3 L24 9 Q27 6 29 6 Q29 8 24 11 Q28 11 28 13 Q25 14 22 12Z");
        // Carrot.
        d.Path(t.Main, "M12 10 Q18 6 23 10 Q27 15 21 20 Q13 28 2 30 Q4 19 12 10 Z")
            .PaintOnPainted(o => o.Path(Hex("#d9702a"), "M25 12 Q24 20 2 31 L12 32 L28 20Z").Path(Hex("#fff0a0"), "M11 12 Q15 9 18 10 Q10 16 6 24Z")
            .Line(Hex("#d9702a"), 1.2f, 19, 11, 22, 15).Line(Hex("#d9702a"), 1.2f, 13, 17, 16, 20).Line(Hex("#d9702a"), 1.2f, 8, 21, 10, 24));
        // The star is in the empty corner beside the carrot. Inside PaintOnPainted it would have
        // nothing to lie on.
        d.PaintFourPointStar(7, 7, 3, Hex("#ffe27a"));
    }

    /// <summary>
    /// Painted from sprout to cap: the cap hides both the foot of the sprout and the flat upper
    /// edge of the seed.
    /// </summary>
    private static void PaintOldSeed(Dots d, Tone t)
    {
        // Sprout.
        d.Line(Leaf.Dark, 2, 16, 10, 17, 5).Path(Hex("#9fdc5a"), "M17 7 Q18 1 27 2 Q26 9 17 7Z").Path(Leaf.Main, "M16 7 Q15 3 8 3 Q8 9 16 8Z");
        // Seed.
        d.Path(t.Main, "M6 16 Q7 27 16 31 Q25 27 26 16 Z")
            .PaintOnPainted(o => o.Path(t.Dark, "M20 15 Q22 24 14 31 L28 31 L28 15Z").Path(Hex("#d3dc8a"), "M8 17 Q9 23 12 26 L13 25 Q10 21 11 17Z"));
        // Cap of the seed, with two rows of dark scales.
        d.Path(Hex("#9a6a44"), "M4 17 Q4 9 16 9 Q28 9 28 17 Q16 20 4 17 Z")
            .PaintOnPainted(o =>
            {
                // The upper row starts at x = 7, 12, 17 and 22, the lower at 5, 11, 17 and 23. Its
                // wider step follows the cap, which is broader there.
                for (int i = 0; i < 4; i++) o.Rect(7 + i * 5, 12, 2, 2, Bark).Rect(5 + i * 6, 15, 2, 2, Bark);
            }).Rect(8, 10, 5, 1, Hex("#d6a272"));
    }

    private static void PaintRoyalJelly(Dots d, Tone t)
    {
        var glass = Hex("#b58ae0");
        // The jelly lies about two pixels inside the glass, which leaves the wall of the jar
        // visible. Its darker right part repeats the jelly's corners on that side, so change both
        // together.
        d.Polygon(glass, 8, 14, 24, 14, 29, 20, 27, 30, 5, 30, 3, 20).Polygon(t.Main, 8, 16, 24, 16, 27, 21, 25, 28, 7, 28, 5, 21)
            .Polygon(Hex("#f2cf86"), 20, 16, 24, 16, 27, 21, 25, 28, 17, 28).Rect(8, 18, 2, 6, White);
        // Lid of the jar, with a crown on top.
        d.Rect(8, 12, 16, 3, Hex("#8a5cc0")).Polygon(Gold.Main, 9, 12, 8, 3, 12, 7, 16, 1, 20, 7, 24, 3, 23, 12)
            .Polygon(Gold.Dark, 20, 7, 24, 3, 23, 12, 19, 12).Rect(11, 9, 3, 1, Gold.Light).Rect(15, 8, 2, 2, Hex("#ff6a7a"));
        d.Heart(16, 20, 3.4f, Hex("#e8862a"));
    }

    private static void PaintAmberThorn(Dots d, Tone t)
    {
        // The stem is painted after the thorns and hides their blunt inner ends.
        var stem = Hex("#5d7a3c");
        // Thorns on both sides of the stem: 1 is right, -1 is left.
        Thorn(d, 17, 11, 1);
        Thorn(d, 15, 18, -1);
        Thorn(d, 15, 27, 1);
        // Three lines of width 6, 4 and 1, each a little further left, leave the dark rim wider on
        // the right.
        d.Line(Hex("#3f5730"), 6, 13, 29, 15, 16, 18, 4).Line(stem, 4, 12.4f, 29, 14.4f, 16, 17.4f, 4).Line(Hex("#a5c46a"), 1, 11.5f, 28, 13.5f, 16, 16, 6);
        // "x" and "y" are where the thorn leaves the stem, and "side" flips the horizontal
        // distances only. The tip of the first thorn is at 17 + 15 = 32 and 11 - 9 = 2; that of
        // the left one is at 15 - 15 = 0 and 18 - 9 = 9.
        void Thorn(Dots o, float x, float y, int side) => o.Polygon(t.Dark, x, y - 7, x + side * 7, y - 5, x + side * 15, y - 9, x + side * 11, y + 1, x, y + 4)
            .Polygon(t.Main, x, y - 6, x + side * 7, y - 4, x + side * 13.5f, y - 7, x + side * 9, y, x, y + 2)
            .Polygon(Hex("#ffe9a0"), x + side * 2, y - 5, x + side * 7, y - 3, x + side * 12, y - 6, x + side * 7, y - 1);
    }

    /// <summary>
    /// The order of the prongs matters: a later one, with its outline, covers its neighbours, so
    /// the two small ones stand in front. The ring then hides all the feet at y = 27.
    /// </summary>
    private static void PaintIceCrown(Dots d, Tone t)
    {
        var darkBlue = Hex("#3f74b8");
        // Five prongs, the highest in the middle
        foreach (var (footX, tipX, tipY, width) in new[] { (6f, 3f, 8f, 6f), (26f, 29f, 8f, 6f), (16f, 16f, 1f, 9f), (11f, 9.5f, 13f, 6f),
            (21f, 22.5f, 13f, 6f) })
            // A slightly larger prong behind each prong forms its outline. All three of its tones are dark.
            d.CrystalSpike(footX, footY: 27, tipX, tipY: tipY - 1, width: width + 2, new(darkBlue, darkBlue, darkBlue))
                .CrystalSpike(footX, 27, tipX, tipY, width, t, taperStart: .7f);
        // Ring of the crown.
        d.Path(darkBlue, "M3 21 Q16 26 29 21 L28 28 Q16 32 4 28Z")
            .Path(Hex("#a8dcff"), "M4 22 Q16 27 28 22 L28 24 Q16 29 4 24Z").Polygon(White, 16, 23, 20, 27, 16, 31, 12, 27)
            .Polygon(Hex("#b8e6ff"), 16, 27, 20, 27, 16, 31).Rect(7, 26, 2, 2, White).Rect(23, 26, 2, 2, White);
    }

    private static void PaintCrystalHorn(Dots d, Tone t)
    {
        d.Path(t.Main, "M3 24 Q15 20 29 2 Q27 22 14 31 Q6 31 3 24 Z").PaintOnPainted(o =>
        {
            // Shade and light first, then the grooves, so that these cross both. A groove of
            // length 8 from 9, 21 ends at 15.8, 29.
            o.Path(t.Dark, "M29 6 Q25 22 12 31 L24 31 L31 8Z").Path(t.Light, "M6 24 Q17 19 26 7 L27 9 Q19 21 8 26Z");
            // Four grooves across the horn, which get shorter towards its tip
            foreach (var (x, y, length) in new[] { (9f, 21f, 8f), (14.5f, 17f, 7f), (19.5f, 12f, 5.4f), (23.5f, 7.6f, 4f) })
                o.Line(Hex("#7f5cc8"), 1.5f, x, y, x + length * .85f, y + length);
        });
        d.PaintFourPointStar(8, 10, 3, Hex("#ffe27a")).Rect(26, 26, 2, 2, t.Light);
    }

    /// <summary>
    /// The table's colour reaches only the left flame, as its outer colour. The right one is always
    /// violet.
    /// </summary>
    private static void PaintTwinEmber(Dots d, Tone t)
    {
        // Two flames, which bend away from each other
        Ember(d, 10.5f, 29, bend: -1, t.Main, Hex("#ffb08a"));
        // Painted second, so it lies in front where the two overlap near the middle.
        Ember(d, 21.5f, 29, bend: 1, Hex("#8f6af0"), Hex("#d8c0ff"));
        static void Ember(Dots d, float x, float y, int bend, SKColor outer, SKColor inner)
        {
            // The Ink flame is two pixels wider than the coloured one, which leaves a dark line of
            // about one pixel on each side. It keeps the two embers apart where they overlap.
            d.Flame(x, y, 15, 25, Ink, bend).Flame(x, y - .8f, 13, 23, outer, bend).Flame(x, y - 1.6f, 8, 13, inner, bend).Oval(x, y - 5, 2.2f, 2.4f, White);
        }
    }
}
