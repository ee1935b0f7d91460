using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Shrines;

// The shrine of the forest with its rune, and the spirits of forest and frost.
public static partial class ShrineArt
{
    private static readonly string[] Leaf =
    [
        "...##...",
        "..####..",
        ".######.",
        ".######.",
        "########",
        "########",
        ".######.",
        ".######.",
        "..####..",
        "...##...",
        "...#....",
        "...#....",
    ];

    private static readonly string[] LeafIcon =
    [
        ".......####.",
        ".....######.",
        "...########.",
        "..#########.",
        "..########..",
        ".#########..",
        ".########...",
        ".#######....",
        ".######.....",
        "..###.......",
        ".#..........",
        "#...........",
    ];

    /// <summary>The rows of the first dots of vines across the stone.</summary>
    private static int[] VinesOf(string state) => state switch
    {
        "sleep" => [7, 11, 15, 19, 23, 29],
        "clean" => [9, 17, 29],
        _ => [],
    };

    private static Action<Grid> Shrine(string st) => g =>
    {
        Stone(g);
        var vines = VinesOf(st);
        for (var i = 0; i < vines.Length; i++) Vine(g, i, vines[i]);
        if (st == "sleep")
        {
            for (var y = 15; y <= 31; y++)
            {
                g.Dot(y % 3 == 0 ? 5 : 4, y, 'V');
                g.Dot(y % 3 == 1 ? 31 : 30, y, 'V');
            }
        }
        if (vines.Length > 0) return;
        foreach (var (x, y) in ((int, int)[])[(8, 30), (13, 31), (20, 30), (25, 31), (27, 29)])
        {
            g.Rect(x, y, 3, 1, 'w');
            g.Dot(x + 1, y + 1, 'W');
        }
    };

    private static void Vine(Grid g, int i, int row)
    {
        var b = 3 * i + 63;
        for (var x = 9; x <= 26; x++, b += 7)
        {
            var y = row + JsRound(MathF.Sin(1.7f * i + 0.7f * x) * 1.2f);
            g.Dot(x, y, (i + x) % 4 == 0 ? 'v' : 'V');
            g.Dot(x, y + 1, 'V');
            if (b % 11 == 0) g.Dot(x, y - 1, 'p');
        }
    }

    /// <summary>What all states share: steps, two pillars with dark lamps, and the standing stone with its carved leaf.</summary>
    private static void Stone(Grid g)
    {
        Block(g, 1, 35, 34, 2);
        Block(g, 3, 32, 30, 3);
        Block(g, 9, 27, 18, 5);
        foreach (var x in (int[])[3, 29])
        {
            g.Rect(x, 15, 4, 17, 's');
            g.Rect(x, 15, 1, 17, 'l');
            g.Rect(x + 3, 15, 1, 17, 'S');
            Block(g, x - 1, 12, 6, 3);
            Block(g, x - 1, 30, 6, 2);
            g.Rect(x + 1, 18, 2, 3, 'L');
        }
        g.Rect(13, 3, 10, 1, 'l');
        g.Rect(12, 4, 12, 1, 's');
        g.Rect(11, 5, 14, 22, 's');
        g.Rect(11, 5, 1, 22, 'l');
        g.Rect(12, 4, 1, 6, 'l');
        g.Rect(24, 5, 1, 22, 'S');
        g.Rect(23, 4, 1, 23, 'S');
        for (var y = 0; y < Leaf.Length; y++)
            for (var x = 0; x < Leaf[y].Length; x++)
                if (Leaf[y][x] == '#') g.Dot(14 + x, 8 + y, y < 10 ? 'k' : 'K');
        Moss(g, 17, 3, 5);
        Moss(g, 11, 23, 3);
        Moss(g, 28, 12, 4);
        Moss(g, 2, 32, 5);
        Moss(g, 26, 35, 7);
    }

    /// <summary>Lit above, dark below.</summary>
    private static void Block(Grid g, int x, int y, int w, int h)
    {
        g.Rect(x, y, w, h, 's');
        g.Rect(x, y, w, 1, 'l');
        g.Rect(x, y + h - 1, w, 1, 'S');
    }

    private static void Moss(Grid g, int x, int y, int w)
    {
        g.Rect(x, y, w, 1, 'm');
        g.Rect(x + 1, y + 1, w - 2, 1, 'M');
        g.Dot(x + 1, y + 2, 'M');
    }

    private static void Rune(Grid g)
    {
        for (var y = 0; y < Leaf.Length; y++)
            for (var x = 0; x < Leaf[y].Length; x++)
                if (Leaf[y][x] == '#') g.Dot(14 + x, 8 + y, 'r');
        g.Rect(4, 18, 2, 3, 'r');
        g.Rect(30, 18, 2, 3, 'r');
    }

    private static Action<Grid> Spirit(bool frost) => g =>
    {
        for (var y = 0; y < g.H; y++)
            for (var x = 0; x < g.W; x++)
                if (new System.Numerics.Vector2(x - 8, 1.08f * (y - 11)).Length() <= 6.2f) g.Dot(x, y, y < 14 ? 'b' : 'B');
        g.Rect(5, 7, 3, 2, 'h');
        g.Dot(4, 9, 'h');
        g.Rect(5, 10, 1, 2, 'e');
        g.Rect(11, 10, 1, 2, 'e');
        if (frost)
        {
            g.Rect(5, 3, 1, 3, 'c');
            g.Rect(11, 3, 1, 3, 'c');
            g.Rect(8, 1, 1, 5, 'c');
            g.Dot(8, 0, 'C');
            g.Dot(5, 2, 'C');
            g.Dot(11, 2, 'C');
            return;
        }
        g.Rect(8, 3, 1, 3, 'g');
        g.Rect(5, 2, 3, 2, 'G');
        g.Rect(9, 1, 3, 2, 'G');
        g.Dot(4, 3, 'G');
        g.Dot(12, 2, 'G');
    };

    private static void Stump(Grid g)
    {
        g.Rect(1, 4, 12, 1, 'g');
        g.Dot(2, 3, 'g');
        g.Dot(11, 3, 'g');
        g.Rect(4, 1, 6, 3, 'b');
        g.Rect(3, 4, 8, 1, 'b');
        g.Rect(4, 1, 6, 1, 'l');
        g.Dot(5, 3, 'l');
    }

    private static void SmallLeaf(Grid g) => Veined(g, LeafIcon, 5);

    /// <summary>A stencil with darker dots along its diagonals.</summary>
    private static void Veined(Grid g, string[] rows, int every)
    {
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '#') g.Dot(x, y, (x + y) % every == 0 ? 'd' : 'l');
    }
}
