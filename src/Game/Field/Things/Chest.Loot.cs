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
    private ChestBalance.Row LootRow => Kind switch
    {
        'J' => ChestBalance.Barrel,
        'B' => BigDen ? ChestBalance.BigDen : ChestBalance.Den,
        _ => Rich ? ChestBalance.Rich : ChestBalance.Plain,
    };

    private static int RollCount((int Min, int Max) range) => Rand.Rules.NextInt(range.Min, range.Max + 1);

    private void GiveLoot(GameField field)
    {
        var (row, region, rewards) = (LootRow, GetRegion(field), new Haul(field, Pos));
        if (Rand.Rules.RollChance(row.Staff)) rewards.Add(StaffBalance.MakeFor(region.Id, hard: false));
        if (Rand.Rules.RollChance(row.OreChance)) rewards.Add(row.PickOre(region), RollCount(row.Ore));
        rewards.Add(RegionLoot.Wall(region), RollCount(row.Wall));
        if (Rand.Rules.RollChance(row.FeatherChance)) rewards.AddFeathers(RollCount(row.Feathers));
        rewards.Show();
    }

    private RegionDef GetRegion(GameField field)
    {
        var cell = CellPos.FromPoint(Pos);
        return WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y));
    }
}
