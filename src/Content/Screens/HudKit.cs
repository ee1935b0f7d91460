using Lampwarren.Content.Painting;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>Small parts of the heads-up display. White ones are tinted.</summary>
public static class HudKit
{
    public static IEnumerable<Sketch> All() =>
    [
        new("hud-rim", Picture.Middle(new Dots(24, 24).Slab(0, 0, 24, 24, 8, White).Each(Hollow))) { Border = new(8, 8, 8, 8) },
        new("hud-tail", Picture.Middle(new Dots(14, 7).Poly(White, 0, 0, 14, 0, 7, 7))),
        Mark("map-dot", "..kkk../.kwwwk./kwwwwwk/kwwwwwk/kwwwwwk/.kwwwk./..kkk.."),
        Mark("map-hero", "..kkkkkk../.kggggggk./kggggggggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggwwwwggk/kggggggggk/.kggggggk./..kkkkkk.."),
        Mark("map-place", "..kkkkk../.kgggggk./kggwwwggk/kggwwwggk/kggwwwggk/.kgggggk./..kgggk../...kgk.../....k...."),
        Mark("map-boss", "...kkkkk.../..krrrrrk../.krrrrrrrk./krpprrrrrrk/krpprrrrrrk/krrrrrrrrrk/krrrrrrrrrk/.krrrrrrrk./..krrrrrk../...kkkkk..."),
        Mark("map-boss-way", "kk......./krkk...../krrrkk.../krrrrrkk./krrrrrrrk/krrrrrkk./krrrkk.../krkk...../kk......."),
    ];

    /// <summary>Leaves only the outermost two dots of the rounded square.</summary>
    private static SkiaSharp.SKColor? Hollow(int x, int y) =>
        new Dots(24, 24).Slab(2, 2, 20, 20, 6, White).Full(x, y) ? SkiaSharp.SKColors.Transparent : null;

    private static Sketch Mark(string name, string rows)
    {
        var lines = rows.Split('/');
        return new(name, Picture.Middle(new Dots(lines[0].Length, lines.Length).Bits(0, 0, rows,
            ('k', Ink), ('w', White), ('g', Hex("#3FBF5F")), ('r', Hex("#E8505A")), ('p', Hex("#FFC0B8")))));
    }
}
