using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class BossCoreTests : FieldTest
{
    private const int BossHpOnNormal = 160;

    private readonly ScriptedBoss brain = new();
    private readonly List<bool> wasFightWon = []; // for each fight that has ended
    private BossCore boss = null!;

    /// <summary>Radius of the circle that the boss covers on the ground.</summary>
    private float BossBodyRadiusPx => brain.Def().Foot.X;

    private void CreateBoss(int diff = 1, bool sleep = false)
    {
        OpenField();
        PutHeroOnOpenGround(1050, 1050, radius: 12);
        boss = brain.CreateAboveHero(diff, isAsleep: sleep);
        boss.Ended += wasFightWon.Add;
    }

    [Fact]
    public void ABossCanBeHitOnlyAfterItHasWoken()
    {
        CreateBoss(sleep: true);
        Game.RunSeconds(5);
        Assert.Equal(("sleep", false, ""), (boss.State, boss.CanHit, brain.BegunPatternNames));
        // The boss needs 2.6 seconds to wake up.
        boss.Resume();
        Game.RunSeconds(2.5f);
        Assert.Equal(("wake", false), (boss.State, boss.CanHit));
        Game.RunSeconds(0.15f);
        Assert.Equal(("enter", true), (boss.State, boss.CanHit));
        Game.RunSeconds(0.4f);
        Assert.Equal("normal", brain.BegunPatternNames);
    }

    [Theory]
    // The rage begins at 30 % of 160 hit points, and on hard at 40 % of 320.
    [InlineData(1, 112)]
    [InlineData(2, 192)]
    public void ABossWithLittleHealthStartsItsRageAsSoonAsItsPatternEnds(int diff, int damageUntilRage)
    {
        CreateBoss(diff);
        // Wait until the first pattern has begun.
        Game.RunSeconds(1.2f);
        brain.IsRageBlocked = true;
        boss.TakeDamage(damageUntilRage - 1);
        RunFrames(2);
        Assert.False(boss.IsRageDue);
        boss.TakeDamage(1);
        RunFrames(5);
        Assert.True(boss.IsRageDue);
        Assert.Equal("pattern", boss.State);
        brain.IsRageBlocked = false;
        RunFrames();
        // The boss can't be hit during the roar with which the rage begins.
        Assert.Equal(("roar", 2, false), (boss.State, boss.Phase, boss.CanHit));
        Game.RunSeconds(1.55f);
        Assert.True(boss.CanHit);
        Game.RunSeconds(6);
        // In its rage, the boss has two normal rounds after each rage round.
        Assert.StartsWith("normal rage normal normal rage normal normal", brain.BegunPatternNames);
    }

    [Fact]
    public void EveryHitShakesABossButOnlySomeMakeItFlash()
    {
        // More than three flashes a second can cause seizures.
        CreateBoss();
        // Wait until the first pattern has begun.
        Game.RunSeconds(1.2f);
        // Hit the boss ten times a second, for three seconds.
        var (flashes, lastFlash) = (0, 0f);
        for (var frame = 0; frame < 180; frame++)
        {
            var isHit = frame % 6 == 0;
            if (isHit) boss.TakeDamage(1);
            RunFrames();
            if (isHit) Assert.True(MathF.Abs(boss.BaseJitter) > 1);
            // A flash begins when the body gets whiter, and then fades.
            if (boss.FlashWhite > lastFlash) flashes++;
            lastFlash = boss.FlashWhite;
        }
        // The next flash can only begin 0.6 seconds after the last one.
        Assert.Equal(5, flashes);
    }

    [Fact]
    public void AWarningFlickersAtMostTwiceASecond()
    {
        // More than three flashes a second can cause seizures. Warnings must stay below that, because the boss also flashes when it is hit.
        CreateBoss();
        brain.Warning = new Disc(BossBrain.ArenaCenter, 300);
        const int Seconds = 10;
        // The warning alternates between a pale and a strong red.
        var (flickerCount, wasStrong) = (0, true);
        for (var frame = 0; frame < 60 * Seconds; frame++)
        {
            RunFrames();
            var isStrong = boss.Paint.Floor.Covers(BossBrain.ArenaCenter, static c => c is { A: > 0.45f, G: < 0.35f });
            if (isStrong && !wasStrong) flickerCount++;
            wasStrong = isStrong;
        }
        Assert.InRange(flickerCount, 1, 2 * Seconds);
    }

    [Theory]
    // The hero's feet have a radius of 23 pixels, and the touch reaches 5 pixels beyond the body. So he is hurt up to 28 pixels from the body.
    [InlineData(29, false)]
    [InlineData(27, true)]
    public void TheTouchOfABossHurtsTheHero(float gap, bool isHurt)
    {
        CreateBoss();
        // Wait until the first pattern has begun.
        Game.RunSeconds(1.2f);
        var hpBefore = Health.Hp;
        var bodyEdge = boss.X + BossBodyRadiusPx;
        HeroPosition = boss.ArenaToWorld(new(bodyEdge + gap, boss.Y));
        RunFrames();
        Assert.Equal(isHurt, Health.Hp < hpBefore);
    }

    [Fact]
    public void AFightEndsOnlyOnceWhenTheHeroFaintsAfterHisWin()
    {
        CreateBoss();
        // A sound that repeats, as if it belonged to an attack. It must stop when the fight is decided.
        GameSfx.Loop("wind", shouldPlay: true);
        boss.TakeDamage(10_000);
        boss.TakeDamage(10);
        boss.HeroDown();
        Assert.Equal((0, "dead", true), (boss.Hp, boss.State, boss.Won));
        Assert.Equal(0, GameSfx.PlayingLoopCount);
        // The fight ends 2.6 seconds after the last hit.
        Game.RunSeconds(2.5f);
        Assert.Empty(wasFightWon);
        Game.RunSeconds(0.2f);
        Assert.Equal([true], wasFightWon);
    }

    [Fact]
    public void AFaintedHeroLosesAndLoopingSoundsStop()
    {
        LoadTablesAndAtlases();
        CreateBoss();
        GameSfx.Loop("wind", shouldPlay: true);
        Assert.Equal(1, GameSfx.PlayingLoopCount);
        boss.HeroDown();
        boss.TakeDamage(10_000);
        Assert.Equal(BossHpOnNormal, boss.Hp);
        Assert.Equal(0, GameSfx.PlayingLoopCount);
        // The fight ends two seconds after the hero has fainted.
        Game.RunSeconds(1.9f);
        Assert.Empty(wasFightWon);
        Game.RunSeconds(0.2f);
        Assert.Equal([false], wasFightWon);
    }

    [Fact]
    public void ABossRecoversAndCalmsDownWhenTheHeroLeaves()
    {
        CreateBoss();
        // This is enough damage to begin the rage.
        boss.TakeDamage(120);
        Game.RunSeconds(3);
        (boss.X, boss.Y) = (900, 1000);
        boss.Retreat();
        Assert.Equal(BossHpOnNormal, boss.Hp);
        Assert.Equal((1, false), (boss.Phase, boss.CanHit));
        // If the hero returns while the boss walks home, the fight continues at once. "enter" is the short pause before the next pattern.
        boss.Resume();
        Assert.Equal("enter", boss.State);
        boss.Retreat();
        Game.RunSeconds(3);
        Assert.True(boss.Asleep);
        Assert.Equal((608, 1464), (boss.X, boss.Y));
    }

    [Theory]
    [InlineData(100, 100)]
    // Even a very weak attack costs a hit point.
    [InlineData(0.4f, 1)]
    public void AnAttackCostsTheHeroAtLeastOneHitPoint(float attackDamage, int lostHp)
    {
        CreateBoss();
        const int HeroHp = 1000;
        Health.SetMax(HeroHp, fill: true);
        // Hurt returns whether the hero lost hit points.
        Assert.True(boss.Hurt(attackDamage, fromX: boss.X, fromY: boss.Y));
        Assert.Equal(HeroHp - lostHp, Health.Hp);
        // After a hit, the hero is invincible for a moment.
        Assert.False(boss.Hurt(attackDamage, fromX: boss.X, fromY: boss.Y));
    }

    [Fact]
    public void TheHeroIsPushedOutOfABossUnlessItIsAGhost()
    {
        CreateBoss();
        const int HeroHp = 100_000;
        boss.PutHeroAt(boss.X, boss.Y);
        GiveHeroManyHp(HeroHp);
        RunFrames();
        // A hero in the middle of the body is pushed down, until his feet touch the body's edge.
        var distance = BossBrain.GroundYScale * (BossBodyRadiusPx + BossBrain.HeroFoot);
        Assert.Equal((BossBrain.ArenaCenter.X, boss.Y - distance), (boss.HeroX, boss.HeroY), NearlyEqual);
        Assert.True(Health.Exact < HeroHp);

        brain.IsGhost = true;
        Health.CancelKnock();
        boss.PutHeroAt(boss.X, boss.Y + 10);
        RunFrames();
        Assert.Equal((BossBrain.ArenaCenter.X, boss.Y + 10), (boss.HeroX, boss.HeroY), NearlyEqual);
    }

    [Fact]
    public void AHeroPushedOutOfABossStaysWhereHeCameOut()
    {
        CreateBoss();
        CheatFlags.God = true;
        // Put the hero into the boss on all sides of its middle. The angle is in radians, so 12 steps go around almost twice.
        for (var angle = 0; angle < 12; angle++)
        {
            var insideBoss = BossBrain.GetPointAt(boss.X, boss.Y, angle, distance: 100);
            HeroPosition = boss.ArenaToWorld(insideBoss);
            RunFrames();
            var positionOutside = HeroPosition;
            RunFrames(5);
            AssertNear(positionOutside, HeroPosition, 0.05f);
        }
    }

    [Fact]
    public void AHeroInACornerIsPushedOutOfABoss()
    {
        CreateBoss();
        GiveHeroManyHp();
        // The hero stands in the lower right corner of the arena. The boss's middle is 20 pixels away from both walls, so its body covers the corner.
        (boss.X, boss.Y) = (BossBrain.Area.Right - 20, BossBrain.Area.Bottom + 20);
        boss.PutHeroAt(BossBrain.Area.Right, BossBrain.Area.Bottom);
        RunFrames();
        var distance = GroundGeometry.GetDistance(new(boss.X, boss.Y), new(boss.HeroX, boss.HeroY));
        var distanceAtEdge = BossBodyRadiusPx + BossBrain.HeroFoot;
        Assert.True(distance > distanceAtEdge - 1);
    }

    [Fact]
    public void OnlyTheStrongerOfTwoSlowingEffectsCounts()
    {
        CreateBoss();
        boss.LanternSlow(seconds: 3, speedShare: 0.5f);
        // This slow is weaker than the first one, so it has no effect, not even after the first one has ended.
        boss.LanternSlow(seconds: 10, speedShare: 0.7f);
        // The boss's time runs at half speed for three seconds, and then at full speed.
        boss.StateSecondsLeft = 100;
        Game.RunSeconds(2);
        Assert.Equal(100 - 2 * 0.5f, boss.StateSecondsLeft, 0.05f);
        Game.RunSeconds(2);
        Assert.Equal(100 - 3 * 0.5f - 1, boss.StateSecondsLeft, 0.05f);
    }

    private static bool NearlyEqual((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) + MathF.Abs(a.Y - b.Y) < 1;
}
