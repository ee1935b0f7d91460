using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Shrines;

// The forest shrine, and the spirits of forest and frost. The origin is the upper left corner, y points down, and the unit is one pixel.
public static partial class ShrineArt
{
    private static readonly string[] LeafRows =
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

    private static readonly string[] LeafIconRows =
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

    /// <summary>Returns the row around which each vine winds across the stone.</summary>
    private static int[] GetVineMiddleRows(string shrineState) => shrineState switch
    {
        "sleep" => [7, 11, 15, 19, 23, 29],
        "clean" => [9, 17, 29],
        _ => [],
    };

    private static Action<Grid> GetShrinePainter(string state) => grid =>
    {
        PaintShrineWithoutVines(grid);
        var vines = GetVineMiddleRows(state);
        for (var i = 0; i < vines.Length; i++) PaintVine(grid, i, vines[i]);
        // Vines on the pillars.
        if (state == "sleep")
        {
            for (var y = 15; y <= 31; y++)
            {
                grid.Dot(y % 3 == 0 ? 5 : 4, y, Vine);
                grid.Dot(y % 3 == 1 ? 31 : 30, y, Vine);
            }
        }
        if (vines.Length > 0) return;
        // The vines that were removed lie on the steps.
        foreach (var (x, y) in ((int, int)[])[(8, 30), (13, 31), (20, 30), (25, 31), (27, 29)])
        {
            grid.Rect(x, y, 3, 1, Wood);
            grid.Dot(x + 1, y + 1, WoodShadow);
        }
    };

    private static void PaintVine(Grid grid, int vineIndex, int row)
    {
        // One column in 11 has a flower. flowerSeed differs from vine to vine, because flowers in the same columns would look too regular.
        var flowerSeed = 3 * vineIndex + 63;
        for (var x = 9; x <= 26; x++, flowerSeed += 7)
        {
            var y = row + RoundHalfUp(MathF.Sin(1.7f * vineIndex + 0.7f * x) * 1.2f);
            grid.Dot(x, y, (vineIndex + x) % 4 == 0 ? VineLight : Vine);
            grid.Dot(x, y + 1, Vine);
            if (flowerSeed % 11 == 0) grid.Dot(x, y - 1, Flower);
        }
    }

    /// <summary>Paints what the shrine always consists of: steps, two pillars with unlit lamps, and the standing stone with its leaf.</summary>
    private static void PaintShrineWithoutVines(Grid grid)
    {
        // The steps.
        PaintStoneBlock(grid, 1, 35, 34, 2);
        PaintStoneBlock(grid, 3, 32, 30, 3);
        PaintStoneBlock(grid, 9, 27, 18, 5);
        // The pillars.
        foreach (var x in (int[])[3, 29])
        {
            grid.Rect(x, 15, 4, 17, Stone);
            grid.Rect(x, 15, 1, 17, Light);
            grid.Rect(x + 3, 15, 1, 17, Shadow);
            PaintStoneBlock(grid, x - 1, 12, 6, 3);
            PaintStoneBlock(grid, x - 1, 30, 6, 2);
            grid.Rect(x + 1, 18, 2, 3, Lamp);
        }
        // The standing stone.
        grid.Rect(13, 3, 10, 1, Light);
        grid.Rect(12, 4, 12, 1, Stone);
        grid.Rect(11, 5, 14, 22, Stone);
        grid.Rect(11, 5, 1, 22, Light);
        grid.Rect(12, 4, 1, 6, Light);
        grid.Rect(24, 5, 1, 22, Shadow);
        grid.Rect(23, 4, 1, 23, Shadow);
        // The carved leaf.
        for (var y = 0; y < LeafRows.Length; y++)
            for (var x = 0; x < LeafRows[y].Length; x++)
                if (LeafRows[y][x] == '#') grid.Dot(14 + x, 8 + y, y < 10 ? Carving : CarvingShadow);
        PaintMoss(grid, 17, 3, width: 5);
        PaintMoss(grid, 11, 23, width: 3);
        PaintMoss(grid, 28, 12, width: 4);
        PaintMoss(grid, 2, 32, width: 5);
        PaintMoss(grid, 26, 35, width: 7);
    }

    /// <summary>Paints a block of stone with a lit upper edge and a dark lower edge.</summary>
    private static void PaintStoneBlock(Grid grid, int x, int y, int w, int h)
    {
        grid.Rect(x, y, w, h, Stone);
        grid.Rect(x, y, w, 1, Light);
        grid.Rect(x, y + h - 1, w, 1, Shadow);
    }

    private static void PaintMoss(Grid grid, int x, int y, int width)
    {
        grid.Rect(x, y, width, 1, Moss);
        grid.Rect(x + 1, y + 1, width - 2, 1, MossShadow);
        grid.Dot(x + 1, y + 2, MossShadow);
    }

    /// <summary>Paints the light of the carved leaf and the lamps.</summary>
    private static void PaintLeafAndLampGlow(Grid grid)
    {
        for (var y = 0; y < LeafRows.Length; y++)
            for (var x = 0; x < LeafRows[y].Length; x++)
                if (LeafRows[y][x] == '#') grid.Dot(14 + x, 8 + y, Glow);
        grid.Rect(4, 18, 2, 3, Glow);
        grid.Rect(30, 18, 2, 3, Glow);
    }

    private static Action<Grid> GetSpiritPainter(bool isFrost) => grid =>
    {
        // The round body of the spirit, with a highlight.
        for (var y = 0; y < grid.H; y++)
            for (var x = 0; x < grid.W; x++)
                if (new System.Numerics.Vector2(x - 8, 1.08f * (y - 11)).Length() <= 6.2f) grid.Dot(x, y, y < 14 ? Body : BodyShadow);
        grid.Rect(5, 7, 3, 2, BodyLight);
        grid.Dot(4, 9, BodyLight);
        // The eyes.
        grid.Rect(5, 10, 1, 2, Eye);
        grid.Rect(11, 10, 1, 2, Eye);
        if (isFrost)
        {
            // Three icicles.
            grid.Rect(5, 3, 1, 3, Icicle);
            grid.Rect(11, 3, 1, 3, Icicle);
            grid.Rect(8, 1, 1, 5, Icicle);
            grid.Dot(8, 0, IcicleTip);
            grid.Dot(5, 2, IcicleTip);
            grid.Dot(11, 2, IcicleTip);
            return;
        }
        // The forest spirit has a sprout with leaves on its head.
        grid.Rect(8, 3, 1, 3, Stem);
        grid.Rect(5, 2, 3, 2, Leaf);
        grid.Rect(9, 1, 3, 2, Leaf);
        grid.Dot(4, 3, Leaf);
        grid.Dot(12, 2, Leaf);
    };

    private static void PaintStump(Grid grid)
    {
        // Grass, then the stump.
        grid.Rect(1, 4, 12, 1, Grass);
        grid.Dot(2, 3, Grass);
        grid.Dot(11, 3, Grass);
        grid.Rect(4, 1, 6, 3, Bark);
        grid.Rect(3, 4, 8, 1, Bark);
        grid.Rect(4, 1, 6, 1, Light);
        grid.Dot(5, 3, Light);
    }

    private static void PaintSmallLeaf(Grid grid) => PaintRowsWithVeins(grid, LeafIconRows, spacing: 5);

    /// <summary>Paints the "#" pixels of a leaf or snowflake. Darker pixels along its diagonals look like veins.</summary>
    private static void PaintRowsWithVeins(Grid grid, string[] rows, int spacing)
    {
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
                if (rows[y][x] == '#') grid.Dot(x, y, (x + y) % spacing == 0 ? Dark : Light);
    }
}
