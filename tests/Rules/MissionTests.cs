using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class MissionTests : GameTest
{
    private readonly UserData save;

    public MissionTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
    }

    [Fact]
    public void AllMissionsCanBeDoneInOrder()
    {
        // The number of missions in each chapter.
        Assert.Equal([9, 13, 5, 11, 10, 7, 5, 13, 6, 14, 9], MissionBalance.List.CountBy(mission => mission.Ch).Select(chapter => chapter.Value));
        new MissionSimulation(save, seed: 7).Run();
        // The camp has its highest level, and all bosses are beaten.
        Assert.Equal((13, 8), (save.Camp.Lv, save.Camp.Cleared.Count));
        Assert.Null(MissionBalance.Get(-1));
        Assert.Null(MissionBalance.Get(MissionBalance.Count));
        // After the last mission, the screen shows no numbers, whatever was counted.
        Assert.Empty(MissionBalance.Check(MissionBalance.Count, counted: 9).Chips);
    }

    [Fact]
    public void AMaterialMissionCountsOnlyTheBagUntilTheCampIsUpgraded()
    {
        // Mission 01 asks for 10 dirt and 10 stones, with which the player then builds the camp of level 2. What is in the storage doesn't count.
        save.Inventory.Mats = new() { ["dirt"] = 4, ["stone"] = 12 };
        save.Camp.StoreMats["dirt"] = 50;
        Assert.Equal("dirt 4/10, stone 10/10", DescribeProgress("mission_title_01"));
        save.Camp.Lv = 2;
        Assert.Equal("dirt 10/10, stone 10/10, done", DescribeProgress("mission_title_01"));
    }

    [Fact]
    public void AGearMissionShowsTheCostUntilThePieceIsMade()
    {
        const string MakeStoneSword = "mission_title_03", MakeNebulaGear = "mission_title_77";
        Inventory.EnsureStart();
        // A sword from the shop doesn't count, although it's better.
        save.Inventory.Weapons.Add(Inventory.NewItem(GearDB.IdxOf(GearDB.Weapon, "starlight")));
        save.Inventory.Mats["dirt"] = 7;
        // "forge" means that a button leads to the forge, and "all there" that no material is missing.
        Assert.Equal("dirt 5/5, stone 0/15, forge", DescribeProgress(MakeStoneSword));
        save.Inventory.Mats["stone"] = 15;
        Assert.Equal("dirt 5/5, stone 15/15, forge, all there", DescribeProgress(MakeStoneSword));
        // A forged sword of a higher tier counts, too.
        save.Inventory.Weapons.Add(Inventory.NewItem(GearDB.IdxOf(GearDB.Weapon, "copper")));
        Assert.Equal("1/1, done", DescribeProgress(MakeStoneSword));

        // Nebula gear is of tier 10. Any piece of this tier will do.
        save.Inventory.Picks.Add(CraftBalance.MakeGear(CraftBalance.Cat.Pick, 9));
        Assert.EndsWith("forge", DescribeProgress(MakeNebulaGear));
        save.Inventory.Armors.Add(Inventory.NewItem(GearDB.IdxOf(GearDB.Armor, "nebula")));
        Assert.Equal("1/1, done", DescribeProgress(MakeNebulaGear));
    }

    [Theory]
    [InlineData("mission_title_11", 20, "15/15, done")] // Beat 15 monsters.
    [InlineData("mission_title_11", -3, "0/15")]
    [InlineData("mission_title_12", 39, "iron 39/40")] // Mine 40 iron.
    [InlineData("mission_title_20", 9, "0/1")] // Find the forest.
    [InlineData("mission_title_21", 9, "0/1")] // Mark a location on the map.
    [InlineData("mission_title_frost_1", 9, "0/1")] // Wake a shrine.
    public void MissionsToFightOrMineShowTheCountedNumber(string mission, int counted, string progress) =>
        Assert.Equal(progress, DescribeProgress(mission, counted));

    [Theory]
    //          mission             slime? elite? region  counts?
    [InlineData("mission_title_11", true,  false, null,   true)] // Beat any monsters.
    [InlineData("mission_title_50", false, false, "ice",  false)] // Beat an elite.
    [InlineData("mission_title_50", false, true,  "ice",  true)]
    [InlineData("mission_title_31", false, true,  "moss", false)] // Beat monsters of the hive.
    [InlineData("mission_title_31", false, false, "hive", true)]
    [InlineData("mission_title_12", false, false, null,   false)] // Mine iron.
    public void AKillCountsOnlyIfTheMissionAsksForSuchAMonster(string mission, bool isSlime, bool isElite, string? region, bool counts) =>
        Assert.Equal(counts, MissionBalance.MatchKill(MissionBalance.List[FindMissionIndex(mission)].Goal, isSlime, isElite, region));

    [Fact]
    public void ABigDenAlsoCountsAsADen()
    {
        MissionBalance.Goal findDen = new() { Type = "site", Site = "den" }, findBigDen = new() { Type = "site", Site = "bigDen" };
        Assert.True(MissionBalance.MatchSite(findDen, "bigDen"));
        Assert.True(MissionBalance.MatchSite(findBigDen, "bigDen"));
        Assert.False(MissionBalance.MatchSite(findBigDen, "den"));
    }

    [Theory]
    [InlineData("mission_title_01", "Copper Ore ×3")]
    [InlineData("mission_title_01", "구리 광석 3개", "ko")]
    [InlineData("mission_title_09", "Stone ×10 · <sprite name=\"icon-reward-blessing\"> Blessing")]
    [InlineData("mission_build_camp_13", "20 gems · 5 feathers")]
    [InlineData("mission_title_20", "1 feather")]
    public void TheRewardIsDescribedInOneLine(string mission, string text, string language = "en")
    {
        Loc.Set(language);
        Assert.Equal(text, MissionBalance.RewardText(MissionBalance.List[FindMissionIndex(mission)].Reward));
    }

    private static int FindMissionIndex(string title) => MissionBalance.List.Select(static m => m.TitleKey).ToList().IndexOf(title);

    /// <summary>Returns the progress of a mission as the screen shows it, such as "dirt 4/10, forge".</summary>
    private static string DescribeProgress(string titleKey, int counted = 0)
    {
        var progress = MissionBalance.Check(FindMissionIndex(titleKey), counted);
        // A chip shows how much the player has (V), and how much the mission needs (N).
        var parts = progress.Chips.Select(chip => $"{chip.Mat} {chip.V}/{chip.N}".Trim()).ToList();
        if (progress.Craft) parts.Add("forge");
        if (progress.MatsOk) parts.Add("all there");
        if (progress.Done) parts.Add("done");
        return string.Join(", ", parts);
    }
}
