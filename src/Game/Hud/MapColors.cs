using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

/// <summary>The colour of each cell on the minimap and on the large map.</summary>
public static class MapColors
{
    private const byte FloorCellKind = 1, FirstWallCellKind = 2, FirstOreCellKind = 64;

    public static readonly Pixel Floor = Hex("#F3E3C2"), Rock = Hex("#2E2636");

    private static readonly Pixel[] ColorsByCellKind = MakeColors();

    public static Pixel Of(in CellData c) => ColorsByCellKind[GetCellKind(c)];

    public static Pixel Of(byte cellKind) => ColorsByCellKind[cellKind];

    /// <summary>Returns the kind of a cell, which decides its colour. Never 0, because MapCells uses 0 for "not computed yet".</summary>
    public static byte GetCellKind(in CellData c)
    {
        if (!c.IsSolid) return FloorCellKind;
        var hasOreColor = c.Ore > 0 && c.Ore <= MaterialCatalog.HighestOreTier && ColorsByCellKind[FirstOreCellKind + c.Ore].A > 0;
        return hasOreColor ? (byte)(FirstOreCellKind + c.Ore) : (byte)(FirstWallCellKind + c.Type);
    }

    private static Pixel[] MakeColors()
    {
        // First comes the floor, then a kind for each type of wall, then one for each tier of ore.
        var colors = new Pixel[256];
        // Walls without a colour of their own look like rock.
        Array.Fill(colors, Rock, FirstWallCellKind, FirstOreCellKind - FirstWallCellKind);
        colors[FloorCellKind] = Floor;
        foreach (var (type, color) in ((WallType, string)[])
        [
            (WallType.Dirt, "#B28A65"), (WallType.Stone, "#8D8C9E"), (WallType.Moss, "#6F8A5C"), (WallType.Honey, "#E8A83E"),
            (WallType.Sand, "#D9B77A"), (WallType.Ice, "#9FD6EE"), (WallType.Lava, "#5A2E34"), (WallType.Quartz, "#8F7FC4"),
        ]) colors[FirstWallCellKind + (int)type] = Hex(color);
        for (var tier = 1; tier <= MaterialCatalog.HighestOreTier; tier++)
            colors[FirstOreCellKind + tier] = MaterialCatalog.Ore(tier)?.Color.ToPixel() ?? default;
        return colors;
    }

    private static Pixel Hex(string text) => Color.Parse(text).ToPixel();
}
