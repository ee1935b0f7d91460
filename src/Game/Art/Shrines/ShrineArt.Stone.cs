using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Shrines;

// What stands in the frost, crystal and hell regions.
public static partial class ShrineArt
{
    private static readonly string[] FlakeRows =
    [
        "....#.#....",
        ".....#.....",
        "#.#..#..#.#",
        ".##..#..##.",
        "..#####.#..",
        "....###....",
        "..#.#####..",
        ".##..#..##.",
        "#.#..#..#.#",
        ".....#.....",
        "....#.#....",
    ];

    private static void Flake(Grid g) => Veined(g, FlakeRows, 4);

    private static void Pedestal(Grid g)
    {
        Tier(g, 1, 11, 28, 4);
        Tier(g, 5, 6, 20, 5);
        Tier(g, 9, 1, 12, 5);
        foreach (var (x, y, w) in ((int, int, int)[])[(2, 11, 5), (21, 11, 3), (6, 6, 3), (19, 6, 5), (10, 1, 4), (16, 1, 3)])
        {
            g.Rect(x, y, w, 1, 'i');
            g.Dot(x + 1, y + 1, 'i');
        }
        g.Dot(20, 8, 'i');
    }

    /// <summary>A heart of crystal, light above on the left and dark below on the right.</summary>
    private static void Heart(Grid g)
    {
        for (var y = 0; y < 20; y++)
        {
            var e = y <= 7 ? JsRound(0.85f * y) : JsRound(0.58f * (19 - y));
            for (var x = 7 - e; x <= e + 6; x++) g.Dot(x, y, x > 6 && y > 7 ? 'd' : x > 6 || y > 7 ? 'c' : 'b');
        }
        g.Rect(5, 3, 1, 5, 'a');
        g.Rect(4, 6, 1, 3, 'a');
        g.Dot(6, 2, 'a');
    }

    private static void Altar(Grid g)
    {
        AltarBase(g);
        for (var i = 0; i <= 26; i++)
        {
            var n = i <= 5 ? JsRound(0.9f * i) : 6 - JsRound(0.04f * (i - 6));
            g.Rect(16 - n, i + 2, n, 1, i < 6 ? 'w' : 'c');
            g.Rect(16, i + 2, n, 1, 'C');
        }
        g.Rect(13, 12, 2, 12, 'w');
        g.Rect(14, 15, 4, 5, 'r');
        g.Rect(15, 14, 2, 7, 'r');
        Shard(g, 7, 22, 5);
        Shard(g, 24, 21, 6);
        Shard(g, 10, 25, 3);
    }

    private static void BrokenAltar(Grid g)
    {
        AltarBase(g);
        g.Rect(11, 27, 10, 2, 'C');
        g.Rect(12, 25, 3, 3, 'c');
        g.Dot(12, 24, 'w');
        g.Rect(17, 26, 3, 2, 'c');
        g.Dot(17, 25, 'w');
        g.Rect(14, 27, 3, 2, 'd');
        g.Dot(15, 28, 'r');
        Shard(g, 6, 27, 2);
        Shard(g, 23, 26, 3);
        Shard(g, 2, 31, 3);
        Shard(g, 28, 32, 2);
    }

    private static void AltarPedestal(Grid g)
    {
        Tier(g, 1, 8, 30, 5);
        Tier(g, 5, 3, 22, 5);
        g.Rect(11, 1, 10, 3, 'd');
        g.Rect(12, 1, 8, 1, 'S');
        g.Rect(14, 2, 4, 1, 'c');
        g.Rect(15, 1, 2, 3, 'r');
        g.Dot(15, 1, 'w');
    }

    private static void AltarBase(Grid g)
    {
        Tier(g, 1, 34, 30, 8);
        Tier(g, 5, 29, 22, 5);
    }

    /// <summary>Light along its upper edge, in shade below.</summary>
    private static void Tier(Grid g, int x, int y, int w, int h)
    {
        g.Rect(x, y, w, h, 's');
        g.Rect(x, y, w, 1, 'l');
        g.Rect(x, y + h - (h + 2) / 4, w, (h + 2) / 4, 'S');
    }

    private static void Shard(Grid g, int x, int y, int h)
    {
        g.Rect(x, y, 2, h, 'c');
        g.Rect(x + 2, y + 1, 1, h - 1, 'C');
        g.Dot(x, y, 'w');
    }

    private static void CrystalTorch(Grid g)
    {
        Tier(g, 2, 21, 10, 2);
        g.Rect(5, 12, 4, 9, 's');
        g.Rect(5, 12, 1, 9, 'l');
        g.Rect(8, 12, 1, 9, 'S');
        g.Rect(6, 15, 2, 2, 'r');
        g.Rect(2, 9, 10, 2, 's');
        g.Rect(2, 9, 10, 1, 'l');
        g.Rect(3, 11, 8, 1, 's');
        g.Rect(4, 12, 6, 1, 'S');
        foreach (var (x, y) in ((int, int)[])[(3, 5), (6, 1), (9, 4)])
        {
            g.Rect(x, y, 1, 9 - y, 'c');
            g.Rect(x, y, 1, 3, 'w');
            g.Rect(x + 1, y + 1, 1, 8 - y, 'C');
        }
    }

    private static void CrystalSpike(Grid g)
    {
        g.Rect(3, 1, 1, 8, 'w');
        g.Rect(2, 3, 1, 6, 'c');
        g.Rect(4, 3, 1, 6, 'C');
        g.Rect(1, 6, 1, 3, 'c');
        g.Rect(5, 5, 1, 4, 'C');
    }

    private static void TorchIcon(Grid g)
    {
        g.Dot(5, 0, 'f');
        g.Rect(4, 1, 2, 1, 'f');
        g.Rect(3, 2, 4, 1, 'f');
        g.Rect(2, 3, 6, 3, 'f');
        g.Rect(4, 3, 2, 3, 'y');
        g.Dot(5, 2, 'y');
        g.Rect(1, 6, 8, 1, 'l');
        g.Rect(2, 7, 6, 1, 's');
        g.Rect(3, 8, 4, 1, 'S');
        g.Rect(4, 9, 2, 2, 's');
        g.Rect(3, 11, 4, 1, 'l');
    }

    private static void HellTorch(Grid g)
    {
        Tier(g, 4, 18, 10, 3);
        g.Rect(6, 9, 6, 9, 's');
        g.Rect(6, 9, 1, 9, 'l');
        g.Rect(11, 9, 1, 9, 'S');
        g.Rect(8, 11, 1, 5, 'e');
        g.Rect(10, 12, 1, 3, 'e');
        g.Rect(1, 3, 16, 3, 's');
        g.Rect(1, 3, 16, 1, 'l');
        g.Rect(2, 6, 14, 1, 's');
        g.Rect(4, 7, 10, 2, 'S');
        g.Rect(3, 2, 12, 2, 'd');
        foreach (var (x, w) in ((int, int)[])[(4, 2), (8, 3), (13, 1)]) g.Rect(x, 2, w, 1, 'e');
        g.Dot(7, 3, 'e');
        g.Dot(12, 3, 'e');
    }

    private static void HellPedestal(Grid g)
    {
        Tier(g, 1, 8, 28, 5);
        Tier(g, 4, 3, 22, 5);
        g.Rect(7, 1, 16, 3, 'd');
        foreach (var (x, y, w) in ((int, int, int)[])[(9, 2, 3), (14, 1, 2), (18, 2, 3), (13, 3, 2)]) g.Rect(x, y, w, 1, 'e');
        foreach (var x in (int[])[5, 12, 17, 24]) g.Rect(x, 10, 1, 2, 'e');
    }
}
