using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

// What is inside.
public sealed partial class Chest
{
    private ChestBalance.Row Row => Kind switch
    {
        'J' => ChestBalance.Barrel,
        'B' => BigDen ? ChestBalance.BigDen : ChestBalance.Den,
        _ => Rich ? ChestBalance.Rich : ChestBalance.Plain,
    };

    private static int Roll((int Min, int Max) n) => Rand.Rules.NextInt(n.Min, n.Max + 1);

    private void Pay(GameField field)
    {
        var (row, region, haul) = (Row, RegionHere(field), new Haul(field, Pos));
        if (Rand.Rules.RollChance(row.Staff)) haul.Add(StaffBalance.MakeFor(region.Id, hard: false));
        if (Rand.Rules.RollChance(row.OreChance)) haul.Add(row.PickOre(region), Roll(row.Ore));
        haul.Add(RegionLoot.Wall(region), Roll(row.Wall));
        if (Rand.Rules.RollChance(row.FeatherChance)) haul.AddFeathers(Roll(row.Feathers));
        haul.Show();
    }

    private RegionDef RegionHere(GameField field)
    {
        var cell = CellPos.FromPoint(Pos);
        return WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y));
    }
}
