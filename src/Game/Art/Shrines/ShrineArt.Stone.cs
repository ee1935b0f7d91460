using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Shrines;

// The shrines of the frost, crystal and hell regions. The origin is the upper left corner, y points down, and the unit is one pixel.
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

    private static void PaintFlake(Grid grid) => PaintRowsWithVeins(grid, FlakeRows, spacing: 4);

    private static void PaintFrostPedestal(Grid grid)
    {
        PaintStep(grid, x: 1, y: 11, width: 28, height: 4);
        PaintStep(grid, 5, 6, 20, 5);
        PaintStep(grid, 9, 1, 12, 5);
        // Patches of ice.
        foreach (var (x, y, w) in ((int, int, int)[])[(2, 11, 5), (21, 11, 3), (6, 6, 3), (19, 6, 5), (10, 1, 4), (16, 1, 3)])
        {
            grid.Rect(x, y, w, 1, Ice);
            grid.Dot(x + 1, y + 1, Ice);
        }
        grid.Dot(20, 8, Ice);
    }

    private static void PaintHeartJewel(Grid grid)
    {
        // The heart of the frost shrine, a jewel with four facets. Its pixels are letters of the palette, from 'a' (lightest) to 'd' (darkest).
        for (var y = 0; y < 20; y++)
        {
            var halfWidth = y <= 7 ? RoundHalfUp(0.85f * y) : RoundHalfUp(0.58f * (19 - y));
            for (var x = 7 - halfWidth; x <= halfWidth + 6; x++) grid.Dot(x, y, GetFacet(x > 6, y > 7));
        }
        // The highlight.
        grid.Rect(5, 3, 1, 5, 'a');
        grid.Rect(4, 6, 1, 3, 'a');
        grid.Dot(6, 2, 'a');

        static char GetFacet(bool isRight, bool isLower)
        {
            if (isRight && isLower) return 'd';
            return isRight || isLower ? 'c' : 'b';
        }
    }

    private static void PaintAltar(Grid grid)
    {
        PaintAltarSteps(grid);
        // The large crystal: a lit left half and a dark right half. It is pointed at the top and gets a little narrower towards the foot.
        for (var i = 0; i <= 26; i++)
        {
            var halfWidth = i <= 5 ? RoundHalfUp(0.9f * i) : 6 - RoundHalfUp(0.04f * (i - 6));
            grid.Rect(16 - halfWidth, i + 2, halfWidth, 1, i < 6 ? CrystalLight : Crystal);
            grid.Rect(16, i + 2, halfWidth, 1, CrystalShadow);
        }
        // Highlight and glowing core of the crystal.
        grid.Rect(13, 12, 2, 12, CrystalLight);
        grid.Rect(14, 15, 4, 5, Glow);
        grid.Rect(15, 14, 2, 7, Glow);
        PaintShard(grid, 7, 22, height: 5);
        PaintShard(grid, 24, 21, height: 6);
        PaintShard(grid, 10, 25, height: 3);
    }

    private static void PaintBrokenAltar(Grid grid)
    {
        PaintAltarSteps(grid);
        // The remains of the altar's large crystal, which is broken.
        grid.Rect(11, 27, 10, 2, CrystalShadow);
        grid.Rect(12, 25, 3, 3, Crystal);
        grid.Dot(12, 24, CrystalLight);
        grid.Rect(17, 26, 3, 2, Crystal);
        grid.Dot(17, 25, CrystalLight);
        grid.Rect(14, 27, 3, 2, Dark);
        grid.Dot(15, 28, Glow);
        PaintShard(grid, 6, 27, height: 2);
        PaintShard(grid, 23, 26, height: 3);
        PaintShard(grid, 2, 31, height: 3);
        PaintShard(grid, 28, 32, height: 2);
    }

    private static void PaintAltarPedestal(Grid grid)
    {
        // Two steps, and on them a dark bowl with the stump of a glowing crystal.
        PaintStep(grid, 1, 8, 30, 5);
        PaintStep(grid, 5, 3, 22, 5);
        grid.Rect(11, 1, 10, 3, Dark);
        grid.Rect(12, 1, 8, 1, Shadow);
        grid.Rect(14, 2, 4, 1, Crystal);
        grid.Rect(15, 1, 2, 3, Glow);
        grid.Dot(15, 1, CrystalLight);
    }

    private static void PaintAltarSteps(Grid grid)
    {
        PaintStep(grid, 1, 34, 30, 8);
        PaintStep(grid, 5, 29, 22, 5);
    }

    /// <summary>Paints a stone step with a lit upper edge and a dark lower part.</summary>
    private static void PaintStep(Grid grid, int x, int y, int width, int height)
    {
        grid.Rect(x, y, width, height, Stone);
        grid.Rect(x, y, width, 1, Light);
        grid.Rect(x, y + height - (height + 2) / 4, width, (height + 2) / 4, Shadow);
    }

    private static void PaintShard(Grid grid, int x, int y, int height)
    {
        grid.Rect(x, y, 2, height, Crystal);
        grid.Rect(x + 2, y + 1, 1, height - 1, CrystalShadow);
        grid.Dot(x, y, CrystalLight);
    }

    private static void PaintCrystalTorch(Grid grid)
    {
        // The torch's foot, its pillar with a rune, and its bowl.
        PaintStep(grid, 2, 21, 10, 2);
        grid.Rect(5, 12, 4, 9, Stone);
        grid.Rect(5, 12, 1, 9, Light);
        grid.Rect(8, 12, 1, 9, Shadow);
        grid.Rect(6, 15, 2, 2, Glow);
        grid.Rect(2, 9, 10, 2, Stone);
        grid.Rect(2, 9, 10, 1, Light);
        grid.Rect(3, 11, 8, 1, Stone);
        grid.Rect(4, 12, 6, 1, Shadow);
        // Three crystals in the bowl.
        foreach (var (x, y) in ((int, int)[])[(3, 5), (6, 1), (9, 4)])
        {
            grid.Rect(x, y, 1, 9 - y, Crystal);
            grid.Rect(x, y, 1, 3, CrystalLight);
            grid.Rect(x + 1, y + 1, 1, 8 - y, CrystalShadow);
        }
    }

    private static void PaintCrystalSpike(Grid grid)
    {
        grid.Rect(3, 1, 1, 8, CrystalLight);
        grid.Rect(2, 3, 1, 6, Crystal);
        grid.Rect(4, 3, 1, 6, CrystalShadow);
        grid.Rect(1, 6, 1, 3, Crystal);
        grid.Rect(5, 5, 1, 4, CrystalShadow);
    }

    private static void PaintTorchIcon(Grid grid)
    {
        // The flame, then the torch.
        grid.Dot(5, 0, Flame);
        grid.Rect(4, 1, 2, 1, Flame);
        grid.Rect(3, 2, 4, 1, Flame);
        grid.Rect(2, 3, 6, 3, Flame);
        grid.Rect(4, 3, 2, 3, FlameCore);
        grid.Dot(5, 2, FlameCore);
        grid.Rect(1, 6, 8, 1, Light);
        grid.Rect(2, 7, 6, 1, Stone);
        grid.Rect(3, 8, 4, 1, Shadow);
        grid.Rect(4, 9, 2, 2, Stone);
        grid.Rect(3, 11, 4, 1, Light);
    }

    private static void PaintHellTorch(Grid grid)
    {
        // The foot.
        PaintStep(grid, x: 4, y: 18, width: 10, height: 3);
        // The pillar with glowing cracks.
        grid.Rect(6, 9, 6, 9, Stone);
        grid.Rect(6, 9, 1, 9, Light);
        grid.Rect(11, 9, 1, 9, Shadow);
        grid.Rect(8, 11, 1, 5, Ember);
        grid.Rect(10, 12, 1, 3, Ember);
        // The bowl with embers.
        grid.Rect(1, 3, 16, 3, Stone);
        grid.Rect(1, 3, 16, 1, Light);
        grid.Rect(2, 6, 14, 1, Stone);
        grid.Rect(4, 7, 10, 2, Shadow);
        grid.Rect(3, 2, 12, 2, Dark);
        foreach (var (x, w) in ((int, int)[])[(4, 2), (8, 3), (13, 1)]) grid.Rect(x, 2, w, 1, Ember);
        grid.Dot(7, 3, Ember);
        grid.Dot(12, 3, Ember);
    }

    private static void PaintHellPedestal(Grid grid)
    {
        // Two stone steps with a dark bowl on top.
        PaintStep(grid, x: 1, y: 8, width: 28, height: 5);
        PaintStep(grid, x: 4, y: 3, width: 22, height: 5);
        grid.Rect(7, 1, 16, 3, Dark);
        // Embers, then glowing cracks.
        foreach (var (x, y, w) in ((int, int, int)[])[(9, 2, 3), (14, 1, 2), (18, 2, 3), (13, 3, 2)]) grid.Rect(x, y, w, 1, Ember);
        foreach (var x in (int[])[5, 12, 17, 24]) grid.Rect(x, 10, 1, 2, Ember);
    }
}
