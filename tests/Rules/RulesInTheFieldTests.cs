using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

/// <summary>Tests rules that depend on the running field.</summary>
public sealed class RulesInTheFieldTests : FieldTest
{
    /// <summary>A fight can be started from the camp when the boss was beaten in this cave. Otherwise it's "shut".</summary>
    [Fact]
    public void OnlyBossesBeatenInThisWorldCanBeFoughtFromTheCamp()
    {
        OpenField(new() { Cave = { V = CaveData.Version, Seed = 7, BossDown = ["mine"] } }, seed: 7);
        Assert.False(BossBalance.Shut("mine"));
        Assert.True(BossBalance.Shut("moss"));
    }

    [Fact]
    public void AManaPotionRestoresHalfOfTheMana()
    {
        OpenField(new() { Train = { Pots = { ["mana"] = 1 } } });
        (Field.Mana.Max, Field.Mana.Cur) = (120, 10);
        TrainBalance.Drink("mana", out _);
        Assert.Equal(70, Field.Mana.Cur);
    }

    [Fact]
    public void TheStarryPortraitFrameNeedsFivePercentOfTheWorldExplored()
    {
        OpenField();
        var starry = ProfileBalance.GetFrame("starry");
        // The frame needs 50,000 explored cells, because the world has a million.
        for (var i = 0; i < 49_000; i++) Field.Sight!.MarkSeen(700 + i % 300, 700 + i / 300);
        ProfileBalance.Condition(starry, out var progress, separator: "");
        Assert.Equal((false, "4.9%"), (ProfileBalance.Unlocked(starry), progress));
        for (var i = 49_000; i < 50_000; i++) Field.Sight!.MarkSeen(700 + i % 300, 700 + i / 300);
        Assert.True(ProfileBalance.Unlocked(starry));

        // Without a field, for example while it is loading, nothing is known about the explored cells.
        Field.Object.Destroy();
        RunFrames();
        ProfileBalance.Condition(starry, out progress, separator: "");
        Assert.Equal((false, "0.0%"), (ProfileBalance.Unlocked(starry), progress));
    }
}
