using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

/// <summary>The colour of a cell on every map.</summary>
public static class MapColors
{
    public static readonly Pixel Floor = Hex("#F3E3C2");
    public static readonly Pixel Rock = Hex("#2E2636");

    private static readonly Pixel[] Walls = MakeWalls();
    private static readonly Pixel[] Ores = MakeOres();

    public static Pixel Of(in CellData c)
    {
        if (!c.IsSolid) return Floor;
        return c.Ore > 0 && c.Ore < Ores.Length && Ores[c.Ore].A > 0 ? Ores[c.Ore] : Walls[(int)c.Type];
    }

    private static Pixel[] MakeWalls()
    {
        var walls = new Pixel[256];
        Array.Fill(walls, Rock);
        foreach (var (type, color) in ((WallType, string)[])
        [
            (WallType.Dirt, "#B28A65"), (WallType.Stone, "#8D8C9E"), (WallType.Moss, "#6F8A5C"), (WallType.Honey, "#E8A83E"),
            (WallType.Sand, "#D9B77A"), (WallType.Ice, "#9FD6EE"), (WallType.Lava, "#5A2E34"), (WallType.Quartz, "#8F7FC4"),
        ]) walls[(int)type] = Hex(color);
        return walls;
    }

    /// <summary>By tier; clear where no ore has it.</summary>
    private static Pixel[] MakeOres()
    {
        var ores = new Pixel[MaterialCatalog.TopTier + 1];
        for (var tier = 0; tier < ores.Length; tier++) ores[tier] = MaterialCatalog.Ore(tier)?.Color.ToPixel() ?? default;
        return ores;
    }

    private static Pixel Hex(string text) => Color.Parse(text).ToPixel();
}
