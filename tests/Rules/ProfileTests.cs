/*
 * Checks which picture frames and portraits the progress in a save unlocks, and what condition and
 * progress a frame shows. The constructor makes a new save in memory for each case, since xUnit
 * builds the class anew each time. ProfileBalance gets only the frame or portrait and reads the
 * progress from the current save, so the tests prepare a case by writing to that tree.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class ProfileTests : GameTest
{
    /// <summary>
    /// The tree that is current when a test begins. AFrameIsUnlockedOnlyByItsCondition puts another
    /// in its place, and from then on changes to this one have no effect there.
    /// </summary>
    private readonly UserData save;

    public ProfileTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
    }

    /// <summary>For each picture frame: a change of the save that unlocks it, and a change that isn't quite enough.</summary>
    public static TheoryData<string, Action<UserData>, Action<UserData>> UnlockConditions => new()
    {
        { "aurora", s => s.Camp.Regions = ["ice", "crystal"], s => s.Camp.Regions = ["ice"] },
        { "gold", s => BeatBosses(s, diff: 1, "mine", "crystal", "sanctuary"), s => BeatBosses(s, diff: 2, "mine", "crystal") },
        { "paws", s => s.Cave.Kills = 100, s => s.Cave.Kills = 99 },
        { "sakura", s => s.Cave.Broken = 500, s => s.Cave.Broken = 499 },
        { "blaze", s => (s.Camp.Regions, s.Cave.Kills) = (["hell"], 300), s => s.Cave.Kills = 300 },
        { "lavaswirl", s => BeatBosses(s, diff: 2, "slime"), s => BeatBosses(s, diff: 1, "slime", "mine", "twins") },
        { "crystalcrown", s => BeatBosses(s, diff: 2, "sanctuary"), s => BeatBosses(s, diff: 1, "sanctuary") },
        { "thunder", s => BeatBosses(s, diff: 2, "mine", "crystal", "sanctuary"), s => BeatBosses(s, diff: 2, "mine", "crystal") },
        { "wings", s => s.Camp.Bought = ["wings"], s => (s.Camp.Bought, s.Cave.Kills) = (["rainbow"], 9999) },
    };

    [Theory, MemberData(nameof(UnlockConditions))]
    public void AFrameIsUnlockedOnlyByItsCondition(string id, Action<UserData> enough, Action<UserData> tooLittle)
    {
        var frame = ProfileBalance.GetFrame(id);
        tooLittle(save);
        Assert.False(ProfileBalance.Unlocked(frame));
        // A fresh tree takes away what tooLittle left behind, such as the 9999 kills in the wings
        // case, so enough has to unlock the frame alone.
        UserDataManager.Instance.Data = new();
        enough(UserDataManager.Instance.Data);
        Assert.True(ProfileBalance.Unlocked(frame));
    }

    [Fact]
    public void ANewPlayerHasTwoFramesAndEachRegionUnlocksOne()
    {
        Assert.Equal("basic fire", Frames());
        foreach (var region in new[] { "moss", "desert", "hive", "ice", "crystal", "hell" })
        {
            // Replaces the list instead of adding to it, so the frame of the previous region must
            // be locked again.
            save.Camp.Regions = [region];
            Assert.Equal("basic fire " + region, Frames());
        }
        // A frame that no longer exists is replaced by the first one.
        Assert.Equal("basic", ProfileBalance.GetFrame("gone").Id);
        Assert.Equal("basic", ProfileBalance.GetFrame(null).Id);

        // Keeps the order of ProfileBalance.Frames, on which the expected texts depend.
        static string Frames() => string.Join(' ', ProfileBalance.Frames.Where(ProfileBalance.Unlocked).Select(frame => frame.Id));
    }

    /// <summary>
    /// newPortraits begins with a blank because it is joined to the two portraits that are there
    /// without any win. The slime adds none and the twins add two.
    /// </summary>
    [Theory]
    [InlineData("slime", "")]
    [InlineData("mine", " mine")]
    [InlineData("moss", " moss")]
    [InlineData("queen", " queen")]
    [InlineData("crystal", " crystal")]
    [InlineData("penguin", " penguin")]
    [InlineData("sanctuary", " sanctuary")]
    [InlineData("twins", " bat dragon")]
    public void ABeatenBossUnlocksItsPortrait(string boss, string newPortraits)
    {
        BeatBosses(save, diff: 1, boss);
        Assert.Equal("hero smith" + newPortraits, string.Join(' ', ProfileBalance.Icons.Where(ProfileBalance.Unlocked).Select(i => i.Id)));
    }

    /// <summary>
    /// A win on hard also counts for gold, which has 3 of 3, while thunder has 2 of 3 because the
    /// sanctuary was beaten only on normal. In paws, the 250 kills are capped at the goal of 100.
    /// Where there is nothing to count, as in wings, the progress is null.
    /// </summary>
    [Theory]
    [InlineData("basic", "", null)]
    [InlineData("gold", "Beat these 3 bosses: Mole, Cactus, Seer", "3/3")]
    [InlineData("thunder", "Beat these 3 bosses on Hard: Mole, Cactus, Seer", "2/3")]
    [InlineData("crystalcrown", "Beat the Horned Seer on Hard", null)]
    [InlineData("paws", "Beat 100 monsters", "100/100")]
    [InlineData("blaze", "Find the Inferno + Beat 300 monsters", "250/300")]
    [InlineData("starry", "Explore 5% of the cave", "0.0%")]
    [InlineData("wings", "Buy it for 500 gems", null)]
    public void LockedFramesShowTheirConditionAndTheProgress(string id, string condition, string? progress)
    {
        // The player has beaten 250 monsters, two bosses on hard, and the third one on normal.
        save.Cave.Kills = 250;
        BeatBosses(save, diff: 2, "mine", "crystal");
        BeatBosses(save, diff: 1, "sanctuary");
        var text = ProfileBalance.Condition(ProfileBalance.GetFrame(id), out var shownProgress, " + ");
        Assert.Equal((condition, progress), (text, shownProgress));
    }

    /// <param name="diff">The difficulty: 1 normal, 2 hard.</param>
    private static void BeatBosses(UserData save, int diff, params string[] bosses)
    {
        // Overwrites an earlier difficulty of the same boss, and leaves the other bosses as they
        // are, so mixed progress takes one call per difficulty.
        foreach (var boss in bosses) save.Camp.Cleared[boss] = diff;
    }
}
