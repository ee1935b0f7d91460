using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the projectiles, shields and other effects of the lanterns' powers.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static partial class PowerArt
{
    private static readonly SKColor MoonLight = Hex("#dfe6ff"), MoonShade = Hex("#a9b6f0"), MoonInk = Hex("#6a72b8");
    private static readonly SKColor Moss = Hex("#7fb848"), MossDark = Hex("#4f7f38"), MossLight = Hex("#c8e87a"), MossInk = Hex("#48623d");

    public static IEnumerable<AtlasSprite> CreateSprites() =>
    [
        .. CreateSmallEffectSprites(),
        new("fx-lantern-moon", Picture.PivotInMiddle(PaintMoon())),
        new("fx-lantern-ice", Picture.PivotAtFoot(PaintIceBlock())),
        // Moss shields at the hero's side. They are thickest where attacks hit them.
        CreateMossShield("ready", 20, 27, "M7 3 Q15 1 17 12 Q18 22 10 25 L4 25 Q7 18 5 12 Z"),
        CreateMossShield("block", 28, 54, "M7 2 Q22 1 25 22 Q27 42 12 52 L3 52 Q10 40 8 27 Q3 14 4 6 Z"),
        CreateMossShield("recharge", 24, 50, "M8 2 Q19 3 21 22 Q22 40 11 48 L4 47 Q10 36 8 24 Q5 12 5 5 Z"),
    ];

    /// <summary>Paints a crescent moon, which flies like a thrown blade.</summary>
    private static Dots PaintMoon()
    {
        var face = Hex("#5a5f9c");
        var d = new Dots(37, 67).Oval(3, 33.5f, 33, 32.6f, MoonLight).CutHole("M-55 33.5 A36.8 36.8 0 1 1 18.6 33.5 A36.8 36.8 0 1 1 -55 33.5 Z");
        d.PaintOnPainted(o => o
            .Path(MoonShade, "M36 34 Q34 58 4 66 L12 67 L37 60 L37 34 Z")
            // Craters
            .Rect(22, 12, 2, 2, MoonShade).Rect(27, 19, 4, 4, MoonShade).Rect(23, 49, 4, 4, MoonShade.Lighten(.2f))
            // Closed eye
            .SetPixelsFromText(23, 30, """
                a....a
                .aaaa.
                ..aa..
                """, ('a', face))
            // Mouth
            .Rect(23, 39, 4, 1, face).Rect(24, 40, 2, 1, face)
            // Cheek and reflection
            .Rect(29, 35, 3, 2, Hex("#f4b4d0")).Rect(31, 28, 1, 1, White));
        return d.Outline(MoonInk);
    }

    /// <summary>Paints a transparent block of ice, drawn over a frozen enemy.</summary>
    private static Dots PaintIceBlock()
    {
        // The first two digits of these colours are the opacity.
        SKColor body = Hex("#6b99cded"), shine = Hex("#a8ffffff"), dull = Hex("#70ffffff"), deep = Hex("#805aa0d8"), reflection = Hex("#e6ffffff");
        var d = new Dots(32, 38).Path(body, "M5 1 L27 1 L31 5 L31 33 L27 37 L5 37 L1 33 L1 5 Z");
        // Slanted edges at the top, left, right and bottom
        d.Polygon(shine, 5, 4, 26, 3, 22, 8, 9, 8).Polygon(dull, 4, 6, 8, 10, 8, 27, 4, 31)
            .Polygon(deep, 28, 7, 25, 10, 25, 31, 28, 32).Polygon(deep, 8, 32, 23, 31, 26, 35, 6, 35);
        return d.Rect(10, 12, 2, 11, reflection).Rect(10, 25, 2, 2, reflection).Outline(Hex("#4d8fc4"));
    }

    /// <summary>Creates a shield of moss: tufts of leaves inside of a shape, with a ragged edge.</summary>
    private static AtlasSprite CreateMossShield(string name, int w, int h, string shape)
    {
        var shield = new Dots(w, h).Path(MossDark, shape);
        var leaves = new Dots(w, h);
        // Scatter leaves over the shape. Each shield always gets the same seed, so that it looks the same after every build.
        var random = new Random(h);
        for (var i = 0; i < w * h / 3; i++)
        {
            int x = random.Next(w), y = random.Next(h);
            if (!shield.IsPainted(x, y)) continue;
            var leaf = (i % 5) switch { 0 => MossLight, 1 => Moss.Lighten(.2f), 2 or 3 => Moss, _ => Moss.Darken(.15f) };
            leaves.Rect(x - 1, y, 3, 2, leaf.Darken(.22f)).Rect(x - 1, y - 1, 3, 1, leaf);
        }
        return new AtlasSprite("fx-moss-" + name, Picture.PivotInMiddle(shield.Paste(leaves, 0, 0).Outline(MossInk)));
    }
}
