using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints the small puppet theatre in which the boss screen shows a boss.</summary>
// Coordinates are in pixels of the art, from the upper left.
public static class Theatre
{
    private const int StageWidthPx = 293, StageHeightPx = 210;

    /// <summary>Where the boards of the stage begin at the back, and where they end at the front.</summary>
    private const int FloorY = 158, StageEdgeY = 199;

    private static readonly SKColor PuppetStringColour = Hex("#c98f3a");

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        new("boss-stage-normal", Picture.PivotInMiddle(PaintStage(new(Hex("#c9403f"), Hex("#f3bd4d"), Hex("#35487a"), Hex("#6f93b8"), Hex("#a9764c")),
            isHardDifficulty: false))),
        new("boss-stage-hard", Picture.PivotInMiddle(PaintStage(new(Hex("#5c3590"), Hex("#e87a2e"), Hex("#3b1d3a"), Hex("#6e3148"), Hex("#7a5468")),
            isHardDifficulty: true))),
    ];

    private static Dots PaintStage(Look look, bool isHardDifficulty)
    {
        // The stage of a puppet theatre that announces a boss. On the hard difficulty it looks threatening.
        var d = new Dots(StageWidthPx, StageHeightPx).Rect(0, 0, StageWidthPx, StageHeightPx, look.Sky);
        // Glow on the horizon.
        for (var i = 4; i > 0; i--) d.Oval(148, 132, 32 * i, 25 * i, Mix(look.Glow, look.Sky, i / 5f));
        // Hills.
        foreach (var (x, r) in new[] { (46f, 34f), (112f, 30f), (186f, 32f), (246f, 40f) }) d.Oval(x, FloorY + 8, r, r, look.Sky.Darken(.16f));
        PaintSky(d, isHardDifficulty);
        PaintBoards(d, look.Wood, isHardDifficulty ? Hex("#ff9a5a") : Hex("#ffe9b0"));
        PaintCurtain(d, look);
        // The right curtain is the mirror image of the left one.
        d.PaintAt(StageWidthPx, 0, degrees: 0, o => PaintCurtain(o, look), scaleX: -1);
        PaintValance(d, look);
        for (var i = 0; i < 8; i++)
        {
            if (isHardDifficulty) PaintBrazier(d, 19 + i * 36.4f);
            else PaintMushroom(d, 19 + i * 36.4f, i % 2 == 0 ? Hex("#d8473f") : Hex("#3f8fa8"));
        }
        return RoundCorners(d);
    }

    private static void PaintSky(Dots d, bool isHardDifficulty)
    {
        // This is a puppet theatre: the moon hangs on two strings, and each star on one. On the hard difficulty, the moon is red and has an angry face.
        foreach (var x in new[] { 76, 92 }) d.Rect(x, 20, 1, 24, PuppetStringColour);
        var moon = isHardDifficulty ? Hex("#f0503c") : Hex("#ffe6a8");
        d.Oval(84, 57, 17, 17, moon.Darken(.35f)).Oval(84, 57, 16, 16, moon);
        if (isHardDifficulty)
        {
            d.Polygon(Ink, 73, 49, 82, 55, 75, 57).Polygon(Ink, 95, 49, 86, 55, 93, 57).Path(Ink, "M73 61 Q84 68 95 61 Q90 71 84 71 Q78 71 73 61 Z")
                .Polygon(White, 77, 64, 80, 65, 78, 68).Polygon(White, 91, 64, 88, 65, 90, 68);
        }
        else
        {
            // Craters.
            d.Oval(78, 52, 3, 2.4f, moon.Darken(.12f)).Oval(90, 62, 4, 3, moon.Darken(.12f)).Oval(87, 49, 2, 1.6f, moon.Darken(.12f));
        }
        foreach (var (x, y, r) in new[] { (56, 84, 3.5f), (124, 37, 5.5f), (178, 33, 5.5f), (206, 45, 6.5f), (216, 95, 3.5f), (232, 74, 5f) })
        {
            d.Rect(x, 20, 1, y - 20, PuppetStringColour);
            if (isHardDifficulty) d.Star(x + .5f, y, r, Hex("#d85a50"), points: 4, innerShare: .3f);
            else d.Star(x + .5f, y, r + 1, Hex("#a86a28"), 5, .5f).Star(x + .5f, y, r, Hex("#f7c64e"), 5, .5f);
        }
    }

    private static void PaintBoards(Dots d, SKColor wood, SKColor light)
    {
        d.Rect(0, FloorY, StageWidthPx, StageEdgeY - FloorY, wood).Rect(0, FloorY, StageWidthPx, 2, wood.Lighten(.35f)).Rect(0, FloorY - 1,
            StageWidthPx, 1, wood.Darken(.45f));
        // Gaps between the boards, which are narrower at the back than at the front.
        const int middleX = 146, widthAtBack = 26, widthAtFront = 40;
        for (var i = -5; i <= 5; i++) d.Line(wood.Darken(.2f), 1, middleX + i * widthAtBack, FloorY + 2, middleX + i * widthAtFront, StageEdgeY);
        // Spotlight.
        foreach (var (r, share) in new[] { (103f, .2f), (82f, .36f), (58f, .5f) })
            d.PaintOnPainted(m => m.Oval(148, 179, r, r * .16f, Mix(wood, light, share)));
        // Gaps between the boards in the spotlight.
        for (var i = -2; i <= 2; i++)
            d.Line(Mix(wood.Darken(.12f), light, .25f), 1, middleX + i * widthAtBack, FloorY + 6, middleX + i * widthAtFront, StageEdgeY - 4);
        // Front of the stage.
        d.Rect(0, StageEdgeY, StageWidthPx, StageHeightPx - StageEdgeY, wood.Darken(.3f)).Rect(0, StageEdgeY, StageWidthPx, 1, wood.Lighten(.2f))
            .Rect(0, StageEdgeY + 1, StageWidthPx, 1, wood.Darken(.5f));
    }

    private static void PaintCurtain(Dots d, Look look)
    {
        var (cloth, trim) = (look.Cloth, look.Trim);
        // The left curtain. Its cloth is narrow where a cord ties it back, and wide above and below.
        d.PaintLayer(o =>
        {
            o.Path(cloth, "M-1 14 L50 14 Q45 62 18 108 Q34 136 37 166 L-1 166 Z");
            o.PaintOnPainted(m =>
            {
                // Five folds: a dark strip and a light one each. They are close together at the cord, and spread above and below.
                for (var i = 0; i < 5; i++)
                {
                    // How far this fold is from the first one at each height, from the rail down to the hem.
                    int rail = 11 * i, aboveCord = 9 * i, cord = 4 * i, belowCord = 7 * i, hem = 8 * i;
                    m.Path(cloth.Darken(.24f), $"M{5 + rail} 14 Q{4 + aboveCord} 66 {1 + cord} 108 Q{3 + belowCord} 138 {4 + hem} 166 " +
                        $"L{7 + hem} 166 Q{6 + belowCord} 138 {2 + cord} 108 Q{8 + aboveCord} 66 {9 + rail} 14 Z");
                    m.Path(cloth.Lighten(.22f), $"M{11 + rail} 30 Q{9 + aboveCord} 66 {4 + cord} 100 Q{11 + aboveCord} 66 {13 + rail} 30 Z");
                }
                m.Rect(-1, 162, 40, 4, trim).Rect(-1, 165, 40, 1, trim.Darken(.3f));
            });
        }, shadeWidth: 0);
        // Cord with a tassel.
        d.PaintLayer(o => o.Rect(-1, 108, 21, 8, trim), shadeWidth: 2);
        d.PaintLayer(o => o.Oval(20, 113, 4.5f, 5, trim).Polygon(trim, 18, 117, 22, 117, 25, 129, 15, 129), shadeWidth: 2)
            .Line(trim.Darken(.3f), 1, 18.5f, 120, 17.5f, 128).Line(trim.Darken(.3f), 1, 21.5f, 120, 22.5f, 128);
    }

    /// <summary>Paints the short curtain that hangs along the upper edge of the stage.</summary>
    private static void PaintValance(Dots d, Look look)
    {
        const int FoldCount = 9;
        const float FoldWidth = StageWidthPx / (float)FoldCount;
        for (var i = 0; i < FoldCount; i++)
        {
            var x = i * FoldWidth;
            d.PaintLayer(o =>
            {
                o.Oval(x + FoldWidth / 2, 12, FoldWidth / 2 + 1, 12, look.Cloth.Darken(.06f)).Rect(x, 2, FoldWidth, 10, look.Cloth.Darken(.06f));
                // A light and a dark crease
                o.PaintOnPainted(m => m.Path(look.Cloth.Lighten(.25f), $"M{x + 8} 4 Q{x + 10} 14 {x + 7} 20 L{x + 10} 20 Q{x + 13} 12 {x + 12} 4 Z")
                    .Path(look.Cloth.Darken(.25f), $"M{x + 22} 4 Q{x + 24} 14 {x + 20} 23 L{x + 24} 21 Q{x + 27} 12 {x + 26} 4 Z"));
            }, shadeWidth: 2);
        }
        // Tassels between the folds.
        for (var i = 1; i < FoldCount; i++) d.PaintLayer(o => o.Rect(i * FoldWidth - 3, 13, 6, 12, look.Trim), shadeWidth: 2);
        // Rail.
        d.Rect(0, 0, StageWidthPx, 4, look.Trim).Rect(0, 0, StageWidthPx, 1, look.Trim.Lighten(.4f)).Rect(0, 4, StageWidthPx, 1, look.Cloth.Darken(.5f));
    }

    private static void PaintMushroom(Dots d, float x, SKColor cap) => d
        .PaintLayer(o => o.Rect(x - 2, 201, 5, 8, Hex("#fff6e4")), shadeWidth: 1)
        .PaintLayer(o =>
        {
            o.Path(cap, $"M{x - 8} 201 Q{x - 8} 191 {x + .5f} 191 Q{x + 9} 191 {x + 9} 201 Z");
            o.PaintOnPainted(m => m.Rect(x - 4, 195, 3, 3, Hex("#ffe27a")).Rect(x + 3, 196, 3, 2, Hex("#ffe27a")).Rect(x, 192, 2, 2, Hex("#ffe27a")));
        }, shadeWidth: 2);

    private static void PaintBrazier(Dots d, float x) => d
        .Path(Hex("#e8502a"), $"M{x - 5} 202 Q{x - 8} 196 {x - 3} 190 Q{x - 1} 193 {x} 186 Q{x + 7} 192 {x + 6} 202 Z")
        .Path(Hex("#ffb33c"), $"M{x - 3} 202 Q{x - 4} 197 {x} 192 Q{x + 4} 197 {x + 3} 202 Z")
        .PaintLayer(o => o.Polygon(Hex("#4a3a50"), x - 6, 201, x + 6, 201, x + 4, 209, x - 4, 209), shadeWidth: 1);

    private static Dots RoundCorners(Dots d)
    {
        var shape = new Dots(StageWidthPx, StageHeightPx).RoundedBox(0, 0, StageWidthPx, StageHeightPx, 7, White);
        return d.SetPixels((x, y) => shape.IsPainted(x, y) ? null : SKColors.Transparent);
    }

    private readonly record struct Look(SKColor Cloth, SKColor Trim, SKColor Sky, SKColor Glow, SKColor Wood);
}
