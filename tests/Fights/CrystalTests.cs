using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class CrystalTests : FieldTest
{
    private static BossCore Boss => BossFight.Instance!.Core!;

    [Fact]
    public void ItFollowsTheHeroUndergroundForTwoSecondsAndWarnsBeforeItSurfaces()
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("crystal", 1));
        WaitForState("under");
        var secondsUnderground = 0f;
        for (; Boss.State == "under"; secondsUnderground += 1 / 60f)
        {
            // Move the hero to a corner that is far from the boss.
            HeroPosition = Boss.Paint.U(Boss.X < 608 ? 1000 : 200, Boss.Y < 1251 ? 1700 : 800);
            RunFrames();
        }
        Assert.InRange(secondsUnderground, 1.9f, 2.1f);
        Assert.Equal("popWarn", Boss.State);
        HeroPosition = Boss.Paint.U(Boss.X, Boss.Y);
        var hp = Health.Hp;
        Game.RunSeconds(0.7f);
        Assert.Equal(hp, Health.Hp);
        Game.RunSeconds(0.2f);
        Assert.True(Health.Hp < hp);
    }

    [Fact]
    public void OnHardItHasAtMostFourMinions()
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight("crystal", 2));
        WaitForState("sink");
        Boss.Brain.Phase2();
        Boss.Brain.Phase2();
        var largestCount = 0;
        for (var i = 0; i < 60 * 45; i++)
        {
            GiveHeroManyHp();
            RunFrames();
            largestCount = Math.Max(largestCount, Field.Spawner!.CountOwned(Boss.Brain));
        }
        Assert.Equal(4, largestCount);
        Boss.Retreat();
        Assert.Equal(0, Field.Spawner!.CountOwned(Boss.Brain));
    }

    private void WaitForState(string state) => Assert.True(Game.RunUntil(() => Boss.State == state, 20));
}
