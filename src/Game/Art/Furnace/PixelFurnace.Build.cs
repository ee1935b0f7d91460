namespace Lampwarren.Game.Art.Furnace;

// Paints the parts of the furnace, from the top to the bottom. Higher tiers have better materials and more parts.
public static partial class PixelFurnace
{
    private static PixelGrid GetGrid(int tier)
    {
        if (GridsByTier.TryGetValue(tier, out var known)) return known;
        var grid = new PixelGrid();
        var trim = tier == 1 ? DarkIron : Copper;
        PaintChimney(grid, tier);
        PaintBody(grid, tier, trim);
        grid.FirePixels = PaintMouth(grid, trim);
        // The base is a block of small bricks.
        Fill(grid, CreateRectTest(5, 35, 29, 39), DarkStone, ShadeBox(5, 35, 29, 39),
            CreateBrickPattern(brickWidth: 5, brickHeight: 3, lightBrickShare: 0.05f));
        // The spout, the mould below it, and the molten metal in the mould, which glows blue in two tones.
        Fill(grid, CreatePolygonTest((26, 26.5f), (31.5f, 28.2f), (31.5f, 30), (26, 29.6f)), trim, static (_, y) => y < 28 ? Light : Shaded);
        Fill(grid, CreateRectTest(27, 36, 32, 38), Coal, ShadeBox(27, 36, 32, 38));
        foreach (var x in IngotX) SetPixel(grid, x, IngotY, GlowingBlue[x % 2]);
        // From the third tier on, the furnace has bellows instead of a heap of coal.
        if (tier >= 3) PaintBellows(grid);
        else PaintCoalPile(grid, centreX: 3.6f);
        Outline(grid, darkness: 0.62f);
        return GridsByTier[tier] = grid;
    }

    private static void PaintChimney(PixelGrid grid, int tier)
    {
        Fill(grid, CreateRectTest(14, 0, 19, 6), DarkIron, ShadePillar(14, 19));
        Fill(grid, CreateRectTest(13, 0, 20, 1), tier == 4 ? Gold : Iron, ShadeBox(13, 0, 20, 1));
        var hood = CreatePolygonTest((10, 6), (24, 6), (27, 12.5f), (7, 12.5f));
        FillWithPillarShading(grid, hood, DarkIron);
        if (tier == 4) FillWithPillarShading(grid, (x, y) => y < 8 && hood(x, y), Gold);
    }

    private static void PaintBody(PixelGrid grid, int tier, int[] trim)
    {
        var body = CreatePolygonTest((8, 12), (26, 12), (27.6f, 35.5f), (6.4f, 35.5f));
        // The iron looks rough, because some of its pixels are one tone darker.
        FillWithPillarShading(grid, body, Iron, static (x, y, tone, tones) => tones[Hash(x, y, seed: 3) < 0.05f ? Math.Min(tone + 1, Dark) : tone]);
        // Metal bands. Every third pixel of their upper row is a bright rivet.
        foreach (var top in tier >= 3 ? (int[])[13, 19, 33] : [13, 33])
        {
            var band = CreateRectTest(0, top, W - 1, top + 1);
            FillWithPillarShading(grid, (x, y) => band(x, y) && body(x, y), trim,
                (x, y, tone, tones) => x % 3 == 0 && y == top ? Mix(tones[Light], 0xffffff, share: 0.35f) : tones[tone]);
        }
        if (tier < 4) return;
        // A gem of 2 × 2 pixels. It becomes darker towards the lower right.
        for (var i = 0; i < 4; i++) SetPixel(grid, 16 + i % 2, 13 + i / 2, GlowingBlue[i % 2 + i / 2]);
    }

    private static List<(int X, int Y)> PaintMouth(PixelGrid grid, int[] frameTones)
    {
        // The mouth is an arch with a frame of metal. Its pixels are returned, because the fire burns there.
        var arch = CreateArchTest(MouthCx, MouthRx, cy: 26.5f, ry: 3.6f, bottom: 31.9f);
        // The frame adds a pixel at both sides, a row above and a row below. The upper row has no corners, so that the frame looks round.
        InsideTest widerArch = (x, y) => arch(x - 1, y) || arch(x, y) || arch(x + 1, y);
        InsideTest archWithFrame = (x, y) => widerArch(x, y) || arch(x, y + 1) || widerArch(x, y - 1);
        Fill(grid, (x, y) => archWithFrame(x, y) && !arch(x, y), frameTones, getTone: static (x, _) => x < MouthCx ? Light : Shaded);
        // A dark line around the frame.
        foreach (var (x, y) in GetPixelsAround(archWithFrame, lastRow: 32)) SetPixel(grid, x, y, DarkIron[Dark]);
        // Rivets in the corners.
        foreach (var (x, y) in ((int, int)[])[(11, 23), (22, 23), (11, 32), (22, 32)]) SetPixel(grid, x, y, 0xd8dce8);
        var firePixels = GetPixelsIn(arch);
        foreach (var (x, y) in firePixels) SetPixel(grid, x, y, FireColors[0]);
        return firePixels;
    }

    private static void PaintBellows(PixelGrid grid)
    {
        Fill(grid, CreateEllipseTest(3.4f, 29.5f, 3.2f, 2.6f), Leather, ShadeBall(3.4f, 29.5f, 3.2f, 2.6f),
            static (x, _, tone, tones) => tones[x % 2 == 0 ? Math.Min(tone + 1, Dark) : tone]);
        Fill(grid, CreateRectTest(0, 26, 5, 26), Wood, ShadeBox(0, 26, 5, 26));
        Fill(grid, CreateRectTest(0, 33, 5, 33), Wood, ShadeBox(0, 33, 5, 33));
        Fill(grid, CreateRectTest(6, 29, 7, 30), Copper);
    }

    private static void PaintCoalPile(PixelGrid grid, float centreX)
    {
        Fill(grid, CreateEllipseTest(centreX, 38.6f, 3.3f, 2.1f), Coal, ShadeBall(centreX, 38.6f, 3.3f, 2.1f));
        Fill(grid, CreateEllipseTest(centreX + 1.6f, 37.4f, 1.8f, 1.4f), Coal, ShadeBall(centreX + 1.6f, 37.4f, 1.8f, 1.4f));
    }
}
