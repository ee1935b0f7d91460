using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>The contents of chests and barrels. Amounts are ranges that include both ends.</summary>
public static class ChestBalance
{
    /// <summary>An ordinary chest.</summary>
    public static readonly Row Plain = new(Wall: (3, 5), Ore: (2, 4), RegionLoot.Ore) { FeatherChance = 0.1f };

    public static readonly Row Rich = new(Wall: (6, 10), Ore: (4, 6), RegionLoot.Ore)
    {
        FeatherChance = 0.3f,
        Staff = StaffBalance.DropRich,
    };

    /// <summary>The chest of a monster den.</summary>
    public static readonly Row Den = new(Wall: (8, 12), Ore: (5, 8), RegionLoot.GetDeepOre)
    {
        FeatherChance = 0.5f,
        Feathers = (1, 2),
        Staff = StaffBalance.DropBig,
    };

    public static readonly Row BigDen = Den with { Staff = StaffBalance.DropBigDen };

    public static readonly Row Barrel = new(Wall: (2, 3), Ore: (1, 2), RegionLoot.GetCommonOre) { OreChance = 0.5f };

    /// <summary>The contents of one kind of chest. Chances are shares: 0.1 is 10 %.</summary>
    /// <param name="Wall">Amount of the region's wall material.</param>
    /// <param name="Ore">Amount of ore. Regions without ore have none.</param>
    /// <param name="PickOre">Returns the key of the ore that a chest in this region contains, null for none.</param>
    public sealed record Row((int Min, int Max) Wall, (int Min, int Max) Ore, Func<RegionDef, string?> PickOre)
    {
        public float OreChance { get; init; } = 1;

        public float FeatherChance { get; init; }

        /// <summary>Number of feathers, if the chest contains any.</summary>
        public (int Min, int Max) Feathers { get; init; } = (1, 1);

        /// <summary>Chance of a magic staff.</summary>
        public float Staff { get; init; }
    }
}
