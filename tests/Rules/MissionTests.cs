using Lampwarren.Game.Core.Save;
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
        save = TestSave.InMemory();
    }

    /// <summary>The proof that the tables can be played from the first mission to the last.</summary>
    [Fact]
    public void AllMissionsCanBeDoneInOrder()
    {
        Assert.Equal([9, 13, 5, 11, 10, 7, 5, 13, 6, 14, 9], MissionBalance.List.CountBy(m => m.Ch).Select(ch => ch.Value));
        new MissionWalk(save, 7).Run();
        Assert.Equal((13, 8), (save.Camp.Lv, save.Camp.Cleared.Count));
        Assert.Equal((null, null), (MissionBalance.Get(-1), MissionBalance.Get(MissionBalance.Count)));
    }

    [Fact]
    public void MaterialsInTheBagCountUntilTheCampHasTheirLevel()
    {
        save.Inventory.Mats = new() { ["dirt"] = 4, ["stone"] = 12 };
        save.Camp.StoreMats["dirt"] = 50;
        Assert.Equal("dirt 4/10, stone 10/10", Show(0));
        save.Camp.Lv = 2;
        Assert.Equal("dirt 10/10, stone 10/10, done", Show(0));
    }

    [Fact]
    public void AGearMissionShowsTheCostUntilAForgedPieceIsThere()
    {
        Inventory.EnsureStart();
        save.Inventory.Weapons.Add(Inventory.NewItem(10502));
        save.Inventory.Mats["dirt"] = 7;
        Assert.Equal("dirt 5/5, stone 0/15, forge", Show(3));
        save.Inventory.Mats["stone"] = 15;
        Assert.Equal("dirt 5/5, stone 15/15, forge, all there", Show(3));
        save.Inventory.Weapons.Add(Inventory.NewItem(10002));
        Assert.Equal("1/1, done", Show(3));

        save.Inventory.Picks.Add(CraftBalance.MakeGear(CraftBalance.Cat.Pick, 9));
        Assert.EndsWith("forge", Show(95));
        save.Inventory.Armors.Add(Inventory.NewItem(20010));
        Assert.Equal("1/1, done", Show(95));
    }

    [Theory]
    [InlineData(12, 20, "15/15, done")]
    [InlineData(12, -3, "0/15")]
    [InlineData(13, 39, "iron 39/40")]
    [InlineData(22, 9, "0/1")]
    [InlineData(23, 9, "0/1")]
    [InlineData(80, 9, "0/1")]
    [InlineData(102, 9, "")]
    public void OnlyWhatIsCountedFollowsTheCounter(int mission, int count, string progress) => Assert.Equal(progress, Show(mission, count));

    [Theory]
    //          mission slime  elite  region  counts
    [InlineData(12,     true,  false, null,   true)]
    [InlineData(56,     false, false, "ice",  false)]
    [InlineData(56,     false, true,  "ice",  true)]
    [InlineData(34,     false, true,  "moss", false)]
    [InlineData(34,     false, false, "hive", true)]
    [InlineData(13,     false, false, null,   false)]
    public void AKillCountsWhereTheMissionWantsIt(int mission, bool slime, bool elite, string? region, bool counts) =>
        Assert.Equal(counts, MissionBalance.MatchKill(MissionBalance.Get(mission)!.Goal, slime, elite, region));

    [Fact]
    public void ABigDenIsADenToo()
    {
        MissionBalance.Goal den = new() { Type = "site", Site = "den" }, bigDen = new() { Type = "site", Site = "bigDen" };
        Assert.True(MissionBalance.MatchSite(den, "bigDen") && MissionBalance.MatchSite(bigDen, "bigDen"));
        Assert.False(MissionBalance.MatchSite(bigDen, "den"));
    }

    [Theory]
    [InlineData(0, "Copper Ore 3")]
    [InlineData(10, "Stone 10 · <sprite name=\"icon-reward-blessing\"> Blessing")]
    [InlineData(101, "Gems ×20 · Feathers ×5")]
    public void TheRewardIsOneLine(int mission, string text) =>
        Assert.Equal(text, MissionBalance.RewardText(MissionBalance.Get(mission)!.Reward));

    private static string Show(int mission, int count = 0)
    {
        var progress = MissionBalance.Check(mission, count);
        var parts = progress.Chips.Select(chip => $"{chip.Mat} {chip.V}/{chip.N}".Trim()).ToList();
        if (progress.Craft) parts.Add("forge");
        if (progress.MatsOk) parts.Add("all there");
        if (progress.Done) parts.Add("done");
        return string.Join(", ", parts);
    }
}
