/*
 * Paints one material icon per method, straight onto the canvas that the caller passes in; nothing
 * is returned and no state is kept between calls. Coordinates fit a square of 32 pixels. Each
 * method works from back to front, so the order of its calls decides what covers what: first the
 * body, then shading, then highlights and small details. The Tone gives the main colours, while
 * colours written in a method stay the same whatever tone is passed.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of the materials that ordinary monsters often leave behind.
public static partial class MaterialIcons
{
    private static void PaintJelly(Dots d, Tone t)
    {
        // Body, its shaded lower side, and a light spot inside.
        d.Path(t.Main, "M3 24 Q3 7 16 7 Q29 7 29 24 Q29 29 24 27 Q20 30 16 28 Q11 30 8 27 Q3 29 3 24 Z")
            .PaintOnPainted(o => o.Path(t.Dark, "M3 25 Q9 27 16 25 Q25 27 29 18 L30 30 L3 30 Z").Oval(18, 20, 6, 4, Mix(t.Main, t.Light, .4f)));
        // The two white bars meet in a corner at the upper left and form one bent gleam. They
        // follow the shading, which would otherwise dim them.
        d.Rect(8, 12, 4, 2, White).Rect(7, 14, 2, 4, White).Rect(15, 18, 2, 2, t.Light).Rect(20, 21, 2, 2, t.Light).Rect(21, 11, 2, 1, t.Light);
    }

    /// <summary>
    /// The tone colours only the bones and the claw; the skin of the wing has fixed colours.
    /// </summary>
    private static void PaintBatWing(Dots d, Tone t)
    {
        d.Path(Hex("#a78fb8"), "M3 29 Q5 16 8 6 Q20 4 30 13 Q25 16 26 24 Q20 19 16 27 Q10 22 3 29 Z")
            .PaintOnPainted(o => o.Path(Hex("#c9b4d6"), "M9 8 Q19 6 27 12 Q18 10 9 15Z"));
        // Finger bones fan out from the joint at (8, 7). Each ends about a pixel inside a point of
        // the wing's lower edge, such as (16, 26) for the point at (16, 27), so move both
        // together.
        foreach (var (x, y) in new[] { (25.4f, 23f), (16f, 26f), (4f, 28f) }) d.Line(t.Dark, 1.6f, 8, 7, x, y);
        // Bones and claw.
        d.Line(t.Dark, 2.8f, 8, 7, 19, 6.4f, 29, 13).Polygon(t.Dark, 4, 1, 11, 5, 7, 9);
    }

    private static void PaintWeb(Dots d, Tone t)
    {
        // Dark background, then four threads through the middle.
        var back = Hex("#77698c");
        d.Star(16, 16, 14.5f, back, points: 8, innerShare: .76f, degrees: 22.5f);
        // Each thread runs through the middle, so four turns of 45 degrees give eight spokes.
        for (int i = 0; i < 4; i++) d.PaintTurned(degrees: i * 45, x: 16, y: 16, o => o.Rect(15.5f, 2, 1, 28, t.Main));
        // Two rings of threads, which sag towards the middle between the spokes.
        foreach (float r in new[] { 5.4f, 11.6f })
        {
            for (int i = 0; i < 8; i++)
            {
                // Angles start straight down, because x uses the sine and y the cosine. Steps of
                // 45 degrees put both ends of a segment on spokes.
                float a = MathF.PI / 4 * i, b = a + MathF.PI / 4;
                // The point halfway lies at .84 of the radius. A straight segment would pass at
                // about .92 there, so the thread bends inwards. For r = 11.6 and i = 0 it runs
                // from (16, 27.6) through (19.7, 25) to (24.2, 24.2).
                d.Line(t.Main, 1, 16 + r * MathF.Sin(a), 16 + r * MathF.Cos(a),
                    16 + r * .84f * MathF.Sin((a + b) / 2), 16 + r * .84f * MathF.Cos((a + b) / 2),
                    16 + r * MathF.Sin(b), 16 + r * MathF.Cos(b));
            }
        }
    }

    private static void PaintSpore(Dots d, Tone t)
    {
        // The spores stay just apart: the two largest are 15 pixels from middle to middle, and
        // their radii add up to 14.5.
        foreach (var (x, y, r) in new[] { (13f, 18f, 10f), (25f, 9f, 4.5f), (26f, 23f, 3f), (9f, 5f, 2.5f) })
            PaintBall(d, x, y, r, t);
        // Light spots on the two largest spores.
        foreach (var (x, y, r) in new[] { (17f, 14f, 2f), (9f, 20f, 2f), (16f, 22f, 2f), (25f, 10f, 1f) })
            d.Oval(x, y, r, r, Cream);
    }

    /// <summary>
    /// Each drop hangs on a line as thick as the drop's radius, so the neck is half as wide as the
    /// drop. The necks start at (16, 16), where the blob then covers them.
    /// </summary>
    private static void PaintToadSlime(Dots d, Tone t)
    {
        // Drops that splash out of the large blob in the middle.
        foreach (var (x, y, r) in new[] { (5.5f, 8f, 3.4f), (25f, 6f, 4f), (28f, 20f, 2.6f), (6f, 25f, 3f), (19f, 28f, 2.8f) })
            d.Line(t.Main, r, 16, 16, x, y).Oval(x, y, r, r, t.Main);
        // Shade runs once blob and drops are joined, and before the light spots, which therefore
        // keep their plain colours.
        d.Oval(16, 16.5f, 10, 9.4f, t.Main).Shade(width: 2, light: .35f, dark: .3f).Oval(15, 15, 4.4f, 3.6f, t.Light)
            .Oval(21, 20, 2, 1.8f, t.Light).Oval(10, 21, 1.5f, 1.5f, t.Light).Rect(12, 12, 3, 2, White).Rect(23, 4, 2, 2, White).Rect(4, 6, 2, 1, White);
    }

    private static void PaintPetal(Dots d, Tone t)
    {
        var darkPink = Hex("#d96a94");
        // The dark folds reach down to y = 28, past the petal's tip at 27, and rely on
        // PaintOnPainted to keep them on the petal.
        d.Path(t.Main, "M4 27 Q0 13 9 5 Q13 1 17 3 L18 8 L23 6 Q28 8 28 14 Q26 24 4 27 Z")
            .PaintOnPainted(o => o.Path(t.Light, "M4 22 Q3 12 10 6 L14 5 Q7 12 6 23Z")
                .Path(darkPink, "M4 27 L9 18 L10 21 L17 15 L14 20 L21 19 Q14 26 4 28Z"));
        // Small second petal.
        d.Path(Hex("#ec86aa"), "M17 30 Q17 22 24 20 L26 23 L30 22 Q31 30 17 30 Z").Rect(22, 22, 2, 2, t.Light);
    }

    /// <summary>
    /// Everything but the last highlights is laid out upright and turned 45 degrees
    /// counterclockwise. The sting's tip at (16, 34) would be below the icon, but the turn brings
    /// it to about (28.7, 28.7).
    /// </summary>
    private static void PaintBeeSting(Dots d, Tone t) => d.PaintTurned(degrees: -45, x: 16, y: 16, o =>
    {
        // The sting goes first, so that the body, which reaches down to y = 23, covers its root at
        // y = 21.
        o.Polygon(Hex("#6b5565"), 12, 21, 20, 21, 16, 34).Polygon(Hex("#cdbac8"), 13.4f, 22, 15.6f, 22, 15.6f, 30);
        o.Oval(16, 12, 8.6f, 11, t.Main);
    }).PaintOnPainted(
        o => o.PaintTurned(-45, 16, 16, p => p.Rect(4, 4, 24, 4, Hex("#5a3d38")).Rect(4, 12, 24, 4, Hex("#5a3d38"))
            .Rect(4, 19, 24, 2.4f, Hex("#5a3d38")))).Rect(8, 8, 3, 2, t.Light).Rect(7, 10, 2, 2, t.Light);

    private static void PaintWax(Dots d, Tone t)
    {
        // Three cells. Only the first one is closed.
        foreach (var (x, y, isClosed) in new[] { (10f, 9f, true), (22f, 9f, false), (16f, 20f, false) })
        {
            // Cells in the upper row are 12 pixels apart but about 13.2 wide, so their walls
            // merge. A later cell covers only the wall of an earlier one, not its filling.
            PaintHexagon(d, x, y, 7.6f, t.Main);
            PaintHexagon(d, x, y - .5f, 5.2f, isClosed ? Hex("#ffe9a6") : Hex("#c9842c"));
            // This smaller hexagon sits lower than the one before it, which leaves a band of the
            // previous colour about 2.4 pixels high at the top: the shaded depth of an open cell,
            // or the rim of a lid.
            PaintHexagon(d, x, y + .9f, 4.2f, isClosed ? Hex("#fff3c8") : Hex("#e8a23a"));
        }
        // Dripping wax.
        d.Path(t.Main, "M8 15 L12 15 L12 22 Q10 25 8 22Z").Rect(9, 17, 1, 4, t.Light).Rect(5, 4, 3, 1, White);
    }

    /// <summary>
    /// Paints a hexagon that stands on a corner, with each corner about r from (x, y); .87 is
    /// roughly the cosine of 30 degrees. For (10, 9) and r = 7.6 the top is at (10, 1.4) and the
    /// right side at x = 16.6, from y = 5.2 to 12.8.
    /// </summary>
    private static void PaintHexagon(Dots d, float x, float y, float r, SKColor c) =>
        d.Polygon(c, x, y - r, x + r * .87f, y - r / 2, x + r * .87f, y + r / 2, x, y + r, x - r * .87f, y + r / 2, x - r * .87f, y - r / 2);

    private static void PaintScorpionSting(Dots d, Tone t)
    {
        // Sting.
        d.Path(Hex("#5a3038"), "M22 11 Q31 12 28 25 Q26 19 20 18 Z").Path(Hex("#b9828a"), "M24 13 Q29 14 28 21 Q27 16 23 15Z");
        // Segments of the scorpion's tail.
        foreach (var (x, y, r) in new[] { (8f, 25f, 5.2f), (7.4f, 17.4f, 4.8f), (10.4f, 10f, 4.6f), (18f, 7.4f, 5.4f) })
            PaintBall(d, x, y, r, t);
        // The last segment covers the root of the sting. Its lighter oval is smaller and moved up
        // and left, so the dark rim is about 1.2 pixels wide on the right and .4 on the left.
        d.Oval(21, 11, 5, 5, t.Dark).Oval(20.6f, 10.5f, 4.2f, 4.2f, t.Main).Rect(17, 5, 3, 2, t.Light);
    }

    /// <summary>
    /// The bone is drawn upright and turned clockwise, so it runs from the upper right to the lower
    /// left. Shade follows the turn and works on the bone as it finally lies.
    /// </summary>
    private static void PaintBone(Dots d, Tone t) => d.PaintTurned(degrees: 45, x: 16, y: 16, o =>
    {
        o.Rect(12.5f, 6, 7, 20, t.Main);
        // The two knobs at each end are 7.6 apart and 8.2 wide, so they just overlap and leave a
        // notch between them.
        foreach (float y in new[] { 3.8f, 28.2f })
            o.Oval(12.2f, y, 4.1f, 4.1f, t.Main).Oval(19.8f, y, 4.1f, 4.1f, t.Main);
        o.Rect(17, 7, 2.5f, 18, Hex("#cdb79c")).Rect(13, 7, 2, 18, White);
    }).Shade(width: 1, light: .5f, dark: .25f);

    /// <summary>
    /// The ribbon must come last: it hides the seam where the upper fur ends at y = 23 and the
    /// lower fur begins at y = 22.
    /// </summary>
    private static void PaintFrostFur(Dots d, Tone t)
    {
        var blue = Hex("#a9cdec");
        // A bundle of shaggy fur, which spreads above and below its ribbon
        d.Polygon(t.Main, 9, 23, 2, 14, 7, 14, 4, 6, 11, 9, 12, 1, 17, 7, 21, 2, 22, 9, 28, 6, 26, 14, 30, 15, 23, 23)
            .Polygon(t.Main, 10, 22, 22, 22, 25, 29, 20, 27, 16, 30, 12, 27, 7, 29);
        // Shaded tufts.
        d.Polygon(blue, 22, 22, 23, 14, 20, 9, 19, 17, 18, 22).Polygon(blue, 12, 21, 8, 15, 11, 15)
            .Polygon(blue, 26, 14, 22, 21, 29, 15).Rect(13, 12, 1, 7, blue).Rect(16, 14, 1, 6, blue).Polygon(blue, 18, 25, 22, 25, 24, 28, 20, 27);
        // Ribbon.
        d.Rect(8, 21, 16, 4, Hex("#4f88c8")).Rect(8, 21, 16, 1, Hex("#8fc0f0")).Rect(15, 20, 4, 6, Hex("#3a6aa8"));
    }

    private static void PaintCrabClaw(Dots d, Tone t)
    {
        // The arm comes first, so the claw overlaps its upper end.
        d.Path(t.Dark, "M4 29 L9 19 L16 23 L10 30 Z").Path(t.Main, "M8 21 Q1 11 8 5 Q13 1 19 2 L16 10 L20 14 L27 6 Q32 13 28 20 Q23 27 14 25 Z");
        d.PaintOnPainted(o => o.Path(t.Dark, "M11 25 Q22 24 26 16 L31 12 L30 26 L14 28Z")
                .Path(t.Light, "M6 13 Q7 7 13 4 L14 5 Q9 8 8 14Z")).Polygon(Cream, 16, 3, 20, 1, 17, 8).Polygon(Cream, 24, 9, 28, 5, 28, 11)
            .Rect(15, 11, 2, 2, Cream).Rect(21, 15, 2, 2, Cream);
    }

    /// <summary>
    /// The dark wings are one silhouette, and the two lighter panels painted inside leave its edge
    /// visible. The star of dust with r = 2 is a cross five pixels long with a middle of 3 x 3.
    /// </summary>
    private static void PaintWingDust(Dots d, Tone t)
    {
        SKColor darkViolet = Hex("#7c58b4"), gold = Hex("#ffd86a");
        // Large and small wing with a dark edge.
        d.Path(darkViolet, "M4 19 Q3 5 17 2 Q30 0 30 9 Q29 17 18 19 Q25 21 24 27 Q20 32 13 28 Q6 25 4 19 Z")
            .Path(t.Main, "M6 17 Q6 6 17 4 Q28 2 28 9 Q26 15 15 17 Z").Path(t.Main, "M8 20 Q20 19 22 25 Q19 30 14 27 Q9 24 8 20Z");
        // Veins and spots.
        d.Line(t.Light, 1.5f, 7, 16, 12, 7).Line(t.Light, 1.5f, 8, 17, 18, 8).Line(t.Light, 1.4f, 10, 21, 16, 26)
            .Oval(22.5f, 8.5f, 3.6f, 3.4f, darkViolet).Oval(22.5f, 8.5f, 2, 2, gold).Rect(17, 23, 2, 2, gold);
        // Dust.
        d.PaintFourPointStar(28, 22, 2, gold).Rect(27, 28, 2, 2, t.Light).Rect(3, 25, 2, 2, t.Light).Rect(8, 30, 2, 1, gold);
    }

    private static void PaintGolemShard(Dots d, Tone t)
    {
        // The light and dark facets reuse corners of the main polygon, such as (8, 8) and (29,
        // 21), so they end exactly at its edge. Move a shared corner in both places.
        d.Polygon(t.Main, 6, 28, 2, 18, 8, 8, 18, 2, 26, 9, 29, 21, 23, 29)
            .Polygon(t.Light, 2, 18, 8, 8, 18, 2, 14, 10, 8, 16).Polygon(t.Dark, 26, 9, 29, 21, 23, 29, 20, 20);
        // Glowing crack.
        d.Line(Violet, 2, 15, 12, 12, 17, 18, 20, 15, 25).Line(Hex("#f0d0ff"), 1, 15, 13, 13, 17).Rect(17, 19, 1, 1, Hex("#f0d0ff"));
    }

    private static void PaintAsh(Dots d, Tone t)
    {
        var smoke = Hex("#b9afbf");
        // The upper ball goes first, so the three lower ones overlap it and the heap seems to rise
        // behind them.
        PaintBall(d, 17, 16, 7, t);
        PaintBall(d, 8.5f, 23, 6.6f, t);
        PaintBall(d, 24, 23, 6.4f, t);
        PaintBall(d, 16, 24, 6.4f, t);
        d.Oval(18, 4.4f, 2.8f, 2.4f, smoke).Oval(24, 2.8f, 1.6f, 1.4f, smoke).Rect(17, 3, 2, 1, White);
        // Embers.
        d.Rect(11, 18, 3, 2, Hex("#ff8a3a")).Rect(11, 18, 1, 1, Hex("#ffe08a")).Rect(20, 21, 3, 2, Hex("#ff8a3a")).Rect(21, 21, 1, 1, Hex("#ffe08a"))
            .Rect(12, 27, 2, 2, Hex("#ff8a3a")).Rect(26, 26, 2, 1, Hex("#ff8a3a"));
    }

    /// <summary>
    /// Each band is a V around x = 16, and w is half its width: the first goes from (7, 7) down to
    /// (16, 13) and up to (25, 7). The widths shrink downwards as the scale narrows.
    /// </summary>
    private static void PaintSalamanderScale(Dots d, Tone t)
    {
        d.Path(Hex("#8f2c2c"), "M16 1 Q28 2 29 12 Q28 23 16 31 Q4 23 3 12 Q4 2 16 1 Z").Path(t.Main, "M16 3 Q26 4 27 12 Q26 21 16 29 Q6 21 5 12 Q6 4 16 3 Z")
            .PaintOnPainted(o => o.Path(Hex("#b83a2a"), "M16 3 L29 3 L29 22 L16 29 Z"));
        // Bright bands.
        foreach (var (y, w, c) in new[] { (9f, 9f, "#ffe08a"), (15f, 8.4f, "#ffb04a"), (21f, 6f, "#ff8a3a") })
            d.Line(Hex(c), 2, 16 - w, y - 2, 16, y + 4, 16 + w, y - 2);
        d.Rect(9, 5, 4, 2, Hex("#ffd0b0"));
    }

    private static void PaintGhostCloth(Dots d, Tone t)
    {
        var fold = Hex("#b5bfdc");
        // The folds run past the jagged hem, down to y = 31, and lean on PaintOnPainted to end
        // where the cloth does.
        d.Path(t.Main, "M6 14 Q6 2 16 2 Q26 2 26 14 L29 27 L25 25 L22 30 L18 25 L14 30 L11 25 L7 29 L3 26 Z")
            .PaintOnPainted(o => o.Path(fold, "M23 5 Q27 9 26 16 L29 28 L24 27 L21 31 L20 18 Q24 12 23 5Z").Rect(10, 18, 1, 7, fold).Rect(15, 20, 1, 6, fold));
        // Eyes.
        d.Oval(12.5f, 13, 2, 2.8f, Ink).Oval(19.5f, 13, 2, 2.8f, Ink).Rect(12, 11, 1, 1, White).Rect(19, 11, 1, 1, White).Rect(9, 5, 3, 2, White);
    }
}
