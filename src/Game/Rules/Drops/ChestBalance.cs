using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>What chests and barrels hold. All amounts are ranges with both ends.</summary>
public static class ChestBalance
{
    public static readonly Row Plain = new(Wall: (3, 5), Ore: (2, 4), RegionLoot.Ore) { FeatherChance = 0.1f };

    public static readonly Row Rich = new(Wall: (6, 10), Ore: (4, 6), RegionLoot.Ore)
    {
        FeatherChance = 0.3f,
        Staff = StaffBalance.DropRich,
    };

    public static readonly Row Den = new(Wall: (8, 12), Ore: (5, 8), RegionLoot.GetDeepOre)
    {
        FeatherChance = 0.5f,
        Feathers = (1, 2),
        Staff = StaffBalance.DropBig,
    };

    public static readonly Row BigDen = Den with { Staff = StaffBalance.DropBigDen };

    public static readonly Row Barrel = new(Wall: (2, 3), Ore: (1, 2), RegionLoot.GetCommonOre) { OreChance = 0.5f };

    /// <param name="Wall">How much of the region's wall material.</param>
    /// <param name="Ore">How much ore, where any grows.</param>
    /// <param name="PickOre">Which one.</param>
    public sealed record Row((int Min, int Max) Wall, (int Min, int Max) Ore, Func<RegionDef, string?> PickOre)
    {
        public float OreChance { get; init; } = 1;

        public float FeatherChance { get; init; }

        public (int Min, int Max) Feathers { get; init; } = (1, 1);

        /// <summary>The chance of a magic staff.</summary>
        public float Staff { get; init; }
    }
}
