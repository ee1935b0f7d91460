/*
 * Handles two events that SpawnHero subscribes to: broken walls from the hero's miner, and kills
 * from Monster.Killed. Both handlers raise a counter in the save before they need the drops, so it
 * counts without them, too. FieldDrops decides what a wall leaves, but a monster's loot is rolled
 * here, gathered in a LootBundle and sent off in one go.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// Rewards for broken walls and killed monsters.
public sealed partial class GameField
{
    private void OnWallBroken(CellPos position, CellData brokenWall)
    {
        Save!.Data.Broken++;
        drops?.OnWallBroken(position, brokenWall);
    }

    private void OnMonsterKilled(Monster monster)
    {
        // Such a monster doesn't count as a kill, either.
        if (monster.NoLoot) return;
        Save!.Data.Kills++;
        Save.MarkDirty();
        if (drops == null || World == null) return;

        var position = monster.Position;
        var cell = CellPos.FromPoint(position);
        // The region in which the monster died decides the loot, not the hero's current Region.
        var region = WorldRegions.Get(World.Generator.RegionAt(cell.X, cell.Y));
        var elite = monster.grade == Grade.Elite;
        var loot = new LootBundle(this, position);
        if (elite)
        {
            loot.Add(RegionLoot.RollOre(region), MobDropBalance.EliteOre);
            loot.Add(RegionLoot.GetWallMaterial(region), Rand.Gameplay.NextInt(MobDropBalance.EliteWallMin, MobDropBalance.EliteWallMax + 1));
        }
        foreach (var key in MobDropBalance.Roll(monster.Object.Name, elite, region.Key)) loot.Add(key, count: 1);
        if (elite && Rand.Gameplay.RollChance(MobDropBalance.EliteFeather)) loot.AddFeathers(1);
        var staffChance = elite ? StaffBalance.DropElite : StaffBalance.DropMob;
        if (Rand.Gameplay.RollChance(staffChance)) loot.Add(StaffBalance.MakeFor(region.Id, isHard: false));
        loot.SendToBag();
    }
}
