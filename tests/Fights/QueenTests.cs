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
        HoldHeroAt(Corner, "march");
        RunFrames();
        // Stand on the green lane, or just beside it.
        var safeX = Enumerable.Range(0, 900).Select(static i => 140f + i).Where(static x => IsSafe(x)).ToArray();
        var point = new Vector2(safeX[0] + (inGap ? 1 : -2), 1400);
        // When the next wall shows its lane, the first wall has passed the hero.
        HoldHeroAt(point, static () => Boss.T < 98);
        HoldHeroAt(point, static () => Boss.Paint.Floor.Covers(new Vector2(140, 1250), IsRed));
        Assert.Equal(inGap ? 0 : 1, HitStates.Count);
    }

    [Fact]
    public void ALaneStaysRedUntilItsNeedleHasPassed()
    {
        StartFight("queen", 1);
        var point = BossBrain.ArenaCenter;
        HoldHeroAt(point, "fanWarn");
        HoldHeroAt(point, "fanGap");
        while (HitStates.Count == 0)
        {
            Assert.True(Boss.Paint.Floor.Covers(point, IsRed));
            HoldHeroAt(point, AfterOneFrame());
        }
        HoldHeroAt(point, "call");
        Assert.Equal(["fanGap"], HitStates);
    }

    [Theory]
    [InlineData(-2, 1)]
    [InlineData(1, 0)]
    public void TheCombHurtsExactlyAsFarAsItsWarning(float distancePastWarning, int hits)
    {
        StartFight("queen", 1);
        var point = BossBrain.ArenaCenter;
        HoldHeroAt(point, "comb");
        RunFrames();
        var direction = new Vector2(Boss.X > point.X ? -1 : 1, 0);
        // Start in the outermost cell of the comb.
        point += 145 * direction;
        while (Boss.Paint.Floor.Covers(point, IsRed)) point += direction;
        HitStates.Clear();
        HoldHeroAt(point + distancePastWarning * direction, "breath");
        Assert.Equal(hits, HitStates.Count);
    }

    /// <summary>Returns a condition that becomes true after one frame.</summary>
    private static Func<bool> AfterOneFrame()
    {
        var frames = 0;
        return () => frames++ > 0;
    }

    private static bool IsSafe(float x) => Boss.Paint.Floor.Covers(new Vector2(x, 1400), static c => c.G > 0.8f && c.R < 0.6f);

    private static bool IsRed(Color c) => c is { R: > 0.8f, G: < 0.4f };
}
