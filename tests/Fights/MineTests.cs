using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class MineTests : ArenaTest
{
    [Theory]
    [InlineData(230, 1)]
    [InlineData(300, 2)]
    [InlineData(520, 3)]
    public void EachSlamHitsItsOwnRingAroundTheBoss(float distance, int firstHit)
    {
        StartFight("mine", 1, ragePattern: 1);
        HoldHeroAt(Corner, "slamWarn");
        var point = BossBrain.GetPointAt(Boss.X, Boss.Y, -MathF.PI / 2, distance);
        for (var i = 1; i <= 3; i++)
        {
            HoldHeroAt(point, "slamLand");
            Assert.Equal(i >= firstHit ? 1 : 0, HitStates.Count);
            HoldHeroAt(point, () => Boss.State != "slamLand");
        }
    }

    [Fact]
    public void AChargeEndsAtAWallAndThenARockFallsOnTheHero()
    {
        StartFight("mine", 1);
        HoldHeroAt(BossBrain.ArenaCenter, "charge");
        HitStates.Clear();
        HoldHeroAt(Corner, "stun");
        Assert.True(Boss.X is 152 or 1064 || Boss.Y is 674 or 1950, $"{Boss.X}, {Boss.Y}");
        Assert.Empty(HitStates);
        HoldHeroAt(Corner, "breath");
        Assert.Equal(["stun"], HitStates);
    }

    [Theory]
    [InlineData(128)]
    [InlineData(1089)]
    public void AChargeAlsoHitsAHeroBesideAWall(float x)
    {
        StartFight("mine", 1);
        Vector2 lurePoint = new(x, 900), waitingPoint = new(x, 1500);
        foreach (var state in (string[])["jump", "land", "jump", "land"]) HoldHeroAt(lurePoint, state);
        HoldHeroAt(waitingPoint, "charge");
        HitStates.Clear();
        HoldHeroAt(waitingPoint, "stun");
        Assert.Equal(["charge"], HitStates);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DynamiteHurtsOnlyInItsMarkedRowsAndColumns(bool isMarked)
    {
        StartFight("mine", 2, ragePattern: 2);
        Assert.Equal("dyn", Boss.State);
        // Wait until all sticks of the first wave are thrown, but none has exploded.
        HoldHeroAt(Corner, () => Boss.T < 98.2f);
        HitStates.Clear();
        // The warning must be a light red, because to players who can't see red a darker one looks like the ground.
        // The borders of the rows don't help them, because the rows cross safe ones.
        var point = ArenaPoints().First(p => Boss.Paint.Floor.Covers(p, static c => c is { R: > 0.8f, G: > 0.4f and < 0.5f }) == isMarked);
        HoldHeroAt(point, () => Boss.T < 95.4f);
        Assert.Equal(isMarked, HitStates.Count > 0);

        static IEnumerable<Vector2> ArenaPoints() =>
            from x in Enumerable.Range(0, 60) from y in Enumerable.Range(0, 80) select new Vector2(150 + 15 * x, 700 + 14 * y);
    }
}
