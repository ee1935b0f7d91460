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
            // The loop has beaten all earlier bosses on normal (1). So the player can fight this boss on normal, but not yet on hard (2).
            var beatThisFirst = $"Beat {BossBalance.GetNameInSentence(boss.Name)} on Normal first";
            Assert.Null(BossBalance.Blocked(boss.Id, difficulty: 1));
            Assert.Equal(beatThisFirst, BossBalance.Blocked(boss.Id, difficulty: 2));
            // The twins come last, so this boss blocks them, too.
            if (boss.Id != "twins") Assert.Equal(beatThisFirst, BossBalance.Blocked("twins", difficulty: 1));
            save.Camp.Cleared[boss.Id] = 1;
            Assert.Null(BossBalance.Blocked(boss.Id, difficulty: 2));
        }

        // If an earlier boss isn't beaten, all later ones are blocked.
        save.Camp.Cleared.Remove("penguin");
        Assert.Equal("Beat the Penguin King on Normal first", BossBalance.Blocked("twins", difficulty: 1));
        Assert.Null(BossBalance.Blocked("crystal", difficulty: 1));
        save.Camp.Cleared.Remove("mine");
        Assert.Equal("Beat Foreman Mole on Normal first", BossBalance.Blocked("mine", difficulty: 2));
    }

    [Theory]
    // Tokens for a win on:  normal  first hard  hard again
    [InlineData("slime",     0,      10,         2)]
    [InlineData("mine",      1,      10,         2)]
    [InlineData("penguin",   8,      80,         16)]
    [InlineData("twins",     30,     300,        60)]
    public void TheFirstHardWinPaysFiveTimesTheTokens(string id, int normalTokens, int firstHardTokens, int laterHardTokens)
    {
        const int NeverBeaten = 0, BeatenOnNormal = 1, BeatenOnHard = 2;
        foreach (var cleared in new[] { NeverBeaten, BeatenOnNormal, BeatenOnHard })
        {
            save.Camp.Cleared[id] = cleared;
            Assert.Equal(normalTokens, BossBalance.Tokens(id, difficulty: 1, out var isFirstHardWin));
            Assert.False(isFirstHardWin);
            Assert.Equal(cleared == BeatenOnHard ? laterHardTokens : firstHardTokens, BossBalance.Tokens(id, difficulty: 2, out isFirstHardWin));
            Assert.Equal(cleared != BeatenOnHard, isFirstHardWin);
        }
    }

    [Theory]
    [InlineData("slime", 0.4f, 0.5f)]
    [InlineData("mine", 0.1f, 0.2f)]
    public void TheAccessoryChanceDependsOnTheDifficulty(string id, float normal, float hard) =>
        Assert.Equal([0, normal, hard], Enumerable.Range(0, 3).Select(diff => BossBalance.AccChance(BossBalance.Get(id)!, diff)));

    [Fact]
    public void BeatenBossesOnlyCountWhileTheirCaveIsPlayedButLairsAlwaysHaveAnEntrance()
    {
        // The boss "mine" was beaten in the saved cave, but no cave is open in this test. So this boss can't be fought from the camp.
        save.Cave.BossDown.Add("mine");
        Assert.True(BossBalance.Shut("mine"));
        Assert.Equal(new Vector2(932.5f, 967.5f), BossBalance.LairEntrance("mine"));
        Assert.Equal(default, BossBalance.LairEntrance("nobody"));
    }
}
