using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// What broken walls and killed monsters give.
public sealed partial class GameField
{
    private void OnWallBroken(CellPos cell, CellData before)
    {
        Save!.Data.Broken++;
        drops?.OnWallBroken(cell, before);
    }

    private void OnMonsterKilled(Monster monster)
    {
        if (monster.NoLoot) return;
        Save!.Data.Kills++;
        Save.MarkDirty();
        if (drops == null || World == null) return;

        var at = monster.Position;
        var cell = CellPos.FromPoint(at);
        var region = WorldRegions.Get(World.Generator.RegionAt(cell.X, cell.Y));
        var elite = monster.grade == Grade.Elite;
        var haul = new Haul(this, at);
        if (elite)
        {
            haul.Add(RegionLoot.Ore(region), MobDropBalance.EliteOre);
            haul.Add(RegionLoot.Wall(region), Rand.Rules.NextInt(MobDropBalance.EliteWallMin, MobDropBalance.EliteWallMax + 1));
        }
        foreach (var key in MobDropBalance.Roll(monster.Object.Name, elite, region.Key)) haul.Add(key, 1);
        if (elite && Rand.Rules.RollChance(MobDropBalance.EliteFeather)) haul.AddFeathers(1);
        if (Rand.Rules.RollChance(elite ? StaffBalance.DropElite : StaffBalance.DropMob)) haul.Add(StaffBalance.MakeFor(region.Id, hard: false));
        haul.Show();
    }
}
