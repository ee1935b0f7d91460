using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class BossBalanceTests : GameTest
{
    private readonly UserData save;

    public BossBalanceTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
    }

    [Fact]
    public void FightsOpenInOrderAndABlockedOneNamesTheBossToBeatFirst()
    {
        foreach (var boss in BossBalance.All)
        {
            Assert.Null(BossBalance.Blocked(boss.Id, 1));
            Assert.Equal($"First beat {BossBalance.GetNameInSentence(boss.Name)} on Normal", BossBalance.Blocked(boss.Id, 2));
            if (boss.Id != "twins") Assert.Equal($"First beat {BossBalance.GetNameInSentence(boss.Name)} on Normal", BossBalance.Blocked("twins", 1));
            save.Camp.Cleared[boss.Id] = 1;
            Assert.Null(BossBalance.Blocked(boss.Id, 2));
        }
        save.Camp.Cleared.Remove("penguin");
        Assert.Equal("First beat the Penguin King on Normal", BossBalance.Blocked("twins", 1));
        Assert.Null(BossBalance.Blocked("crystal", 1));
        save.Camp.Cleared.Remove("mine");
        Assert.Equal("First beat Foreman Mole on Normal", BossBalance.Blocked("mine", 2));
    }

    [Theory]
    //                       normal  first hard  hard again
    [InlineData("slime",     0,      10,         2)]
    [InlineData("mine",      1,      10,         2)]
    [InlineData("penguin",   8,      80,         16)]
    [InlineData("twins",     30,     300,        60)]
    public void TheFirstHardWinPaysFiveTimesTheTokens(string id, int normal, int first, int again)
    {
        foreach (var cleared in new[] { 0, 1, 2 })
        {
            save.Camp.Cleared[id] = cleared;
            Assert.Equal((normal, false), (BossBalance.Tokens(id, difficulty: 1, out var firstHard), firstHard));
            Assert.Equal((cleared < 2 ? first : again, cleared < 2), (BossBalance.Tokens(id, difficulty: 2, out firstHard), firstHard));
        }
    }

    [Theory]
    [InlineData("slime", 0.4f, 0.5f)]
    [InlineData("mine", 0.1f, 0.2f)]
    public void TheAccessoryChanceDependsOnTheDifficulty(string id, float normal, float hard) =>
        Assert.Equal([0, normal, hard], Enumerable.Range(0, 3).Select(diff => BossBalance.AccChance(BossBalance.Get(id)!, diff)));

    [Fact]
    public void WithoutAFieldNoBossIsBeatenAndLairsHaveAnEntrance()
    {
        save.Cave.BossDown.Add("mine");
        Assert.True(BossBalance.Shut("mine"));
        Assert.Equal((new Vector2(932.5f, 967.5f), default), (BossBalance.LairEntrance("mine"), BossBalance.LairEntrance("nobody")));
    }
}
