using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Small parts of the heads-up display. White ones are tinted.</summary>
public static class HudKit
{
    public static IEnumerable<AtlasSprite> All() =>
    [
        new("hud-rim", Picture.PivotInMiddle(new Dots(24, 24).Slab(0, 0, 24, 24, 8, White).SetPixels(Hollow))) { Border = new(8, 8, 8, 8) },
        new("hud-tail", Picture.PivotInMiddle(new Dots(14, 7).Polygon(White, 0, 0, 14, 0, 7, 7))),
        Mark("map-dot", "..kkk../.kwwwk./kwwwwwk/kwwwwwk/kwwwwwk/.kwwwk./..kkk.."),
        Mark("map-hero", "..kkkkkk../.kggggggk./kggggggggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggggggggk/.kggggggk./..kkkkkk.."),
        Mark("map-place", "..kkkkk../.kgggggk./kggwwwggk/kggwwwggk/kggwwwggk/.kgggggk./..kgggk../...kgk.../....k...."),
        Mark("map-boss", "...kkkkk.../..krrrrrk../.krrrrrrrk./krpprrrrrrk/krpprrrrrrk/krrrrrrrrrk/krrrrrrrrrk/.krrrrrrrk./..krrrrrk../...kkkkk..."),
        Mark("map-boss-way", "kkk........../krrkkk......./.krrrrkkk..../..krrrrrrkkk./...krrrrrrrrk/..krrrrrrkkk./.krrrrkkk..../krrkkk......./kkk.........."),
        new("tut-ring", Picture.PivotInMiddle(new Dots(30, 30).Slab(0, 0, 30, 30, 4, Hex("#5A3A2E")).Slab(1, 1, 28, 28, 3, Hex("#FFD768"))
            .Slab(3, 3, 24, 24, 3, Hex("#FFF3C4")).Slab(4, 4, 22, 22, 3, Hex("#5A3A2E")).SetPixels(Inside(5)))) { Border = new(9, 9, 9, 9) },
        new("tut-plate", Picture.PivotInMiddle(new Dots(20, 20).Slab(0, 1, 20, 19, 6, Hex("#8c8c8c")).Slab(0, 0, 20, 18, 6, White))) { Border = new(7, 8, 7, 8) },
        new("tut-next", Picture.PivotInMiddle(Pads(new Dots(13, 13), 6.5f, 8.4f, 1, Hex("#C9803C")))),
        new("tut-arrow", Picture.PivotInMiddle(Arrow())),
        new("tut-paw", Picture.PivotInMiddle(Paw())),
    ];

    /// <summary>Points down.</summary>
    private static Dots Arrow() => new Dots(28, 32)
        .Path(Hex("#FFC94A"), "M9 2 L19 2 L19 14 L26 14 L14 29 L2 14 L9 14 Z")
        .PaintInside(d => d.Rect(9, 2, 3, 13, Hex("#FFF0B4")).Path(Hex("#E39A2C"), "M26 14 L14 29 L11 25 L21 14 Z").Rect(17, 2, 2, 12, Hex("#E39A2C"))).Outline();

    /// <summary>A cat's foreleg from below; it taps with soft pads.</summary>
    private static Dots Paw()
    {
        SKColor fur = Hex("#F4A65C"), stripe = Hex("#D97F35"), light = Hex("#FFC98C");
        var d = new Dots(38, 58);
        d.Rect(10, 26, 18, 31, fur).Oval(19, 19, 16.5f, 14, fur).Oval(8, 13, 5.5f, 6.5f, fur).Oval(15, 7.5f, 5.5f, 6.5f, fur)
            .Oval(23, 7.5f, 5.5f, 6.5f, fur).Oval(30, 13, 5.5f, 6.5f, fur)
            .PaintInside(o => o.Rect(10, 37, 18, 3, stripe).Rect(10, 44, 18, 3, stripe).Rect(10, 51, 18, 3, stripe)
                .Rect(10, 30, 2, 27, light).Oval(5, 15, 2, 7, light));
        return Pads(d, 19, 21, 2.1f, Hex("#FF9DA4")).Outline();
    }

    /// <summary>The print of a paw.</summary>
    private static Dots Pads(Dots d, float x, float y, float k, SKColor c) => d
        .Oval(x, y, 3.4f * k, 2.8f * k, c).Oval(x - 4.6f * k, y - 3.2f * k, 1.2f * k, 1.6f * k, c).Oval(x - 1.7f * k, y - 5.8f * k, 1.2f * k, 1.7f * k, c)
        .Oval(x + 1.7f * k, y - 5.8f * k, 1.2f * k, 1.7f * k, c).Oval(x + 4.6f * k, y - 3.2f * k, 1.2f * k, 1.6f * k, c);

    /// <summary>Leaves only the outermost two dots of the rounded square.</summary>
    private static SKColor? Hollow(int x, int y) =>
        new Dots(24, 24).Slab(2, 2, 20, 20, 6, White).IsPainted(x, y) ? SKColors.Transparent : null;

    /// <summary>Takes the middle out of a box with round corners.</summary>
    private static Func<int, int, SKColor?> Inside(int rim)
    {
        var middle = new Dots(30, 30).Slab(rim, rim, 30 - 2 * rim, 30 - 2 * rim, 2, White);
        return (x, y) => middle.IsPainted(x, y) ? SKColors.Transparent : null;
    }

    private static AtlasSprite Mark(string name, string rows)
    {
        var lines = rows.Split('/');
        return new(name, Picture.PivotInMiddle(new Dots(lines[0].Length, lines.Length).SetPixelsFromText(0, 0, rows,
            ('k', Ink), ('w', White), ('g', Hex("#3FBF5F")), ('r', Hex("#E8505A")), ('p', Hex("#FFC0B8")))));
    }
}
