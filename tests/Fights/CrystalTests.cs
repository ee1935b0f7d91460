using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class CrystalTests : FieldTest
{
    private static BossCore Boss => BossFight.Instance!.Core!;

    [Fact]
    public void TheBossFollowsTheHeroUndergroundForTwoSecondsAndWarnsBeforeItSurfaces()
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("crystal", difficulty: 1));
        WaitForState("under");
        const float FrameSeconds = 1 / 60f;
        var secondsUnderground = 0f;
        while (Boss.State == "under")
        {
            // Keep the hero in the corner that is farthest from the boss, so that it never reaches him.
            var farthestCorner = new Vector2(Boss.X < BossBrain.ArenaCenter.X ? 1000 : 200, Boss.Y < BossBrain.ArenaCenter.Y ? 1700 : 800);
            HeroPosition = Boss.ArenaToWorld(farthestCorner);
            RunFrames();
            secondsUnderground += FrameSeconds;
        }
        Assert.InRange(secondsUnderground, 1.9f, 2.1f);

        // The boss is still underground, and the hero stands right above it. After a warning of about 0.8 seconds, the boss comes up and hits him.
        Assert.Equal("popWarn", Boss.State);
        HeroPosition = Boss.ArenaToWorld(new(Boss.X, Boss.Y));
        var hp = Health.Hp;
        Game.RunSeconds(0.7f);
        Assert.Equal(hp, Health.Hp);
        Game.RunSeconds(0.2f);
        Assert.True(Health.Hp < hp);
    }

    [Fact]
    public void OnHardTheBossHasAtMostFourMinions()
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("crystal", difficulty: 2));
        // The boss begins its first round by sinking into the ground.
        WaitForState("sink");
        // The second round of the rage is a rain of nuts, from which minions come.
        Boss.SkipToRageAttackRound(2);
        var largestCount = 0;
        const int Seconds = 45;
        for (var frame = 0; frame < 60 * Seconds; frame++)
        {
            GiveHeroManyHp();
            RunFrames();
            largestCount = Math.Max(largestCount, Field.Spawner!.CountOwned(Boss.Brain));
        }
        Assert.Equal(4, largestCount);
        Boss.Retreat();
        Assert.Equal(0, Field.Spawner!.CountOwned(Boss.Brain));
    }

    private void WaitForState(string state) => Assert.True(Game.RunUntil(() => Boss.State == state, maxSeconds: 20));
}
