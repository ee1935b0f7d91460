using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class QueenTests : ArenaTest
{
    /// <summary>X of a point close to the left wall of the arena.</summary>
    private const float XNearLeftWallPx = 140;

    private const float HeroYPx = 1400;

    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void AWallOfBeesMissesAHeroWhoStandsInItsGap(int diff, bool inGap)
    {
        // In the first round of her rage, the queen sends walls of bees through the arena. The state "march" begins with the first one.
        StartFight("queen", diff, rageRound: 1);
        HoldHeroAt(LowerLeftCorner, until: "march");
        RunFrames();
        // The first wall moves down. Its gap passes over a green lane. Stand just inside or just outside of the left edge of this lane.
        var leftEdgeOfLane = Enumerable.Range(0, 900).Select(static i => XNearLeftWallPx + i).First(static x => IsGroundGreenAt(x));
        var point = new Vector2(leftEdgeOfLane + (inGap ? 1 : -2), HeroYPx);
        HoldHeroAt(point, until: static () => HasAttackLasted(seconds: 1));
        // Now the first wall begins to move. When the warning of the next wall makes the ground red again, the first one has passed the hero.
        HoldHeroAt(point, until: IsNextWallAnnounced);
        Assert.Equal(inGap ? 0 : 1, BossStatesThatHitHero.Count);

        static bool IsNextWallAnnounced() => Boss.Paint.Floor.Covers(new Vector2(XNearLeftWallPx, 1250), IsRed);
    }

    [Fact]
    public void TheWarningOfANeedleStaysUntilTheNeedleHasPassed()
    {
        StartFight("queen", diff: 1);
        var point = BossBrain.ArenaCenter;
        // The queen aims in the state "fanWarn". The needles fly in the state "fanGap".
        HoldHeroAt(point, until: "fanWarn");
        HoldHeroAt(point, until: "fanGap");
        // Until a needle hits the hero, the ground under him must be red.
        while (BossStatesThatHitHero.Count == 0)
        {
            Assert.True(Boss.Paint.Floor.Covers(point, IsRed));
            HoldHeroAt(point, until: AfterOneFrame());
        }
        // No other needle hits him before the next attack.
        HoldHeroAt(point, until: "call");
        Assert.Equal(["fanGap"], BossStatesThatHitHero);
    }

    [Theory]
    [InlineData(-2, 1)]
    [InlineData(1, 0)]
    public void HoneycombsHurtExactlyAsFarAsTheirWarning(float distancePastWarning, int hits)
    {
        // In the state "comb", honeycombs appear on the ground around the hero and burst. The next state is "breath".
        StartFight("queen", diff: 1);
        HoldHeroAt(BossBrain.ArenaCenter, until: "comb");
        RunFrames();
        // Look for the edge of the outermost honeycomb on the side away from the boss.
        var direction = new Vector2(Boss.X > BossBrain.ArenaCenter.X ? -1 : 1, 0);
        const float DistanceBetweenHoneycombs = 145;
        var edge = FindEdgeOfWarning(BossBrain.ArenaCenter + DistanceBetweenHoneycombs * direction, direction, IsRed);
        BossStatesThatHitHero.Clear();
        HoldHeroAt(edge + distancePastWarning * direction, until: "breath");
        Assert.Equal(hits, BossStatesThatHitHero.Count);
    }

    private static Func<bool> AfterOneFrame()
    {
        var frames = 0;
        return () => frames++ > 0;
    }

    /// <summary>Whether the ground is green.</summary>
    private static bool IsGroundGreenAt(float x) => Boss.Paint.Floor.Covers(new Vector2(x, HeroYPx), static c => c.G > 0.8f && c.R < 0.6f);

    private static bool IsRed(Color c) => c is { R: > 0.8f, G: < 0.4f };
}
