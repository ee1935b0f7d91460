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

    /// <summary>Proves that a player can do all missions of the table, from the first to the last.</summary>
    [Fact]
    public void AllMissionsCanBeDoneInOrder()
    {
        Assert.Equal([9, 13, 5, 11, 10, 7, 5, 13, 6, 14, 9], MissionBalance.List.CountBy(m => m.Ch).Select(ch => ch.Value));
        new MissionSimulation(save, 7).Run();
        Assert.Equal((13, 8), (save.Camp.Lv, save.Camp.Cleared.Count));
        Assert.Equal((null, null), (MissionBalance.Get(-1), MissionBalance.Get(MissionBalance.Count)));
        Assert.Empty(MissionBalance.Check(MissionBalance.Count, 9).Chips);
    }

    [Fact]
    public void MaterialsMustBeInTheBagUntilTheCampHasUsedThem()
    {
        save.Inventory.Mats = new() { ["dirt"] = 4, ["stone"] = 12 };
        save.Camp.StoreMats["dirt"] = 50;
        Assert.Equal("dirt 4/10, stone 10/10", DescribeProgress("mission_title_01"));
        save.Camp.Lv = 2;
        Assert.Equal("dirt 10/10, stone 10/10, done", DescribeProgress("mission_title_01"));
    }

    [Fact]
    public void AGearMissionShowsTheCostUntilThePieceIsMade()
    {
        Inventory.EnsureStart();
        save.Inventory.Weapons.Add(Inventory.NewItem(10502));
        save.Inventory.Mats["dirt"] = 7;
        Assert.Equal("dirt 5/5, stone 0/15, forge", DescribeProgress("mission_title_03"));
        save.Inventory.Mats["stone"] = 15;
        Assert.Equal("dirt 5/5, stone 15/15, forge, all there", DescribeProgress("mission_title_03"));
        save.Inventory.Weapons.Add(Inventory.NewItem(10002));
        Assert.Equal("1/1, done", DescribeProgress("mission_title_03"));

        save.Inventory.Picks.Add(CraftBalance.MakeGear(CraftBalance.Cat.Pick, 9));
        Assert.EndsWith("forge", DescribeProgress("mission_title_77"));
        save.Inventory.Armors.Add(Inventory.NewItem(20010));
        Assert.Equal("1/1, done", DescribeProgress("mission_title_77"));
    }

    [Theory]
    [InlineData("mission_title_11", 20, "15/15, done")]
    [InlineData("mission_title_11", -3, "0/15")]
    [InlineData("mission_title_12", 39, "iron 39/40")]
    [InlineData("mission_title_20", 9, "0/1")]
    [InlineData("mission_title_21", 9, "0/1")]
    [InlineData("mission_title_frost_1", 9, "0/1")]
    public void OnlyGoalsThatCountSomethingUseTheCounter(string mission, int count, string progress) => Assert.Equal(progress, DescribeProgress(mission, count));

    [Theory]
    //          mission             slime  elite  region  counts
    [InlineData("mission_title_11", true,  false, null,   true)]
    [InlineData("mission_title_50", false, false, "ice",  false)]
    [InlineData("mission_title_50", false, true,  "ice",  true)]
    [InlineData("mission_title_31", false, true,  "moss", false)]
    [InlineData("mission_title_31", false, false, "hive", true)]
    [InlineData("mission_title_12", false, false, null,   false)]
    public void OnlyKillsThatTheMissionAsksForCount(string mission, bool slime, bool elite, string? region, bool counts) =>
        Assert.Equal(counts, MissionBalance.MatchKill(MissionBalance.List[FindMission(mission)].Goal, slime, elite, region));

    [Fact]
    public void ABigDenAlsoCountsAsADen()
    {
        MissionBalance.Goal den = new() { Type = "site", Site = "den" }, bigDen = new() { Type = "site", Site = "bigDen" };
        Assert.True(MissionBalance.MatchSite(den, "bigDen") && MissionBalance.MatchSite(bigDen, "bigDen"));
        Assert.False(MissionBalance.MatchSite(bigDen, "den"));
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
        Assert.Equal(text, MissionBalance.RewardText(MissionBalance.List[FindMission(mission)].Reward));
    }

    /// <summary>Returns the index of the first mission with this title.</summary>
    private static int FindMission(string title) => MissionBalance.List.Select(static m => m.TitleKey).ToList().IndexOf(title);

    private static string DescribeProgress(string mission, int count = 0)
    {
        var progress = MissionBalance.Check(FindMission(mission), count);
        var parts = progress.Chips.Select(chip => $"{chip.Mat} {chip.V}/{chip.N}".Trim()).ToList();
        if (progress.Craft) parts.Add("forge");
        if (progress.MatsOk) parts.Add("all there");
        if (progress.Done) parts.Add("done");
        return string.Join(", ", parts);
    }
}
