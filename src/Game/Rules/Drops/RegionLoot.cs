using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>The wall material and the ores that loot of a region contains. Each is returned as a material key.</summary>
public static class RegionLoot
{
    private const float DeepOreChance = 0.3f;

    /// <summary>Returns the material of the region's most common walls.</summary>
    public static string GetWallMaterial(RegionDef region) => MaterialCatalog.FromWall(region.WallA) ?? "stone";

    /// <summary>Returns the region's common ore or, less often, its best one. Null when the region has no ore.</summary>
    public static string? RollOre(RegionDef region) =>
        region.OreDeep != 0 && Rand.Gameplay.RollChance(DeepOreChance) ? GetDeepOre(region) : GetCommonOre(region);

    public static string? GetCommonOre(RegionDef region) => MaterialCatalog.Ore(region.OreOuter)?.Key;

    /// <summary>Returns the region's best ore, which grows deep inside. Regions without one return their common ore.</summary>
    public static string? GetDeepOre(RegionDef region) => MaterialCatalog.Ore(region.OreDeep)?.Key ?? GetCommonOre(region);
}
