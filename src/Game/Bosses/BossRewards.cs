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
    /// <summary>Creates the random reward of a win, and saves in the camp's data that this difficulty is won.</summary>
    public static BossLoot RecordWinAndRollLoot(string id, int difficulty)
    {
        var camp = UserDataManager.Instance.Data.Camp;
        var loot = new BossLoot { Battle = id, Diff = difficulty };
        if (BossBalance.Get(id) is { } boss)
        {
            loot.Token = BossBalance.Tokens(id, difficulty, out var isFirstWinOnHard);
            loot.TokenFirst = isFirstWinOnHard && loot.Token > 0;
            AddMaterialsOfCaveWalls(loot.Mats, GetRegion(id).Key, difficulty);
            if (MobDropBalance.RollBoss(id, difficulty) is { } mat) loot.Mats[mat] = 1;
            if (RollAccessoryChance(boss, difficulty)) loot.Acc = CreateAccessory(id, difficulty);
        }
        if (Rand.Gameplay.RollChance(StaffBalance.DropBoss[Math.Clamp(difficulty, 0, BossDef.Hard)])) loot.Staff = CreateStaff(id, difficulty);
        // Record the win only after Tokens was called. Otherwise Tokens wouldn't recognize the first win on hard, which gives more.
        camp.Cleared[id] = Math.Max(difficulty, BossBalance.Cleared(id));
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
            Staff2 = loot.Staff == null ? null : CreateStaff(lairId: chest.Id, loot.Diff),
            Acc2 = loot.Acc == null ? null : CreateAccessory(bossId: loot.Battle, loot.Diff),
        };
    }

    /// <summary>Creates the accessory of a boss, or returns null if it has none.</summary>
    public static GearItem? CreateAccessory(string bossId, int difficulty)
    {
        const int LevelWithoutOres = 4, MaxLevel = 10, MaxStar = 3;
        if (BossBalance.Get(bossId)?.Acc is not { } accessoryKey) return null;
        var region = GetRegion(bossId);
        // The level of the accessory is the tier of an ore from the boss's region. If there are two ores, choose one at random.
        int[] oreTiers = [.. new[] { region.OreOuter, region.OreDeep }.Where(static tier => tier > 0)];
        var level = oreTiers.Length == 0 ? LevelWithoutOres : oreTiers[Rand.Gameplay.NextInt(0, oreTiers.Length)];
        if (difficulty == BossDef.Hard) level++;
        var item = Inventory.NewItem(GearDB.IdxOf("acc", accessoryKey));
        item.Cat = "acc";
        item.Lv = Math.Clamp(level, 1, MaxLevel);
        item.Star = Math.Clamp(difficulty + 1, 1, MaxStar);
        item.Opts = CraftBalance.RollOptions(item.Lv, item.Star, isAccessory: true);
        return item;
    }

    /// <param name="lairId">Id of the lair. Its boss has the same one.</param>
    private static RegionDef GetRegion(string lairId) => WorldRegions.Get(FieldLairs.Get(lairId)?.Region ?? RegionId.Camp);

    private static GearItem? CreateStaff(string lairId, int difficulty) => StaffBalance.MakeFor(GetRegion(lairId).Id, difficulty == BossDef.Hard);

    /// <summary>Adds the materials of which the walls in the boss's region consist.</summary>
    private static void AddMaterialsOfCaveWalls(Dictionary<string, int> materials, string region, int difficulty)
    {
        if (!BossBalance.WallMaterialsByRegion.TryGetValue(region, out var walls)) return;
        // Everything below hard counts as normal.
        var index = difficulty < BossDef.Hard ? BossDef.Normal : BossDef.Hard;
        var (minCount, maxCount) = (BossBalance.WallLo[index], BossBalance.WallHi[index]);
        var count = Rand.Gameplay.NextInt(minCount, maxCount + 1);
        materials[walls.Main] = count;
        // The chest contains fewer pieces of the second material.
        var shareOfSecond = BossBalance.WallSecond;
        if (walls.Second is { } second && second != walls.Main) materials[second] = (int)MathF.Round(count * shareOfSecond);
    }

    /// <summary>Decides whether the chest contains an accessory, and remembers that in the save. Some bosses always give one until the hero has it.</summary>
    private static bool RollAccessoryChance(BossBalance.Boss boss, int difficulty)
    {
        if (boss.Acc == null) return false;
        if (!BossBalance.IsAccessoryGuaranteed(boss) && !Rand.Gameplay.RollChance(BossBalance.AccChance(boss, difficulty))) return false;
        UserDataManager.Instance.Data.Camp.KeyAcc[boss.Id] = true;
        return true;
    }
}
