using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class BossCoreTests : FieldTest
{
    private readonly ScriptedBoss brain = new();
    private readonly List<bool> results = [];
    private BossCore boss = null!;

    private void CreateBoss(int diff = 1, bool sleep = false)
    {
        OpenField();
        PutHeroOnOpenGround(1050, 1050, 12);
        // The hero stands at the lower edge of the arena.
        boss = BossCore.Create(brain, diff, HeroPosition * 86.4f - new Vector2(608, 700), null, null, Field.UnitRoot, sleep);
        boss.Ended += results.Add;
    }

    private void DamageBoss(int amount) => boss.Damage(amount, false, false, isMinor: true);

    [Fact]
    public void ABossCanBeHitOnlyAfterItHasWoken()
    {
        CreateBoss(sleep: true);
        Game.RunSeconds(5);
        Assert.Equal(("sleep", false, ""), (boss.State, boss.CanHit, brain.Patterns));
        boss.Resume();
        Game.RunSeconds(2.5f);
        Assert.Equal(("wake", false), (boss.State, boss.CanHit));
        Game.RunSeconds(0.15f);
        Assert.Equal(("enter", true), (boss.State, boss.CanHit));
        Game.RunSeconds(0.4f);
        Assert.Equal("R", brain.Patterns);
    }

    [Theory]
    [InlineData(1, 112)]
    [InlineData(2, 192)]
    public void ABossWithLittleHealthStartsItsRageAsSoonAsItIsFree(int diff, int damageUntilRage)
    {
        CreateBoss(diff);
        Game.RunSeconds(1.2f);
        brain.IsBusy = true;
        DamageBoss(damageUntilRage - 1);
        RunFrames(2);
        Assert.False(boss.RageQ);
        DamageBoss(1);
        RunFrames(5);
        Assert.Equal((true, "round"), (boss.RageQ, boss.State));
        brain.IsBusy = false;
        RunFrames();
        Assert.Equal(("roar", 2, false), (boss.State, boss.Phase, boss.CanHit));
        Game.RunSeconds(1.55f);
        Assert.True(boss.CanHit);
        Game.RunSeconds(6);
        Assert.StartsWith("RPRRPRR", brain.Patterns);
    }

    /// <summary>More than three flashes a second can cause seizures.</summary>
    [Fact]
    public void EveryHitShakesABossButOnlySomeMakeItFlash()
    {
        CreateBoss();
        Game.RunSeconds(1.2f);
        var (flashes, lastFlash) = (0, 0f);
        for (var frame = 0; frame < 180; frame++)
        {
            if (frame % 6 == 0) DamageBoss(1);
            RunFrames();
            if (frame % 6 == 0) Assert.True(MathF.Abs(boss.BaseJitter) > 1);
            if (boss.FlashWhite > lastFlash) flashes++;
            lastFlash = boss.FlashWhite;
        }
        Assert.Equal(5, flashes);
    }

    /// <summary>Hits make the boss flash as well, and more than three flashes a second can cause seizures.</summary>
    [Fact]
    public void AWarningFlickersAtMostTwiceASecond()
    {
        CreateBoss();
        brain.Warning = new Disc(BossBrain.ArenaCenter, 300);
        var (flickerCount, wasStrong) = (0, true);
        for (var frame = 0; frame < 600; frame++)
        {
            RunFrames();
            var isStrong = boss.Paint.Floor.Covers(BossBrain.ArenaCenter, static c => c is { A: > 0.45f, G: < 0.35f });
            if (isStrong && !wasStrong) flickerCount++;
            wasStrong = isStrong;
        }
        Assert.InRange(flickerCount, 1, 20);
    }

    [Theory]
    [InlineData(29, false)]
    [InlineData(27, true)]
    public void TheTouchOfABossHurtsTheHero(float gap, bool isHurt)
    {
        CreateBoss();
        Game.RunSeconds(1.2f);
        var full = Health.Hp;
        HeroPosition = boss.Paint.U(boss.X + brain.Def().Foot.X + gap, boss.Y);
        RunFrames();
        Assert.Equal(isHurt, Health.Hp < full);
    }

    [Fact]
    public void AFightEndsOnlyOnceWhenTheHeroFaintsAfterHisWin()
    {
        CreateBoss();
        GameSfx.Loop("wind", true);
        DamageBoss(10_000);
        DamageBoss(10);
        boss.HeroDown();
        Assert.Equal((0, "dead", true, 0), (boss.Hp, boss.State, boss.Won, GameSfx.PlayingLoopCount));
        Game.RunSeconds(2.5f);
        Assert.Empty(results);
        Game.RunSeconds(0.2f);
        Assert.Equal([true], results);
    }

    [Fact]
    public void AFaintedHeroLosesAndLoopingSoundsStop()
    {
        LoadTablesAndAtlases();
        CreateBoss();
        GameSfx.Loop("wind", true);
        Assert.Equal(1, GameSfx.PlayingLoopCount);
        boss.HeroDown();
        DamageBoss(10_000);
        Assert.Equal((160, 0), (boss.Hp, GameSfx.PlayingLoopCount));
        Game.RunSeconds(1.9f);
        Assert.Empty(results);
        Game.RunSeconds(0.2f);
        Assert.Equal([false], results);
    }

    [Fact]
    public void ABossRecoversAndCalmsDownWhenTheHeroLeaves()
    {
        CreateBoss();
        DamageBoss(120);
        Game.RunSeconds(3);
        (boss.X, boss.Y) = (900, 1000);
        boss.Retreat();
        Assert.Equal((160, 1, false), (boss.Hp, boss.Phase, boss.CanHit));
        boss.Resume();
        Assert.Equal("enter", boss.State);
        boss.Retreat();
        Game.RunSeconds(3);
        Assert.Equal((true, 608, 1464), (boss.Asleep, boss.X, boss.Y));
    }

    [Theory]
    [InlineData(100, 100)]
    // Even a very weak attack costs a hit point.
    [InlineData(0.4f, 1)]
    public void AnAttackCostsTheHeroAtLeastOneHitPoint(float strength, int damage)
    {
        CreateBoss();
        Health.SetMax(1000, fill: true);
        Assert.True(boss.Hurt(strength, boss.X, boss.Y));
        Assert.Equal(1000 - damage, Health.Hp);
        // After a hit, the hero is invincible for a moment.
        Assert.False(boss.Hurt(strength, boss.X, boss.Y));
    }

    [Fact]
    public void TheHeroIsPushedOutOfABossUnlessItIsAGhost()
    {
        CreateBoss();
        GiveHeroManyHp(100_000);
        boss.SetHero(boss.X, boss.Y);
        Health.Restore(100_000);
        RunFrames();
        Assert.Equal((608, boss.Y - 0.73f * 123), (boss.HeroX, boss.HeroY), NearlyEqual);
        Assert.True(Health.Exact < 100_000);
        brain.IsGhost = true;
        Health.CancelKnock();
        boss.SetHero(boss.X, boss.Y + 10);
        RunFrames();
        Assert.Equal((608, boss.Y + 10), (boss.HeroX, boss.HeroY), NearlyEqual);
    }

    [Fact]
    public void AHeroPushedOutOfABossStaysWhereHeCameOut()
    {
        CreateBoss();
        CheatFlags.God = true;
        for (var i = 0; i < 12; i++)
        {
            var insideBoss = BossBrain.GetPointAt(boss.X, boss.Y, i, 100);
            HeroPosition = boss.Paint.U(insideBoss.X, insideBoss.Y);
            RunFrames();
            var position = HeroPosition;
            RunFrames(5);
            AssertNear(position, HeroPosition, 0.05f);
        }
    }

    [Fact]
    public void AHeroInACornerIsPushedOutOfABoss()
    {
        CreateBoss();
        GiveHeroManyHp();
        (boss.X, boss.Y) = (BossBrain.Area.Right - 20, BossBrain.Area.Bottom + 20);
        boss.SetHero(BossBrain.Area.Right, BossBrain.Area.Bottom);
        RunFrames();
        Assert.True(BossBrain.Flat(boss.X, boss.Y, boss.HeroX, boss.HeroY) > 122);
    }

    [Fact]
    public void TheStrongerOfTwoSlowsCounts()
    {
        CreateBoss();
        boss.LanternSlow(3, 0.5f);
        boss.LanternSlow(10, 0.7f);
        boss.T = 100;
        Game.RunSeconds(2);
        Assert.Equal(99, boss.T, 0.05f);
        Game.RunSeconds(2);
        Assert.Equal(97.5f, boss.T, 0.05f);
    }

    private static bool NearlyEqual((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 1;
}
