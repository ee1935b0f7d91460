using Lampwarren.Engine.Scenes;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>Content of a chest in a house. Gems and feathers are the same for all of them; the materials depend on the region.</summary>
/// <param name="Ore">Key of the ore, null when the region has none.</param>
/// <param name="Wall">Key of the wall material.</param>
/// <param name="WallN">Number of units of the wall material.</param>
public sealed record HouseLoot(string? Ore, int OreN, string Wall, int WallN)
{
    public const int Gems = 5, Feathers = 2;

    public static HouseLoot Roll(RegionDef region) =>
        new(RegionLoot.RollOre(region), 3 * Rand.Gameplay.NextInt(2, 5), RegionLoot.GetWallMaterial(region), 10 * Rand.Gameplay.NextInt(3, 6));
}
