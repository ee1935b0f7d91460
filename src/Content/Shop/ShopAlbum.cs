using Lampwarren.Content.Painting;
using Lampwarren.Content.Screens;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Shop;

/// <summary>Sprites that only the shop shows.</summary>
public static class ShopAlbum
{
    public static readonly SpriteAlbum Sprites = new("Shop", SourceFolders: ["Shop", "Screens", "Cat"],
        [PackFigures.CreateSprites, PackGrounds.CreateSprites, ShopGoods.CreateSprites, CreateSprites]);

    private static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        new("shop-awning", Picture.PivotInMiddle(Furnishings.PaintAwning(Hex("#e8525c"), Hex("#c03a52")))),
        new("shop-burst", Picture.PivotInMiddle(new Dots(48, 48).Star(24, 24, 22.6f, Hex("#dc4f3e"), points: 18, innerShare: .86f).ShadeAndOutline()
            .Ring(24, 24, 16.4f, Hex("#ffc8b0")))),
        new("shop-stamp", Picture.PivotInMiddle(PaintInkStampFrame())) { UnstretchedMarginsPx = new SKRectI(8, 8, 8, 8) },
        new("shop-window", Picture.PivotInMiddle(PaintWindowFrame())) { UnstretchedMarginsPx = new SKRectI(7, 7, 7, 7) },
        new("confetti-0", Picture.PivotInMiddle(new Dots(5, 5).Rect(0, 0, 5, 5, White))),
        new("confetti-1", Picture.PivotInMiddle(new Dots(5, 5).Rect(1, 0, 3, 5, White).Rect(0, 1, 5, 3, White))),
        new("confetti-2", Picture.PivotInMiddle(new Dots(6, 6).Line(White, 2, 1, 1, 5, 5))),
        new("confetti-3", Picture.PivotInMiddle(new Dots(7, 5).Polygon(White, 3.5f, 0, 7, 5, 0, 5))),
    ];

    /// <summary>Paints a stamp, white so that the screen can tint it. A few pixels of its rim are missing, like worn ink on wood.</summary>
    private static Dots PaintInkStampFrame()
    {
        var d = new Dots(30, 26);
        foreach (var (inset, hole) in new[] { (0, 2), (4, 5) })
            d.Path(White, GetRoundedRectPath(inset, 30 - inset, 26 - inset)).CutHole(GetRoundedRectPath(hole, 30 - hole, 26 - hole));
        foreach (var (x, y) in new[] { (9, 0), (0, 10), (29, 16), (20, 25), (10, 25), (22, 4), (4, 15) }) d[x, y] = SKColors.Empty;
        return d;
    }

    /// <summary>Returns the outline of a box with round corners. The inset is its distance from the left and upper edge of the image.</summary>
    private static string GetRoundedRectPath(float inset, float right, float bottom) =>
        $"M{inset + 4} {inset} L{right - 4} {inset} Q{right} {inset} {right} {inset + 4} L{right} {bottom - 4} "
        + $"Q{right} {bottom} {right - 4} {bottom} L{inset + 4} {bottom} Q{inset} {bottom} {inset} {bottom - 4} L{inset} {inset + 4} "
        + $"Q{inset} {inset} {inset + 4} {inset} Z";

    /// <summary>Paints a frame for a pack's background: a thin edge, and corners in the colour of the panel that hide the background's corners.</summary>
    private static Dots PaintWindowFrame() => new Dots(24, 24).Rect(0, 0, 24, 24, Hex("#fff9f2")).CutHole(GetRoundedRectPath(0, 24, 24))
        .Path(Ink.WithAlpha(150), GetRoundedRectPath(0, 24, 24)).CutHole(GetRoundedRectPath(1, 23, 23));
}
