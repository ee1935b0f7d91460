using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using SkiaSharp;

namespace Lampwarren.Tools.Map;

/// <summary>Draws a map of the cave. The colour of each cell shows its ore, wall, monster, chest or floor.</summary>
internal static class WorldPicture
{
    // By the ore's tier. Tier 0 means that there is no ore.
    private static readonly SKColor[] OreColours =
    [
        default, 0xffffffff, 0xffff8a3c, 0xffffd23c, 0xff5cff6c, 0xffff5ad0, 0xff3ce0ff, 0xffc07cff, 0xffff4c4c,
        0xffffa0ff, 0xffffffff,
    ];

    // These letters stand for enemies in the plan of a site, such as a den. All other letters are chests and barrels.
    private const char MonsterLetterInSitePlan = 'o', EliteLetterInSitePlan = 'E', NestLetterInSitePlan = 'n';

    private static readonly SKColor EnemyColour = 0xffff2c2c, ChestColour = 0xfffff08c;

    /// <param name="scale">Width and height of a cell in pixels.</param>
    public static void Write(string path, int seed, CellRect cells, int scale)
    {
        var generator = new WorldGenerator(seed, CellPos.FromPoint(WorldGenerator.CampCenter), campSize: 8);
        var pixels = new SKColor[cells.Width * cells.Height];
        // The first row of the picture is its top, which shows the cells with the highest Y.
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = GetColour(generator, cells.X + i % cells.Width, cells.Y + cells.Height - 1 - i / cells.Width);
        using var small = new SKBitmap(cells.Width, cells.Height) { Pixels = pixels };
        using var bitmap = small.Resize(new SKSizeI(cells.Width * scale, cells.Height * scale), SKSamplingOptions.Default);
        using var stream = File.Create(path);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    private static SKColor GetColour(WorldGenerator generator, int x, int y)
    {
        var generatedCell = generator.BaseCell(x, y);
        var tint = WorldRegions.Get(generator.RegionAt(x, y)).Tint;
        if (generatedCell.IsOre) return OreColours[generatedCell.Ore];
        if (generatedCell.IsSolid) return ToSkia(Color.Lerp(WallMaterials.Front(generatedCell.Type), tint, 0.2f));
        if (generator.Sites.SiteOf(x, y)?.Objs.Find(o => o.X == x && o.Y == y) is { Ch: var letterInSitePlan })
            return letterInSitePlan is MonsterLetterInSitePlan or EliteLetterInSitePlan or NestLetterInSitePlan ? EnemyColour : ChestColour;
        return generatedCell.FloorKind switch
        {
            FloorKind.Wood => 0xffd8a060,
            FloorKind.Water => 0xff2f6ad8,
            FloorKind.Lava => 0xffff6a1c,
            FloorKind.Ice => 0xffd8f4ff,
            FloorKind.Jelly => 0xff7ad84c,
            _ => ToSkia(tint.Shade(0.16f)),
        };
    }

    private static SKColor ToSkia(Color colour)
    {
        var pixel = colour.ToPixel();
        return new(pixel.R, pixel.G, pixel.B);
    }
}
