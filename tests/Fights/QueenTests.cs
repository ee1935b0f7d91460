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
    public void AWallOfBeesSparesWhoStandsInItsGap(int diff, bool inGap)
    {
        Fight("queen", diff, rage: 1);
        Stand(Corner, "march");
        RunFrames();
        // On its green lane, or just beside it.
        var lane = Enumerable.Range(0, 900).Select(static i => 140f + i).Where(static x => IsSafe(x)).ToArray();
        var at = new Vector2(lane[0] + (inGap ? 1 : -2), 1400);
        // It has passed him when the next one shows its lane.
        Stand(at, static () => Boss.T < 98);
        Stand(at, static () => Boss.Paint.Floor.Covers(new Vector2(140, 1250), IsRed));
        Assert.Equal(inGap ? 0 : 1, Hits.Count);
    }

    [Fact]
    public void ALaneStaysRedUntilItsNeedleHasPassed()
    {
        Fight("queen", 1);
        var at = BossBrain.Center;
        Stand(at, "fanWarn");
        Stand(at, "fanGap");
        while (Hits.Count == 0)
        {
            Assert.True(Boss.Paint.Floor.Covers(at, IsRed));
            Stand(at, Once());
        }
        Stand(at, "call");
        Assert.Equal(["fanGap"], Hits);
    }

    [Theory]
    [InlineData(-2, 1)]
    [InlineData(1, 0)]
    public void TheCombBurstsAsFarAsItIsRed(float beyond, int hits)
    {
        Fight("queen", 1);
        var at = BossBrain.Center;
        Stand(at, "comb");
        RunFrames();
        var away = new Vector2(Boss.X > at.X ? -1 : 1, 0);
        // From the outer cell.
        at += 145 * away;
        while (Boss.Paint.Floor.Covers(at, IsRed)) at += away;
        Hits.Clear();
        Stand(at + beyond * away, "breath");
        Assert.Equal(hits, Hits.Count);
    }

    /// <summary>After one frame.</summary>
    private static Func<bool> Once()
    {
        var frames = 0;
        return () => frames++ > 0;
    }

    private static bool IsSafe(float x) => Boss.Paint.Floor.Covers(new Vector2(x, 1400), static c => c.G > 0.8f && c.R < 0.6f);

    private static bool IsRed(Color c) => c is { R: > 0.8f, G: < 0.4f };
}
