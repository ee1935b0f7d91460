using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class QueenTests : ArenaTest
{
    [Theory]
    [InlineData(1, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(2, false)]
    public void AWallOfBeesMissesAHeroWhoStandsInItsGap(int diff, bool inGap)
    {
        StartFight("queen", diff, ragePattern: 1);
        HoldHeroAt(Corner, until: "march");
        RunFrames();
        // Find the left edge of the green lane that leads through the gap. Stand just inside of the lane, or just beside it.
        var laneStart = Enumerable.Range(0, 900).Select(static i => 140f + i).First(static x => IsSafe(x));
        var point = new Vector2(laneStart + (inGap ? 1 : -2), 1400);
        HoldHeroAt(point, until: static () => HasAttackLasted(1));
        // When the next wall shows its lane, the first wall has passed the hero.
        HoldHeroAt(point, until: static () => Boss.Paint.Floor.Covers(new Vector2(140, 1250), IsRed));
        Assert.Equal(inGap ? 0 : 1, HitStates.Count);
    }

    [Fact]
    public void ALaneStaysRedUntilItsNeedleHasPassed()
    {
        StartFight("queen", diff: 1);
        var point = BossBrain.ArenaCenter;
        // The queen aims in the state "fanWarn". The needles fly in the state "fanGap".
        HoldHeroAt(point, until: "fanWarn");
        HoldHeroAt(point, until: "fanGap");
        // Until a needle hits the hero, the ground under him must be red.
        while (HitStates.Count == 0)
        {
            Assert.True(Boss.Paint.Floor.Covers(point, IsRed));
            HoldHeroAt(point, until: AfterOneFrame());
        }
        // No other needle hits him before the next attack.
        HoldHeroAt(point, until: "call");
        Assert.Equal(["fanGap"], HitStates);
    }

    [Theory]
    [InlineData(-2, 1)]
    [InlineData(1, 0)]
    public void TheCombHurtsExactlyAsFarAsItsWarning(float distancePastWarning, int hits)
    {
        StartFight("queen", diff: 1);
        HoldHeroAt(BossBrain.ArenaCenter, until: "comb");
        RunFrames();
        // The comb consists of cells around the hero. Go away from the boss, from the middle of the outermost cell to its edge.
        var direction = new Vector2(Boss.X > BossBrain.ArenaCenter.X ? -1 : 1, 0);
        const float DistanceBetweenCells = 145;
        var edge = FindEdgeOfWarning(BossBrain.ArenaCenter + DistanceBetweenCells * direction, direction, IsRed);
        HitStates.Clear();
        HoldHeroAt(edge + distancePastWarning * direction, until: "breath");
        Assert.Equal(hits, HitStates.Count);
    }

    /// <summary>Returns a condition that becomes true after one frame.</summary>
    private static Func<bool> AfterOneFrame()
    {
        var frames = 0;
        return () => frames++ > 0;
    }

    /// <summary>Whether the ground is green at this position from left to right.</summary>
    private static bool IsSafe(float x) => Boss.Paint.Floor.Covers(new Vector2(x, 1400), static c => c.G > 0.8f && c.R < 0.6f);

    private static bool IsRed(Color c) => c is { R: > 0.8f, G: < 0.4f };
}
