using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;
using SkiaSharp;

namespace Lampwarren.Tools.Map;

/// <summary>
/// A picture of the world with a dot for each cell, coloured by region, wall, ore, floor and what stands there.
/// </summary>
internal static class WorldPicture
{
    private static readonly SKColor[] Ores =
    [
        default, 0xffffffff, 0xffff8a3c, 0xffffd23c, 0xff5cff6c, 0xffff5ad0, 0xff3ce0ff, 0xffc07cff, 0xffff4c4c,
        0xffffa0ff, 0xffffffff,
    ];

    public static void Write(string file, int seed, CellRect cells, int scale)
    {
        var generator = new WorldGenerator(seed, new(1000, 1000), 8);
        var dots = new SKColor[cells.W * cells.H];
        for (var i = 0; i < dots.Length; i++)
            dots[i] = Colour(generator, cells.X + i % cells.W, cells.Y + cells.H - 1 - i / cells.W);
        using var small = new SKBitmap(cells.W, cells.H) { Pixels = dots };
        using var bitmap = small.Resize(new SKSizeI(cells.W * scale, cells.H * scale), SKSamplingOptions.Default);
        using var stream = File.Create(file);
        bitmap.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    private static SKColor Colour(WorldGenerator generator, int x, int y)
    {
        var cell = generator.BaseCell(x, y);
        var tint = WorldRegions.Get(generator.RegionAt(x, y)).Tint;
        if (cell.IsOre) return Ores[cell.Ore];
        if (cell.IsSolid) return Of(Color.Lerp(WallMaterials.Front(cell.Type), tint, 0.2f));
        if (generator.Sites.SiteOf(x, y)?.Objs.Find(o => o.X == x && o.Y == y) is { } thing) return Of(thing);
        return cell.FloorKind switch
        {
            FloorKind.Wood => 0xffd8a060,
            FloorKind.Water => 0xff2f6ad8,
            FloorKind.Lava => 0xffff6a1c,
            FloorKind.Ice => 0xffd8f4ff,
            FloorKind.Jelly => 0xff7ad84c,
            _ => Of(tint.Shade(0.16f)),
        };
    }

    private static SKColor Of(FieldSites.Obj thing) => thing.Ch switch
    {
        'o' or 'E' or 'n' => 0xffff2c2c,
        _ => 0xfffff08c,
    };

    private static SKColor Of(Color colour)
    {
        var dot = colour.ToPixel();
        return new(dot.R, dot.G, dot.B);
    }
}
