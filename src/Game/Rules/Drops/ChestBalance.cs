using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Drops;

/// <summary>The contents of chests and barrels. Amounts are ranges that include both ends.</summary>
public static class ChestBalance
{
    public static readonly ChestContents Plain = new(WallMaterialAmount: (3, 5), OreAmount: (2, 4), ChooseOre: RegionLoot.RollOre) { FeatherChance = 0.1f };

    public static readonly ChestContents Rich = new(WallMaterialAmount: (6, 10), OreAmount: (4, 6), ChooseOre: RegionLoot.RollOre)
    {
        FeatherChance = 0.3f,
        StaffChance = StaffBalance.DropRich,
    };

    public static readonly ChestContents Den = new(WallMaterialAmount: (8, 12), OreAmount: (5, 8), ChooseOre: RegionLoot.GetDeepOre)
    {
        FeatherChance = 0.5f,
        FeatherCount = (1, 2),
        StaffChance = StaffBalance.DropBig, // DropBigDen is the chance in a big den.
    };

    public static readonly ChestContents BigDen = Den with { StaffChance = StaffBalance.DropBigDen };

    public static readonly ChestContents Barrel = new(WallMaterialAmount: (2, 3), OreAmount: (1, 2), ChooseOre: RegionLoot.GetCommonOre) { OreChance = 0.5f };

    /// <summary>The contents of one kind of chest. Chances are shares: 0.1 is 10 %.</summary>
    /// <param name="ChooseOre">Returns the key of the ore that a chest in this region contains, null for none.</param>
    public sealed record ChestContents((int Min, int Max) WallMaterialAmount, (int Min, int Max) OreAmount, Func<RegionDef, string?> ChooseOre)
    {
        public float OreChance { get; init; } = 1;

        public float FeatherChance { get; init; }

        public (int Min, int Max) FeatherCount { get; init; } = (1, 1);

        public float StaffChance { get; init; }
    }
}
