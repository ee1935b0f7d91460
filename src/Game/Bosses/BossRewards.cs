using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

/// <summary>Creates what the chest of a beaten boss contains.</summary>
public static class BossRewards
{
    private const int Hard = 2;

    /// <summary>Creates the random reward of a win, and saves in the camp's data that this difficulty is won.</summary>
    public static BossLoot RecordWinAndRollLoot(string id, int diff)
    {
        var camp = UserDataManager.Instance.Data.Camp;
        var loot = new BossLoot { Battle = id, Diff = diff };
        if (BossBalance.Get(id) is { } boss)
        {
            loot.Token = BossBalance.Tokens(id, diff, out var firstHard);
            loot.TokenFirst = firstHard && loot.Token > 0;
            AddWallMaterials(loot.Mats, GetRegion(id).Key, diff);
            if (MobDropBalance.RollBoss(id, diff) is { } mat) loot.Mats[mat] = 1;
            if (RollAccessory(boss, diff)) loot.Acc = CreateAccessory(id, diff);
        }
        if (Rand.Rules.RollChance(StaffBalance.DropBoss[Math.Clamp(diff, 0, Hard)])) loot.Staff = CreateStaff(id, diff);
        camp.Cleared[id] = Math.Max(diff, BossBalance.Cleared(id));
        return loot;
    }

    /// <summary>Returns the reward with twice the materials and a second random piece of each kind of gear.</summary>
    public static BossLoot CreateDoubledLoot(BossChestSave chest)
    {
        var loot = chest.Loot;
        return new BossLoot
        {
            Battle = loot.Battle,
            Diff = loot.Diff,
            Gems = 2 * loot.Gems,
            Token = 2 * loot.Token,
            TokenFirst = loot.TokenFirst,
            Mats = loot.Mats.ToDictionary(static m => m.Key, static m => 2 * m.Value),
            Staff = loot.Staff,
            Acc = loot.Acc,
            Staff2 = loot.Staff == null ? null : CreateStaff(chest.Id, loot.Diff),
            Acc2 = loot.Acc == null ? null : CreateAccessory(loot.Battle, loot.Diff),
        };
    }

    /// <summary>Creates the accessory of a boss, or returns null if it has none. Its level is that of an ore in the boss's region.</summary>
    public static GearItem? CreateAccessory(string id, int diff)
    {
        const int NoOre = 4, MaxLv = 10, MaxStar = 3;
        if (BossBalance.Get(id)?.Acc is not { } key) return null;
        var region = GetRegion(id);
        // Pick one of the ores that are found in the boss's region.
        int[] ores = [.. new[] { region.OreOuter, region.OreDeep }.Where(static tier => tier > 0)];
        var lv = ores.Length == 0 ? NoOre : ores[Rand.Rules.NextInt(0, ores.Length)];
        var item = Inventory.NewItem(GearDB.IdxOf("acc", key));
        item.Cat = "acc";
        item.Lv = Math.Clamp(diff == Hard ? lv + 1 : lv, 1, MaxLv);
        item.Star = Math.Clamp(diff + 1, 1, MaxStar);
        item.Opts = CraftBalance.RollOptions(item.Lv, item.Star, isAccessory: true);
        return item;
    }

    private static RegionDef GetRegion(string lair) => WorldRegions.Get(FieldLairs.Get(lair)?.Region ?? RegionId.Camp);

    private static GearItem? CreateStaff(string lair, int diff) => StaffBalance.MakeFor(GetRegion(lair).Id, diff == Hard);

    private static void AddWallMaterials(Dictionary<string, int> mats, string region, int diff)
    {
        if (!BossBalance.WallMaterialsByRegion.TryGetValue(region, out var walls)) return;
        // Row of the tables: 1 for normal, 2 for hard.
        var row = diff < Hard ? 1 : Hard;
        var count = Rand.Rules.NextInt(BossBalance.WallLo[row], BossBalance.WallHi[row] + 1);
        mats[walls.Main] = count;
        if (walls.Second is { } second && second != walls.Main) mats[second] = (int)MathF.Round(count * BossBalance.WallSecond);
    }

    /// <summary>
    /// Decides whether the chest contains an accessory, and remembers that in the save. Some bosses always give one until the hero has it.
    /// </summary>
    private static bool RollAccessory(BossBalance.Boss boss, int diff)
    {
        if (boss.Acc == null) return false;
        if (!BossBalance.IsAccessoryGuaranteed(boss) && !Rand.Rules.RollChance(BossBalance.AccChance(boss, diff))) return false;
        UserDataManager.Instance.Data.Camp.KeyAcc[boss.Id] = true;
        return true;
    }
}
