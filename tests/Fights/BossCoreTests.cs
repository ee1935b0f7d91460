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
    private readonly List<bool> ends = [];
    private BossCore boss = null!;

    private void Meet(int diff = 1, bool sleep = false)
    {
        OpenField();
        PutHeroOnOpenGround(1050, 1050, 12);
        // The hero stands at the lower edge of the arena.
        boss = BossCore.Create(brain, diff, HeroPosition * 86.4f - new Vector2(608, 700), null, null, Field.UnitRoot, sleep);
        boss.Ended += ends.Add;
    }

    private void Hit(int n) => boss.Damage(n, false, false, isMinor: true);

    [Fact]
    public void ItSleepsWakesAndCanThenBeHit()
    {
        Meet(sleep: true);
        Game.RunSeconds(5);
        Assert.Equal(("sleep", false, ""), (boss.State, boss.CanHit, brain.Rounds));
        boss.Resume();
        Game.RunSeconds(2.5f);
        Assert.Equal(("wake", false), (boss.State, boss.CanHit));
        Game.RunSeconds(0.15f);
        Assert.Equal(("enter", true), (boss.State, boss.CanHit));
        Game.RunSeconds(0.4f);
        Assert.Equal("R", brain.Rounds);
    }

    [Theory]
    [InlineData(1, 112)]
    [InlineData(2, 192)]
    public void AtAShareOfItsHealthItRoarsAsSoonAsItCan(int diff, int enough)
    {
        Meet(diff);
        Game.RunSeconds(1.2f);
        brain.IsBusy = true;
        Hit(enough - 1);
        RunFrames(2);
        Assert.False(boss.RageQ);
        Hit(1);
        RunFrames(5);
        Assert.Equal((true, "round"), (boss.RageQ, boss.State));
        brain.IsBusy = false;
        RunFrames();
        Assert.Equal(("roar", 2, false), (boss.State, boss.Phase, boss.CanHit));
        Game.RunSeconds(1.55f);
        Assert.True(boss.CanHit);
        Game.RunSeconds(6);
        Assert.StartsWith("RPRRPRR", brain.Rounds);
    }

    /// <summary>More than three flashes a second can cause seizures.</summary>
    [Fact]
    public void EachOfManyBlowsMakesItTrembleButFewLetItFlash()
    {
        Meet();
        Game.RunSeconds(1.2f);
        var (flashes, white) = (0, 0f);
        for (var frame = 0; frame < 180; frame++)
        {
            if (frame % 6 == 0) Hit(1);
            RunFrames();
            if (frame % 6 == 0) Assert.True(MathF.Abs(boss.BaseJitter) > 1);
            if (boss.FlashWhite > white) flashes++;
            white = boss.FlashWhite;
        }
        Assert.Equal(5, flashes);
    }

    /// <summary>Blows flash as well, and more than three flashes a second can cause seizures.</summary>
    [Fact]
    public void AMarkFlickersTwiceASecondAtMost()
    {
        Meet();
        brain.Mark = new Disc(BossBrain.Center, 300);
        var (times, was) = (0, true);
        for (var frame = 0; frame < 600; frame++)
        {
            RunFrames();
            var strong = boss.Paint.Floor.Covers(BossBrain.Center, static c => c is { A: > 0.45f, G: < 0.35f });
            if (strong && !was) times++;
            was = strong;
        }
        Assert.InRange(times, 1, 20);
    }

    [Theory]
    [InlineData(29, false)]
    [InlineData(27, true)]
    public void ItsTouchHurts(float gap, bool hurt)
    {
        Meet();
        Game.RunSeconds(1.2f);
        var full = Health.Hp;
        HeroPosition = boss.Paint.U(boss.X + brain.Def().Foot.X + gap, boss.Y);
        RunFrames();
        Assert.Equal(hurt, Health.Hp < full);
    }

    [Fact]
    public void TheFightEndsOnceWhoeverFalls()
    {
        Meet();
        GameSfx.Loop("wind", true);
        Hit(10_000);
        Hit(10);
        boss.HeroDown();
        Assert.Equal((0, "dead", true, 0), (boss.Hp, boss.State, boss.Won, GameSfx.PlayingLoopCount));
        Game.RunSeconds(2.5f);
        Assert.Empty(ends);
        Game.RunSeconds(0.2f);
        Assert.Equal([true], ends);
    }

    [Fact]
    public void AFaintedHeroLosesAndNothingSoundsOn()
    {
        LoadTablesAndAtlases();
        Meet();
        GameSfx.Loop("wind", true);
        Assert.Equal(1, GameSfx.PlayingLoopCount);
        boss.HeroDown();
        Hit(10_000);
        Assert.Equal((160, 0), (boss.Hp, GameSfx.PlayingLoopCount));
        Game.RunSeconds(1.9f);
        Assert.Empty(ends);
        Game.RunSeconds(0.2f);
        Assert.Equal([false], ends);
    }

    [Fact]
    public void WhoWalksOutFindsItRestedAndCalm()
    {
        Meet();
        Hit(120);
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
    // However little, it costs something.
    [InlineData(0.4f, 1)]
    public void ABlowCostsTheHeroAtLeastOne(float strength, int loss)
    {
        Meet();
        Health.SetMax(1000, fill: true);
        Assert.True(boss.Hurt(strength, boss.X, boss.Y));
        Assert.Equal(1000 - loss, Health.Hp);
        // He can't be hurt again at once.
        Assert.False(boss.Hurt(strength, boss.X, boss.Y));
    }

    [Fact]
    public void TheHeroCantStandInItsBody()
    {
        Meet();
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
    public void WhoWasPushedOutOfItsBodyStaysWhereHeCameOut()
    {
        Meet();
        CheatFlags.God = true;
        for (var i = 0; i < 12; i++)
        {
            var at = BossBrain.GetPointAt(boss.X, boss.Y, i, 100);
            HeroPosition = boss.Paint.U(at.X, at.Y);
            RunFrames();
            var stands = HeroPosition;
            RunFrames(5);
            AssertNear(stands, HeroPosition, 0.05f);
        }
    }

    [Fact]
    public void WhoIsInACornerComesOutFromUnderItsBody()
    {
        Meet();
        GiveHeroManyHp();
        (boss.X, boss.Y) = (BossBrain.Area.Right - 20, BossBrain.Area.Bottom + 20);
        boss.SetHero(BossBrain.Area.Right, BossBrain.Area.Bottom);
        RunFrames();
        Assert.True(BossBrain.Flat(boss.X, boss.Y, boss.HeroX, boss.HeroY) > 122);
    }

    [Fact]
    public void TheStrongerSlowingCounts()
    {
        Meet();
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
