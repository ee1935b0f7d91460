using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

// Icons of ores, ingots and the boss coin. All ores grow out of the same rock. All ingots have the same shape, and show the symbol of their metal.
public static partial class MaterialIcons
{
    private static void PaintRockBehindOre(Dots d) => d.Polygon(Rock.Main, 2, 29, 3, 22, 8, 18, 24, 18, 29, 22, 30, 29)
        .Polygon(Rock.Dark, 2, 29, 24, 25, 29, 22, 30, 29);

    /// <summary>Paints the front of the rock. Call it last, so that the rock seems to hold the ore.</summary>
    private static void PaintRockOverOre(Dots d) => d.Polygon(Rock.Main, 2, 29, 3, 22, 7, 20, 10, 24, 15, 22, 19, 25, 24, 21, 29, 22, 30, 29)
        .Polygon(Rock.Light, 3, 22, 7, 20, 10, 24, 15, 22, 19, 25, 15, 24, 10, 26, 6, 22, 4, 25)
            .Polygon(Rock.Dark, 2, 29, 8, 27, 20, 28, 25, 24, 29, 22, 30, 29);

    private static void PaintBall(Dots d, float x, float y, float r, Tone t) => d.Oval(x, y, r, r, t.Dark).Oval(x - .5f, y - .5f, r - .7f, r - .7f, t.Main)
        .Oval(x - r * .3f, y - r * .35f, r * .42f, r * .36f, t.Light);

    private static void PaintNuggets(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        PaintNugget(d, 19, 9, 7, t);
        PaintNugget(d, 9.5f, 15, 6.6f, t);
        PaintNugget(d, 22, 18, 6.4f, t);
        PaintRockOverOre(d);
    }

    private static void PaintNugget(Dots d, float x, float y, float r, Tone t)
    {
        // The nugget's corners as pairs of x and y, measured from its middle. The unit is its radius.
        float[] corners = [-1, .2f, -.6f, -.7f, .3f, -1, 1, -.3f, .8f, .7f, -.1f, 1, -.8f, .8f];
        float[] GetCorners(float radius) => [.. corners.Select((v, i) => (i % 2 == 0 ? x : y) + v * radius)];
        var p = GetCorners(r - .6f);
        d.Polygon(t.Dark, GetCorners(r + .5f)).Polygon(t.Main, p)
            .Polygon(t.Light, p[0], p[1], p[2], p[3], p[4], p[5], x + r * .1f, y - r * .3f, x - r * .4f, y)
            .Polygon(Mix(t.Main, t.Dark, .45f), p[6], p[7], p[8], p[9], p[10], p[11], x + r * .3f, y + r * .3f);
    }

    private static void PaintCubes(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        PaintCube(d, 18, 2, 6.4f, t);
        PaintCube(d, 9, 9, 6.4f, t);
        PaintCube(d, 22, 12, 5.6f, t);
        PaintRockOverOre(d);
    }

    private static void PaintCube(Dots d, float x, float y, float r, Tone t) => d.Polygon(t.Light, x, y, x + r, y + r * .5f, x, y + r, x - r, y + r * .5f)
        .Polygon(t.Main, x - r, y + r * .5f, x, y + r, x, y + r * 2.1f, x - r, y + r * 1.6f)
        .Polygon(Mix(t.Main, t.Dark, .6f), x + r, y + r * .5f, x, y + r, x, y + r * 2.1f, x + r, y + r * 1.6f);

    private static void PaintPebble(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        // Round stone with a light and a dark vein.
        d.Oval(16, 14, 11, 9.5f, t.Dark).Oval(15.5f, 13, 10.4f, 8.6f, t.Main)
            .PaintOnPainted(o => o.Path(t.Light, "M5 14 Q12 8 18 12 Q23 15 27 11 L27 14 Q22 18 17 15 Q11 12 5 17 Z")
            .Path(Mix(t.Main, t.Dark, .4f), "M8 20 Q14 16 19 19 Q23 20 26 17 L26 19 Q20 23 14 20 Q11 20 9 22Z"));
        d.Rect(10, 7, 4, 2, White);
        PaintRockOverOre(d);
    }

    private static void PaintCutGem(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        // Whole gem, then its facets: left, top, right and lower left. A white reflection is on top.
        d.Polygon(t.Main, 10, 3, 22, 3, 28, 10, 16, 25, 4, 10).Polygon(t.Light, 10, 3, 4, 10, 11, 10, 13, 6)
            .Polygon(Mix(t.Main, t.Light, .45f), 13, 6, 19, 6, 21, 10, 11, 10)
            .Polygon(Mix(t.Main, t.Dark, .45f), 28, 10, 16, 25, 21, 10)
            .Polygon(Mix(t.Main, t.Light, .25f), 4, 10, 11, 10, 16, 25)
            .Rect(11, 5, 3, 1, White).Rect(10, 6, 1, 2, White);
        PaintRockOverOre(d);
    }

    private static void PaintCrystalSpikes(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        d.CrystalSpike(footX: 11, footY: 24, tipX: 5, tipY: 9, width: 7, t).CrystalSpike(21, 24, 27, 8, 7, t).CrystalSpike(16, 26, 16, 2, 9, t, .7f);
        d.Rect(13, 9, 1, 5, White);
        PaintRockOverOre(d);
    }

    private static void PaintGeode(Dots d, Tone t)
    {
        // Round stone with a hollow.
        d.Oval(16, 17, 14, 12.6f, Rock.Dark).Oval(15.5f, 16.4f, 13.4f, 12, Rock.Main).Oval(16, 17.4f, 10.6f, 9.4f, t.Dark);
        // Crystals that grow in the hollow.
        d.CrystalSpike(footX: 8.5f, footY: 22, tipX: 10, tipY: 11, width: 5.4f, t).CrystalSpike(23.5f, 22, 22, 11, 5.4f, t).CrystalSpike(16, 25, 16, 9, 7, t)
            .CrystalSpike(11.5f, 26, 12, 18, 4.6f, t).CrystalSpike(20.5f, 26, 20, 18, 4.6f, t);
        // Lower rim of the stone, and reflections.
        d.Polygon(Rock.Main, 4, 20, 9, 25, 16, 26, 23, 25, 28, 20, 27, 26, 21, 30, 11, 30, 5, 26).Rect(6, 10, 3, 2, Rock.Light).Rect(9, 7, 4, 2, Rock.Light)
            .Rect(15, 12, 1, 5, White);
    }

    private static void PaintMoonStone(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        d.Oval(16, 13, 10.5f, 10.5f, t.Dark).Oval(15.5f, 12.5f, 9.8f, 9.8f, t.Main)
            .PaintOnPainted(o => { o.Oval(15, 12.5f, 7, 7.4f, t.Light).Oval(18.4f, 11, 6, 6.4f, t.Main); });
        d.PaintFourPointStar(19, 10, 2, White);
        PaintRockOverOre(d);
    }

    private static void PaintFlameOre(Dots d, Tone t)
    {
        PaintRockBehindOre(d);
        d.Flame(9.5f, 25, 10, 15, t.Dark, -1).Flame(23, 25, 9, 13, t.Dark).Flame(16, 26, 14, 24, t.Main).Flame(16, 25, 9, 15, Hex("#ff8a3a"))
            .Flame(16, 24.5f, 5, 9, t.Light);
        PaintRockOverOre(d);
    }

    private static void PaintStarRock(Dots d, Tone t)
    {
        d.Polygon(t.Dark, 2, 19, 5, 9, 14, 3, 24, 4, 30, 14, 29, 26, 23, 29, 6, 28);
        // Curved bands like those of a galaxy, and stars
        d.PaintOnPainted(o => o.Path(t.Main, "M3 20 Q10 9 18 12 Q26 14 29 5 L26 3 L5 3 Z")
            .Path(t.Light, "M3 22 Q10 12 18 15 Q26 17 30 8 L30 12 Q26 20 17 18 Q10 16 4 25 Z")
            .Path(Hex("#e58ad8"), "M5 25 Q10 18 17 20.5 Q26 22 30 14 L30 16 Q26 24 17 22.5 Q11 21 7 27Z"));
        d.PaintFourPointStar(11, 8, 2, White).Rect(20, 7, 2, 2, White).Rect(15, 25, 2, 1, White).Rect(24, 23, 1, 2, White).Rect(6, 14, 1, 1, White);
    }

    private static void PaintIngot(Dots d, Tone t, string symbol)
    {
        var side = Mix(t.Main, t.Dark, .4f);
        d.Polygon(t.Main, 2, 25, 5, 12, 23, 12, 27, 25).Polygon(t.Light, 5, 12, 10, 7, 26, 7, 23, 12).Polygon(side, 23, 12, 26, 7, 30, 19, 27, 25);
        // Edges.
        d.Rect(3, 24, 24, 1, side).Rect(6, 13, 15, 1, Mix(t.Main, t.Light, .7f)).Rect(11, 8, 6, 1, White);
        // The symbol of the metal. A bright copy one pixel lower makes it look pressed in.
        d.SetPixelsFromText(11, 16, symbol, ('a', Mix(t.Main, t.Light, .8f))).SetPixelsFromText(11, 15, symbol, ('a', t.Dark));
    }

    private static void PaintBossCoin(Dots d, Tone t)
    {
        d.Oval(16, 16, 13, 13, t.Dark).Oval(16, 15, 13, 12.4f, t.Main).Oval(16, 15, 10, 9.6f, Mix(t.Main, t.Dark, .55f)).Oval(16, 15.6f, 9.6f, 9, t.Main);
        // Monster's face.
        d.Polygon(t.Dark, 9, 9, 13, 12, 19, 12, 23, 9, 22, 16, 20, 20, 12, 20, 10, 16).Rect(12, 14, 3, 3, t.Light)
            .Rect(17, 14, 3, 3, t.Light).Rect(14, 18, 1, 2, t.Light).Rect(17, 18, 1, 2, t.Light);
        // Reflection on the rim of the coin.
        d.Rect(7, 7, 3, 2, t.Light).Rect(5, 9, 2, 4, t.Light).Rect(8, 6, 4, 1, White);
    }
}
