using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;

namespace Lampwarren.Tests.Fights;

public sealed class MineTests : ArenaTest
{
    [Theory]
    // The first slam hits everything up to 276 pixels, the second the ring from there to 487, and the third the rest of the arena.
    [InlineData(230, 1)]
    [InlineData(300, 2)]
    [InlineData(520, 3)]
    public void EachSlamHitsItsOwnRingAroundTheBoss(float distance, int slamThatHits)
    {
        StartFight("mine", diff: 1, rageRound: 1);
        HoldHeroAt(LowerLeftCorner, until: "slamWarn");
        var point = BossBrain.GetPointAt(Boss.X, Boss.Y, angle: -MathF.PI / 2, distance);
        for (var slam = 1; slam <= 3; slam++)
        {
            HoldHeroAt(point, until: "slamLand");
            Assert.Equal(slam >= slamThatHits ? 1 : 0, BossStatesThatHitHero.Count);
            HoldHeroAt(point, until: static () => Boss.State != "slamLand");
        }
    }

    [Fact]
    public void AChargeEndsAtAWallAndThenARockFallsOnTheHero()
    {
        // The boss charges at the middle of the arena and runs on to the wall.
        StartFight("mine", diff: 1);
        HoldHeroAt(BossBrain.ArenaCenter, until: "charge");
        BossStatesThatHitHero.Clear();
        HoldHeroAt(LowerLeftCorner, until: "stun");
        // The boss's centre can't leave this area, because its body needs space in front of the walls.
        var area = Rect.FromEdges(152, 674, 1064, 1950);
        var isAtWall = Boss.X == area.Left || Boss.X == area.Right || Boss.Y == area.Bottom || Boss.Y == area.Top;
        Assert.True(isAtWall, $"{Boss.X}, {Boss.Y}");
        Assert.Empty(BossStatesThatHitHero);
        // While the boss is stunned, a rock falls on the hero.
        HoldHeroAt(LowerLeftCorner, until: "breath");
        Assert.Equal(["stun"], BossStatesThatHitHero);
    }

    [Theory]
    [InlineData(128)]
    [InlineData(1089)]
    public void AChargeAlsoHitsAHeroBesideAWall(float x)
    {
        StartFight("mine", diff: 1);
        // Before it charges, the boss jumps at the hero twice. Lure it to a side wall with these jumps, so that it has to charge along this wall.
        Vector2 lurePoint = new(x, 900), waitingPoint = new(x, 1500);
        for (var jump = 0; jump < 2; jump++)
        {
            HoldHeroAt(lurePoint, until: "jump");
            HoldHeroAt(lurePoint, until: "land");
        }
        HoldHeroAt(waitingPoint, until: "charge");
        BossStatesThatHitHero.Clear();
        HoldHeroAt(waitingPoint, until: "stun");
        Assert.Equal(["charge"], BossStatesThatHitHero);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DynamiteHurtsOnlyInItsMarkedRowsAndColumns(bool isMarked)
    {
        // On hard, the boss throws dynamite in the second round of its rage.
        StartFight("mine", diff: 2, rageRound: 2);
        Assert.Equal("dyn", Boss.State);
        // Wait until all sticks of the first wave are thrown, but none has exploded.
        HoldHeroAt(LowerLeftCorner, until: static () => HasAttackLasted(seconds: 0.8f));
        BossStatesThatHitHero.Clear();
        // Marked ground must be lighter. Its borders aren't enough, because the safe ground between marked rows and columns has borders, too.
        var point = ArenaPoints().First(p => Boss.Paint.Floor.Covers(p, IsLightRed) == isMarked);
        // After 3.6 seconds, all sticks of the first wave have exploded.
        HoldHeroAt(point, until: static () => HasAttackLasted(seconds: 3.6f));
        Assert.Equal(isMarked, BossStatesThatHitHero.Count > 0);

        // A grid that covers the arena.
        static IEnumerable<Vector2> ArenaPoints() =>
            from x in Enumerable.Range(0, 60) from y in Enumerable.Range(0, 80) select new Vector2(150 + 15 * x, 700 + 14 * y);
    }
}
