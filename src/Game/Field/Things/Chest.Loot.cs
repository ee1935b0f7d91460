/*
 * Rolls the loot of a chest or barrel that BreakOpen opens: Contents picks the balance table,
 * GetRegion finds the region whose materials it holds, and GiveLoot collects the results in one
 * bundle for the bag.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

// What a chest contains.
public sealed partial class Chest
{
    /// <summary>
    /// BigDen is set for every chest on a big site, so it counts only for the den kind: a barrel
    /// there still uses Barrel.
    /// </summary>
    private ChestBalance.ChestContents Contents => Kind switch
    {
        Barrel => ChestBalance.Barrel,
        DenOrBossChest => BigDen ? ChestBalance.BigDen : ChestBalance.Den,
        _ => Rich ? ChestBalance.Rich : ChestBalance.Plain,
    };

    /// <summary>
    /// Max is a possible result too: (2, 4) gives 2, 3 or 4.
    /// </summary>
    private static int RollCount((int Min, int Max) range) => Rand.Gameplay.NextInt(range.Min, range.Max + 1);

    private void GiveLoot(GameField field)
    {
        var (contents, region, rewards) = (Contents, GetRegion(field), new LootBundle(field, Pos));
        if (Rand.Gameplay.RollChance(contents.StaffChance)) rewards.Add(StaffBalance.MakeFor(region.Id, isHard: false));
        if (Rand.Gameplay.RollChance(contents.OreChance)) rewards.Add(contents.ChooseOre(region), RollCount(contents.OreAmount));
        rewards.Add(RegionLoot.GetWallMaterial(region), RollCount(contents.WallMaterialAmount));
        if (Rand.Gameplay.RollChance(contents.FeatherChance)) rewards.AddFeathers(RollCount(contents.FeatherCount));
        rewards.SendToBag();
    }

    private RegionDef GetRegion(GameField field)
    {
        var cell = CellPos.FromPoint(Pos);
        return WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y));
    }
}
