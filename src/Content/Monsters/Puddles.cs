using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

/// <summary>Patches on the floor, seen from above: the game lays them flat. Their edge is their own dark rim, not ink.</summary>
public static class Puddles
{
    private const int Side = 76;

    /// <summary>Bubbles rise in it.</summary>
    public static Dots Honey(int variant)
    {
        var d = Blot("#c86f24", "#ffb52e", "#ffe590", variant);
        (float X, float Y, float R)[] bubbles = [(-15, 4, 4), (6, -4, 5.5f), (19, 5, 3.5f), (-3, 13, 3), (-20, -9, 3)];
        for (var i = variant; i < variant + 4; i++)
        {
            var (x, y, r) = bubbles[i % 5];
            d.Layer(o => o.Oval(x, y, r, r, Hex("#ffd060")), 1, .35f).Rect(x - 2, y - r * .5f, 2, 1, Hex("#fff6c8"));
        }
        return d;
    }

    /// <summary>Dusted ground with puffs that roll over it.</summary>
    public static Dots Spore(int variant)
    {
        var d = Blot("#94884e", "#ac9a5a", "#c8b46c", variant);
        (float X, float Y, float R)[] puffs =
        [
            (-10, -14, 7), (12, -14, 8), (-23, -3, 7), (24, -2, 7), (1, -3, 9), (-14, 9, 9), (14, 10, 8), (0, 18, 5),
        ];
        foreach (var (i, (x, y, r)) in puffs.Index())
        {
            var size = r - (i + variant) % 3;
            d.Layer(o => o.Oval(x, y, size, size, Hex((i + variant) % 3 == 0 ? "#e6c27c" : "#f6dc9c")), 2, .3f)
                .Rect(x - size / 2, y - size / 2, 2, 2, Hex("#fff4cc"));
        }
        return d;
    }

    /// <summary>An uneven round patch with a gleam; its origin is the middle.</summary>
    private static Dots Blot(string rim, string surface, string gleam, int variant)
    {
        var d = new Dots(Side, Side);
        d.C.Translate(Side / 2f, Side / 2f);
        d.C.RotateDegrees(variant * 120);
        Patch(d, 0, Hex(rim));
        Patch(d, 3, Hex(surface));
        d.C.RotateDegrees(variant * -120);
        return d.Inside(m => m.Line(Hex(gleam), 2, -27, -6, -21, -16, -12, -23).Rect(-7, -27, 3, 2, Hex(gleam))
            .Line(Hex(gleam), 1.4f, 17, 22, 25, 15));
    }

    private static void Patch(Dots d, float inset, SKColor colour)
    {
        (float X, float Y, float Rx, float Ry)[] lobes =
            [(0, 0, 32, 30), (-18, 4, 15, 19), (19, 0, 15, 18), (8, -12, 20, 21), (-9, 13, 18, 19), (13, 14, 15, 16)];
        foreach (var (x, y, rx, ry) in lobes) d.Oval(x, y, rx - inset, ry - inset, colour);
    }
}
