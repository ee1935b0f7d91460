using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints crystals that grow out of the ground, and falling stars.</summary>
public static class SanctuaryProps
{
    private static readonly Stone Violet = new("#c9a6ff", "#8a5ad6", "#eadfff", "#a67ee8", "#f8f2ff"),
        Gold = new("#ffe07a", "#d6952e", "#fff1c8", "#e9b54c", "#fffbe2");

    public static IEnumerable<AtlasSprite> PaintAll() =>
    [
        .. Enumerable.Range(0, 4).Select(i => new AtlasSprite($"boss-crystal-violet/{i}", Picture.PivotAtFoot(PaintCrystal(Violet, i)))),
        .. Enumerable.Range(0, 4).Select(i => new AtlasSprite($"boss-crystal-gold/{i}", Picture.PivotAtFoot(PaintCrystal(Gold, i)))),
        new("boss-falling-star", Picture.PivotInMiddle(PaintStar())),
    ];

    private static Dots PaintCrystal(Stone stone, int spriteIndex)
    {
        var d = new Dots(46, 62);
        d.Canvas.Translate(23, 59);
        // The crystal grows in the sprites 0 to 2. Sprite 3 shows the grown crystal with cracks, after the hero has hit it.
        var isCracked = spriteIndex == 3;
        // The ground is at y = 0, and everything above it is negative.
        // The crystal is a column with a pyramid on top. The pyramid has a corner on each side, and one in front, which is slightly lower.
        var (topY, sideCornerY) = spriteIndex switch { 0 => (-24, -9), 1 => (-41, -25), _ => (-55, -39) };
        var frontCornerY = sideCornerY + 3;
        d.PaintLayer(o =>
        {
            o.Path(stone.Main, $"M-14 {sideCornerY} L-1 {topY} L14 {sideCornerY} L14 -2 L8 -1 L3 1 L-4 0 L-8 -2 L-14 -1 Z");
            // Right side in shadow, and the two sides of the tip
            o.PaintOnPainted(m => m.Path(stone.Shade, $"M4 {frontCornerY} L15 {sideCornerY} L15 3 L4 3 Z")
                .Path(stone.Tip, $"M-15 {sideCornerY} L-1 {topY - 1} L4 {frontCornerY} Z")
                .Path(stone.TipShade, $"M-1 {topY - 1} L15 {sideCornerY} L4 {frontCornerY} Z"));
            // Reflection, for which the smallest crystal is too low
            if (spriteIndex > 0) o.Rect(-9, frontCornerY + 5, 2, spriteIndex == 1 ? 10 : 20, stone.Gleam);
        }, shadeWidth: 0);
        if (isCracked) d.Line(Ink, 1, -5, -36, 2, -29, 9, -28).Line(Ink, 1, 2, -29, -3, -21, 5, -13);
        PaintSplinter(-15, -24);
        PaintSplinter(15, 24);
        return d.Outline();

        // Splinters that the crystal has pushed aside
        void PaintSplinter(float x, float lean) => d.PaintAt(x, 0, degrees: lean, q => q.PaintLayer(o => o
            .Path(stone.Main, "M-4 1 L-4 -7 L-1 -12 L4 -8 L4 1 Z").PaintOnPainted(m => m.Path(stone.Shade, "M1 2 L1 -12 L5 -12 L5 2 Z")
                .Path(stone.Tip, "M-5 -6 L-1 -13 L1 -8 Z")), shadeWidth: 0, edgeDarkness: .8f));
    }

    private static Dots PaintStar() => new Dots(47, 46).Star(23.5f, 25, 23, Hex("#eea93a"))
        .PaintOnPainted(m => m.Star(22, 22.6f, 23, Hex("#ffe070")).Star(23.5f, 25, 14, Hex("#fff1a8")).Line(White, 2, 17, 18, 19, 12)).Outline();

    private readonly record struct Stone(SKColor Main, SKColor Shade, SKColor Tip, SKColor TipShade, SKColor Gleam)
    {
        public Stone(string main, string shade, string tip, string tipShade, string gleam)
            : this(Hex(main), Hex(shade), Hex(tip), Hex(tipShade), Hex(gleam))
        {
        }
    }
}
