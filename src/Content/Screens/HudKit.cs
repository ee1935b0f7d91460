/*
 * Builds the sprites for the HUD, the map markers and the tutorial, each as an image with its
 * pivot in the middle. CreateSprites is the only public entry and hands out sprites made in two
 * ways: shapes painted on a Dots canvas, and small pictures typed as rows of letters that
 * CreateFromPixelRows turns into pixels. PaintPawPrint serves both the small "tut-next" sprite and
 * the pads of the tapping foreleg. The class keeps no state, so each call paints the images anew.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Paints small parts of the HUD, the map and the tutorial. The white ones are tinted by the game.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static class HudKit
{
    /// <summary>
    /// Unstretched margins must hold the rounded corners: "hud-rim" has corners of radius 8 and
    /// margins of 8, which leaves 8 of its 24 pixels to stretch. The nested boxes of "tut-ring" are
    /// inset by 0, 1, 3 and 4, so its rim of 5 shows bands 1, 2, 1 and 1 pixels wide. Change the
    /// insets and the rim width together.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        new("hud-rim", Picture.PivotInMiddle(new Dots(24, 24).RoundedBox(0, 0, 24, 24, 8, White)
            .HollowOut(rimWidth: 2, cornerRadius: 6))) { UnstretchedMarginsPx = new(8, 8, 8, 8) },
        new("hud-tail", Picture.PivotInMiddle(new Dots(14, 7).Polygon(White, 0, 0, 14, 0, 7, 7))),
        CreateFromPixelRows("map-dot", "..kkk../.kwwwk./kwwwwwk/kwwwwwk/kwwwwwk/.kwwwk./..kkk.."),
        CreateFromPixelRows("map-hero", "..kkkkkk../.kggggggk./kggggggggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggggggggk/.kggggggk./..kkkkkk.."),
        CreateFromPixelRows("map-place", "..kkkkk../.kgggggk./kggwwwggk/kggwwwggk/kggwwwggk/.kgggggk./..kgggk../...kgk.../....k...."),
        CreateFromPixelRows("map-boss",
            "...kkkkk.../..krrrrrk../.krrrrrrrk./krpprrrrrrk/krpprrrrrrk/krrrrrrrrrk/krrrrrrrrrk/.krrrrrrrk./..krrrrrk../...kkkkk..."),
        CreateFromPixelRows("map-boss-way",
            "kkk........../krrkkk......./.krrrrkkk..../..krrrrrrkkk./...krrrrrrrrk/..krrrrrrkkk./.krrrrkkk..../krrkkk......./kkk.........."),
        new("tut-ring", Picture.PivotInMiddle(new Dots(30, 30).RoundedBox(0, 0, 30, 30, 4, Hex("#5A3A2E")).RoundedBox(1, 1, 28, 28, 3, Hex("#FFD768"))
            .RoundedBox(3, 3, 24, 24, 3, Hex("#FFF3C4")).RoundedBox(4, 4, 22, 22, 3, Hex("#5A3A2E"))
            .HollowOut(rimWidth: 5, cornerRadius: 2))) { UnstretchedMarginsPx = new(9, 9, 9, 9) },
        new("tut-plate", Picture.PivotInMiddle(new Dots(20, 20).RoundedBox(0, 1, 20, 19, 6, Hex("#8c8c8c"))
            .RoundedBox(0, 0, 20, 18, 6, White))) { UnstretchedMarginsPx = new(7, 8, 7, 8) },
        new("tut-next", Picture.PivotInMiddle(PaintPawPrint(new Dots(13, 13), 6.5f, 8.4f, scale: 1, Hex("#C9803C")))),
        new("tut-arrow", Picture.PivotInMiddle(PaintArrow())),
        new("tut-paw", Picture.PivotInMiddle(PaintTappingPaw())),
    ];

    /// <summary>Paints an arrow that points down.</summary>
    private static Dots PaintArrow() => new Dots(28, 32)
        .Path(Hex("#FFC94A"), "M9 2 L19 2 L19 14 L26 14 L14 29 L2 14 L9 14 Z")
        .PaintOnPainted(d => d.Rect(9, 2, 3, 13, Hex("#FFF0B4")).Path(Hex("#E39A2C"), "M26 14 L14 29 L11 25 L21 14 Z").Rect(17, 2, 2, 12, Hex("#E39A2C")))
        .Outline();

    private static Dots PaintTappingPaw()
    {
        // The tutorial shows this foreleg tapping on a control. It has three stripes and a paw with four toes, whose pads are painted last.
        SKColor fur = Hex("#F4A65C"), stripe = Hex("#D97F35"), light = Hex("#FFC98C");
        var d = new Dots(38, 58);
        // The chain's result is dropped and d is used again below, so these calls paint on d
        // itself. The toes mirror each other around x = 19.
        d.Rect(10, 26, 18, 31, fur).Oval(19, 19, 16.5f, 14, fur).Oval(8, 13, 5.5f, 6.5f, fur).Oval(15, 7.5f, 5.5f, 6.5f, fur)
            .Oval(23, 7.5f, 5.5f, 6.5f, fur).Oval(30, 13, 5.5f, 6.5f, fur)
            .PaintOnPainted(o => o.Rect(10, 37, 18, 3, stripe).Rect(10, 44, 18, 3, stripe).Rect(10, 51, 18, 3, stripe)
                .Rect(10, 30, 2, 27, light).Oval(5, 15, 2, 7, light));
        // The scale fits the pads to the toes: the outer left pad lands at 19 - 4.6 * 2.1 = 9.3
        // and 21 - 3.2 * 2.1 = 14.3, on the toe around (8, 13). The outline comes last, to go
        // around the finished shape.
        return PaintPawPrint(d, 19, 21, scale: 2.1f, Hex("#FF9DA4")).Outline();
    }

    /// <summary>Paints the print of a paw. Its large pad is around (x, y).</summary>
    private static Dots PaintPawPrint(Dots d, float x, float y, float scale, SKColor c) => d
        .Oval(x, y, 3.4f * scale, 2.8f * scale, c).Oval(x - 4.6f * scale, y - 3.2f * scale, 1.2f * scale, 1.6f * scale, c)
        .Oval(x - 1.7f * scale, y - 5.8f * scale, 1.2f * scale, 1.7f * scale, c)
        .Oval(x + 1.7f * scale, y - 5.8f * scale, 1.2f * scale, 1.7f * scale, c).Oval(x + 4.6f * scale, y - 3.2f * scale, 1.2f * scale, 1.6f * scale, c);

    private static AtlasSprite CreateFromPixelRows(string name, string rows)
    {
        // The first row alone sets the width and the number of rows the height, so "map-boss-way"
        // becomes 13 x 9. Keep all rows equally long, and add no slash at the end, which would
        // count as one more row.
        var lines = rows.Split('/');
        return new(name, Picture.PivotInMiddle(new Dots(lines[0].Length, lines.Length).SetPixelsFromText(0, 0, rows,
            ('k', Ink), ('w', White), ('g', Hex("#3FBF5F")), ('r', Hex("#E8505A")), ('p', Hex("#FFC0B8")))));
    }
}
