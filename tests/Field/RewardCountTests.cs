using System.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

/// <summary>
/// Plays at random and counts rewards. Whenever the save may be written, it must contain each unit that the player ever got exactly once:
/// in the bag, on the ground or in the lost bag.
/// </summary>
public sealed class RewardCountTests : FieldTest
{
    private static readonly WallType[] Walls =
        [WallType.Dirt, WallType.Stone, WallType.Moss, WallType.Honey, WallType.Sand, WallType.Ice, WallType.Lava, WallType.Quartz];

    private readonly Random random = new(5);

    /// <summary>How much the player owns of each material, and of each piece of gear. The keys of gear come from GetKey.</summary>
    private SortedDictionary<string, int> expectedRewards = [];

    /// <summary>The game continues from this save if its process is killed. The player then owns expectedRewardsAtLastSave.</summary>
    private string lastSaveJson = "";
    private SortedDictionary<string, int> expectedRewardsAtLastSave = [];
    private double? lastSaveTime;
    private string? firstMismatchInSave;

    /// <summary>True while a source gives rewards. Only then may the save differ from <see cref="expectedRewards"/>.</summary>
    private bool isGivingRewards;
    private int saveWriteCount;

    /// <summary>A source of rewards calls this first, with the least and the greatest number of units that it's going to give.</summary>
    private delegate void ExpectReward(string key, int least, int most);

    private static UserData Data => UserDataManager.Instance.Data;

    [Fact]
    public void NoRewardIsLostOrDoubled()
    {
        LoadTablesAndAtlases();
        StartGame(null);
        var (brokenWalls, restarts) = (0, 0);
        while (brokenWalls < 10_000)
        {
            Assert.True(firstMismatchInSave == null, firstMismatchInSave);
            // Choose what happens next. Mostly, the hero breaks a wall.
            switch (random.Next(1000))
            {
                case < 750:
                    GiveAndCheckRewards(BreakWall);
                    brokenWalls++;
                    break;
                case < 790:
                    GiveAndCheckRewards(GiveMaterialsAndGear);
                    break;
                case < 800:
                    GiveAndCheckRewards(OpenChest);
                    break;
                case < 850:
                    SpendMaterialsAndPicks();
                    break;
                case < 900:
                    // Walk to a drop, to pick it up.
                    HeroPosition = Field.Drops!.All is { Count: > 0 } all ? all[random.Next(all.Count)].Pos : Field.HomeSpot;
                    break;
                case < 988:
                    RunFrames(random.Next(1, 30));
                    break;
                case < 994:
                    LetHeroFaint();
                    break;
                case < 997:
                    // The player closes the game.
                    SceneTree.NotifyQuit();
                    StartGame(UserDataJson.Serialize(Data));
                    restarts++;
                    break;
                default:
                    // The process is killed, so nothing that the old field still does reaches the file.
                    UserDataManager.Instance.Saving -= CheckRewardsInSave;
                    SceneTree.OpenScene(new SceneObject("Nothing"));
                    expectedRewards = new(expectedRewardsAtLastSave);
                    StartGame(lastSaveJson);
                    restarts++;
                    break;
            }
        }
        Assert.True(saveWriteCount > 10_000 && restarts > 20, $"{saveWriteCount} writes, {restarts} restarts");
    }

    /// <summary>Counts everything that the save contains: in the bag, on the ground and in the lost bag.</summary>
    private static SortedDictionary<string, int> CountRewardsInSave()
    {
        var all = new SortedDictionary<string, int>();
        var bag = Data.Inventory;
        foreach (var (key, n) in bag.Mats) Add(key, n);
        foreach (var drop in Data.Cave.Drops) AddDrop(drop);
        foreach (var item in bag.Weapons.Concat(bag.Armors).Concat(bag.Picks).Concat(bag.Accs).Concat(bag.Lanterns)) Add(GetKey(item), 1);
        foreach (var (key, n) in Data.Cave.LostBag?.Mats ?? []) Add(key, n);
        foreach (var item in Data.Cave.LostBag?.Gear ?? []) Add(GetKey(item), 1);
        return all;

        // K is the material of a drop, and N the number of its units.
        void AddDrop(CaveDrop drop) => Add(drop.Gear == null ? drop.K : GetKey(drop.Gear), drop.N);

        void Add(string key, int n)
        {
            if (n > 0) all[key] = all.GetValueOrDefault(key) + n;
        }
    }

    private static string GetKey(GearItem item) => "#" + item.Id;

    private void StartGame(string? saved)
    {
        OpenField(saved == null ? null : UserDataJson.Deserialize<UserData>(saved));
        // The field also puts its state into the save at this event. Subscribe again, so that the check runs after that.
        UserDataManager.Instance.Saving -= CheckRewardsInSave;
        UserDataManager.Instance.Saving += CheckRewardsInSave;
        if (saved == null) expectedRewards = CountRewardsInSave();
        lastSaveTime = null;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Runs before every write of the save, when the field has put its state into it. Each save must contain exactly what the player owns.</summary>
    private void CheckRewardsInSave()
    {
        saveWriteCount++;
        if (isGivingRewards || firstMismatchInSave != null) return;
        var now = CountRewardsInSave();
        // The stack trace shows which code has saved.
        if (!now.SequenceEqual(expectedRewards))
            firstMismatchInSave = $"given {string.Join(' ', expectedRewards.Except(now))}, saved {string.Join(' ', now.Except(expectedRewards))}: "
                + new StackTrace(2);
        // lastSaveJson stands for the file that is left when the process is killed. That may be 1.5 seconds old, so don't replace it more often.
        if (Clock.RealSecondsSinceStart - lastSaveTime < 1.5) return;
        lastSaveTime = Clock.RealSecondsSinceStart;
        expectedRewardsAtLastSave = new(expectedRewards);
        lastSaveJson = UserDataJson.Serialize(Data);
    }

    /// <summary>Calls a source of rewards. Checks that a save right afterwards would contain what the source has announced.</summary>
    private void GiveAndCheckRewards(Action<ExpectReward> rewardSource)
    {
        var announcedRewards = new List<(string Key, int Least, int Most)>();
        void Announce(string key, int least, int most) => announcedRewards.Add((key, least, most));
        // Until the source has given everything, the save doesn't match the expected rewards. So CheckRewardsInSave must not compare them.
        isGivingRewards = true;
        rewardSource(Announce);
        isGivingRewards = false;
        Field.Save!.CopyFromField(Field);
        var now = CountRewardsInSave();
        foreach (var (key, least, most) in announcedRewards)
        {
            var gained = now.GetValueOrDefault(key) - expectedRewards.GetValueOrDefault(key);
            Assert.InRange(gained, least, most);
            if (gained > 0) expectedRewards[key] = expectedRewards.GetValueOrDefault(key) + gained;
        }
        Assert.Equal(expectedRewards, now);
    }

    private void BreakWall(ExpectReward expectReward)
    {
        // A wall gives one unit of its own material. A quarter of the walls also contain an ore, of tier 2 to 10. For the others, the tier is 0.
        var type = Walls[random.Next(Walls.Length)];
        var ore = random.Next(4) == 0 ? random.Next(2, 11) : 0;
        expectReward(MaterialCatalog.FromWall(type)!, least: 1, most: 1);
        if (ore > 0) expectReward(MaterialCatalog.Ore(ore)!.Key, least: 1, most: 2);
        var cell = new CellPos(random.Next(997, 1003), random.Next(997, 1003));
        Field.Drops!.OnWallBroken(cell, ore > 0 ? CellData.OreCell(ore, type, regionNeed: 0) : CellData.Wall(type, need: 0));
    }

    private void GiveMaterialsAndGear(ExpectReward expectReward)
    {
        var drops = Field.Drops!;
        // ReserveMat puts the units for which the bag has no space on the ground. It returns the number of the others.
        var reservedUnits = drops.ReserveMat("mob-jelly", count: 3, Field.HomeSpot);
        List<FieldLootShow.Reward> shownMaterials = reservedUnits > 0 ? [FieldLootShow.Reward.Mat("mob-jelly", reservedUnits)] : [];
        var item = Inventory.NewItem(GearDB.IdxOf(GearDB.Pick, "stone"));
        expectReward("mob-jelly", least: 3, most: 3);
        expectReward(GetKey(item), least: 1, most: 1);
        // There are two ways to give gear. ShowLoot shows it first, and needs reserved space in the bag. GiveGear gives it at once, and needs none.
        List<GearItem> shownGear = random.Next(2) == 0 && drops.ReserveGear() ? [item] : [];
        if (shownGear.Count == 0) drops.GiveGear(item, Field.HomeSpot);
        drops.ShowLoot(Field.HomeSpot, shownMaterials, shownGear);
    }

    private void OpenChest(ExpectReward expectReward)
    {
        expectReward("dirt", least: 3, most: 5);
        expectReward("copper", least: 0, most: 4);
        expectReward("iron", least: 0, most: 4);
        var chest = Field.Things!.DebugChest(new Vector2(0, 1), Chest.OrdinaryChest)!;
        // It opens at the second hit.
        chest.Hit(damage: 1, big: false, HeroPosition);
        chest.Hit(damage: 1, big: false, HeroPosition);
    }

    /// <summary>Removes half of the materials and picks from the bag, so that it doesn't stay full for ever.</summary>
    private void SpendMaterialsAndPicks()
    {
        // Spent things must not come back, so they are also removed from the expected rewards.
        foreach (var key in Data.Inventory.Mats.Keys.ToArray())
        {
            var n = Data.Inventory.Mats[key] / 2;
            if (n == 0) continue;
            expectedRewards[key] -= n;
            Inventory.RemoveMat(key, n);
        }
        var picks = Data.Inventory.Picks;
        foreach (var item in picks.Take(picks.Count / 2).ToArray())
        {
            picks.Remove(item);
            expectedRewards.Remove(GetKey(item));
        }
    }

    /// <summary>Lets the hero faint and leave his bag behind.</summary>
    private void LetHeroFaint()
    {
        var oldBag = Data.Cave.LostBag;
        Health.ClearInvincible();
        Health.Smite(HeroPosition);
        if (!FaintPopup.Waiting) return; // Nothing harms him while the field is frozen or the screen is dark.
        // The older bag is lost for good, with everything in it.
        foreach (var (key, n) in oldBag?.Mats ?? [])
            if ((expectedRewards[key] -= n) == 0) expectedRewards.Remove(key);
        foreach (var item in oldBag?.Gear ?? []) expectedRewards.Remove(GetKey(item));
        PopupManager.Instance.CloseAll();
        // Run until he has woken up at home. Sometimes he then goes to the bag that he lost.
        RunFrames(140);
        if (random.Next(2) == 0 && Field.LostBag!.Has) HeroPosition = Field.LostBag.Pos;
    }
}
