using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class MineTests : ArenaTest
{
    [Theory]
    [InlineData(230, 1)]
    [InlineData(300, 2)]
    [InlineData(520, 3)]
    public void EachSlamShakesOneRing(float far, int slam)
    {
        Fight("mine", 1, rage: 1);
        Stand(Corner, "slamWarn");
        var at = BossBrain.GetPointAt(Boss.X, Boss.Y, -MathF.PI / 2, far);
        for (var i = 1; i <= 3; i++)
        {
            Stand(at, "slamLand");
            Assert.Equal(i >= slam ? 1 : 0, Hits.Count);
            Stand(at, () => Boss.State != "slamLand");
        }
    }

    [Fact]
    public void ItChargesToTheWallAndARockFallsOnTheHero()
    {
        Fight("mine", 1);
        Stand(BossBrain.Center, "charge");
        Hits.Clear();
        Stand(Corner, "stun");
        Assert.True(Boss.X is 152 or 1064 || Boss.Y is 674 or 1950, $"{Boss.X}, {Boss.Y}");
        Assert.Empty(Hits);
        Stand(Corner, "breath");
        Assert.Equal(["stun"], Hits);
    }

    [Theory]
    [InlineData(128)]
    [InlineData(1089)]
    public void WhoHugsAWallIsChargedAllTheSame(float wall)
    {
        Fight("mine", 1);
        Vector2 lured = new(wall, 900), waits = new(wall, 1500);
        foreach (var state in (string[])["jump", "land", "jump", "land"]) Stand(lured, state);
        Stand(waits, "charge");
        Hits.Clear();
        Stand(waits, "stun");
        Assert.Equal(["charge"], Hits);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DynamiteHurtsInItsRowsAndColumnsOnly(bool marked)
    {
        Fight("mine", 2, rage: 2);
        Assert.Equal("dyn", Boss.State);
        // All sticks of the first wave are thrown, none has burst.
        Stand(Corner, () => Boss.T < 98.2f);
        Hits.Clear();
        // A darker red is as bright as the ground for who can't see red, and the rows cross with safe ones.
        var at = Spots().First(p => Boss.Paint.Floor.Covers(p, static c => c is { R: > 0.8f, G: > 0.4f and < 0.5f }) == marked);
        Stand(at, () => Boss.T < 95.4f);
        Assert.Equal(marked, Hits.Count > 0);

        static IEnumerable<Vector2> Spots() =>
            from x in Enumerable.Range(0, 60) from y in Enumerable.Range(0, 80) select new Vector2(150 + 15 * x, 700 + 14 * y);
    }
}
