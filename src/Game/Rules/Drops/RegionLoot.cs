using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>The materials that a region is made of.</summary>
public static class RegionLoot
{
    private const float DeepOreChance = 0.3f;

    /// <summary>Of its walls.</summary>
    public static string Wall(RegionDef region) => MaterialCatalog.FromWall(region.WallA) ?? "stone";

    /// <summary>Its common ore, or now and then the one of its depths; null where none grows.</summary>
    public static string? Ore(RegionDef region) =>
        region.OreDeep != 0 && Rand.Rules.RollChance(DeepOreChance) ? GetDeepOre(region) : GetCommonOre(region);

    public static string? GetCommonOre(RegionDef region) => MaterialCatalog.Ore(region.OreOuter)?.Key;

    /// <summary>Its best ore.</summary>
    public static string? GetDeepOre(RegionDef region) => MaterialCatalog.Ore(region.OreDeep)?.Key ?? GetCommonOre(region);
}
