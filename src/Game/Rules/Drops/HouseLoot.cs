using Lampwarren.Engine.Scenes;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>What a chest in a house offers, besides gems and feathers.</summary>
/// <param name="Ore">Null where none grows.</param>
public sealed record HouseLoot(string? Ore, int OreN, string Wall, int WallN)
{
    public const int Gems = 5, Feathers = 2;

    public static HouseLoot Roll(RegionDef region) =>
        new(RegionLoot.Ore(region), 3 * Rand.Rules.NextInt(2, 5), RegionLoot.Wall(region), 10 * Rand.Rules.NextInt(3, 6));
}
