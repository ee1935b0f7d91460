using Lampwarren.Content.Painting;
using Lampwarren.Content.Screens;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Shop;

/// <summary>All that only the shop shows.</summary>
public static class ShopAlbum
{
    public static readonly Album Album = new("Shop", ["Shop", "Screens", "Cat"], [PackFigures.All, PackGrounds.All, ShopGoods.All, Pieces]);

    private static IEnumerable<AtlasSprite> Pieces() =>
    [
        new("shop-awning", Picture.PivotInMiddle(Furnishings.Awning(Hex("#e8525c"), Hex("#c03a52")))),
        new("shop-burst", Picture.PivotInMiddle(new Dots(48, 48).Star(24, 24, 22.6f, Hex("#dc4f3e"), 18, .86f).ShadeAndOutline().Ring(24, 24, 16.4f, Hex("#ffc8b0")))),
        new("shop-stamp", Picture.PivotInMiddle(Stamp())) { Border = new SKRectI(8, 8, 8, 8) },
        new("shop-window", Picture.PivotInMiddle(Window())) { Border = new SKRectI(7, 7, 7, 7) },
        new("confetti-0", Picture.PivotInMiddle(new Dots(5, 5).Rect(0, 0, 5, 5, White))),
        new("confetti-1", Picture.PivotInMiddle(new Dots(5, 5).Rect(1, 0, 3, 5, White).Rect(0, 1, 5, 3, White))),
        new("confetti-2", Picture.PivotInMiddle(new Dots(6, 6).Line(White, 2, 1, 1, 5, 5))),
        new("confetti-3", Picture.PivotInMiddle(new Dots(7, 5).Polygon(White, 3.5f, 0, 7, 5, 0, 5))),
    ];

    /// <summary>White: the screen tints it. Its rim is worn in places, as ink on wood is.</summary>
    private static Dots Stamp()
    {
        var d = new Dots(30, 26);
        foreach (var (inset, hole) in new[] { (0, 2), (4, 5) })
            d.Path(White, Rounded(inset, 30 - inset, 26 - inset)).CutHole(Rounded(hole, 30 - hole, 26 - hole));
        foreach (var (x, y) in new[] { (9, 0), (0, 10), (29, 16), (20, 25), (10, 25), (22, 4), (4, 15) }) d[x, y] = SKColors.Empty;
        return d;
    }

    private static string Rounded(float near, float right, float low) => $"M{near + 4} {near} L{right - 4} {near} Q{right} {near} {right} {near + 4} L{right} {low - 4} "
        + $"Q{right} {low} {right - 4} {low} L{near + 4} {low} Q{near} {low} {near} {low - 4} L{near} {near + 4} Q{near} {near} {near + 4} {near} Z";

    /// <summary>Lies over a ground: the sheet's colour in the corners, and a thin edge.</summary>
    private static Dots Window() => new Dots(24, 24).Rect(0, 0, 24, 24, Hex("#fff9f2")).CutHole(Rounded(0, 24, 24)).Path(Ink.WithAlpha(150), Rounded(0, 24, 24)).CutHole(Rounded(1, 23, 23));
}
