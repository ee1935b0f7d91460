using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// What broken walls and killed monsters give.
public sealed partial class GameField
{
    private const float DeepOreChance = 0.3f;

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
        var cell = CellPos.Of(at);
        var region = WorldRegions.Get(World.Generator.RegionAt(cell.X, cell.Y));
        var elite = monster.grade == Grade.Elite;
        // A new list each time: the show keeps it.
        var shown = new List<FieldLootShow.Reward>();
        if (elite)
        {
            Give(OreOf(region), MobDropBalance.EliteOre, at, shown);
            Give(MaterialCatalog.FromWall(region.WallA) ?? "stone",
                Rand.Rules.Int(MobDropBalance.EliteWallMin, MobDropBalance.EliteWallMax + 1), at, shown);
        }
        foreach (var key in MobDropBalance.Roll(monster.Object.Name, elite, region.Key)) Give(key, 1, at, shown);
        if (elite && Rand.Rules.Chance(MobDropBalance.EliteFeather) && UserDataManager.Instance.IsLoaded)
        {
            UserDataManager.Instance.Data.Currency.Feathers++;
            Save.MarkDirty();
            shown.Add(FieldLootShow.Reward.Feather(1));
        }
        drops.ShowLoot(at, shown, RollGear(elite, region.Id, at));
    }

    private static string? OreOf(RegionDef region)
    {
        var ore = MaterialCatalog.Ore(region.OreOuter)?.Key;
        return region.OreDeep != 0 && Rand.Rules.Chance(DeepOreChance) ? MaterialCatalog.Ore(region.OreDeep)?.Key ?? ore : ore;
    }

    /// <summary>What finds no room in the bag lies on the ground and isn't shown.</summary>
    private void Give(string? key, int n, Vector2 at, List<FieldLootShow.Reward> shown)
    {
        if (key == null) return;
        var kept = drops!.ReserveMat(key, n, at);
        if (kept > 0) shown.Add(FieldLootShow.Reward.Mat(key, kept));
    }

    private GearItem? RollGear(bool elite, RegionId region, Vector2 at)
    {
        if (!Rand.Rules.Chance(elite ? StaffBalance.DropElite : StaffBalance.DropMob)) return null;
        var staff = StaffBalance.MakeFor(region, hard: false);
        if (staff == null) return null;
        if (drops!.ReserveGear()) return staff;
        drops.AddGearDrop(staff, at, locked: false);
        return null;
    }
}
