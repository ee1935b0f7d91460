using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

/// <summary>Tests what each kind of hazard does to a hero in its range, and that it spares him elsewhere. Distances are in design pixels.</summary>
public sealed class KindTests : FieldTest
{
    private const float PxPerCell = 86.4f;

    private readonly Vector2 center;

    /// <summary>Number of hits since the start, and number of ticks of damage over time.</summary>
    private int hitCount, tickCount;

    public KindTests()
    {
        OpenField();
        PutHeroOnOpenGround(1014, 1000, 8);
        center = HeroPosition * PxPerCell;
        CheatFlags.NoAttack = true;
        GiveHeroManyHp();
        Health.Hurted += (_, _) => hitCount++;
    }

    /// <summary>The hero stands at this offset from the hazard for one whole cycle.</summary>
    [Theory]
    [InlineData(K.Vine, 30, 0, 1, 0, 0, RootKind.Vine)]
    [InlineData(K.Vine, 50, 0, 1, 0, 0, RootKind.None)]
    [InlineData(K.Spore, 100, 0, 5, 0, 9, RootKind.None)]
    [InlineData(K.Spore, 120, 0, 5, 0, 0, RootKind.None)]
    [InlineData(K.Gas, 90, 0, 4.2f, 0, 4, RootKind.None)]
    [InlineData(K.Gas, 0, 75, 4.2f, 0, 0, RootKind.None)]
    [InlineData(K.Honey, 0, 0, 2, 0, 0, RootKind.None)]
    [InlineData(K.Sand, 0, 0, 1.3f, 0, 3, RootKind.None)]
    [InlineData(K.Thin, 40, 0, 1, 1, 0, RootKind.Ice)]
    [InlineData(K.Thin, 60, 0, 1, 0, 0, RootKind.None)]
    [InlineData(K.Statue, 300, 0, 4, 1, 0, RootKind.Ice)]
    [InlineData(K.Statue, 300, 120, 4, 0, 0, RootKind.None)]
    [InlineData(K.Statue, -100, 0, 4, 0, 0, RootKind.None)]
    [InlineData(K.Vent, 40, 0, 2.9f, 1, 0, RootKind.None)]
    [InlineData(K.Vent, 50, 0, 2.9f, 0, 0, RootKind.None)]
    public void AHazardAffectsOnlyAHeroInItsRange(K kind, float dx, float dy, float seconds, int hits, int ticks, RootKind binding)
    {
        AddHazard(kind);
        var result = HoldHeroAt(dx, dy, seconds);
        Assert.Equal((hits, ticks, binding), (hitCount, tickCount, result));
    }

    [Fact]
    public void AWitheringVineDoesNotHoldTheHero()
    {
        var vine = AddHazard(K.Vine);
        HoldHeroAt(0, 0, 1.3f);
        Assert.Equal("wither", vine.St);
        Assert.Equal(RootKind.None, HoldHeroAt(0, 0, 3.5f));
        Assert.Equal(RootKind.Vine, HoldHeroAt(0, 0, 1));
    }

    [Fact]
    public void HoneySlowsTheHeroOnlyWhileHeStandsInIt()
    {
        AddHazard(K.Honey);
        HoldHeroAt(0, 0, 0.1f);
        var slow = MeasureWalk();
        HoldHeroAt(200, 0, 0.3f);
        Assert.Equal(0.45f, slow / MeasureWalk(), 0.02f);
    }

    [Fact]
    public void AWhirlOfSandPullsTheHeroTowardsItsMiddle()
    {
        AddHazard(K.Sand);
        HeroPosition = (center + new Vector2(100, 0)) / PxPerCell;
        RunFrames(2);
        var before = HeroPosition.X;
        RunFrames(6);
        Assert.InRange((before - HeroPosition.X) * PxPerCell / 0.1f, 21, 23);
    }

    [Fact]
    public void ThinIceBreaksButSparesAHeroWhoLeavesInTime()
    {
        var ice = AddHazard(K.Thin);
        HoldHeroAt(0, 0, 0.5f);
        HoldHeroAt(90, 0, 0.5f);
        Assert.Equal(("hole", 0), (ice.St, hitCount));
        HoldHeroAt(90, 0, 4);
        Assert.Equal("ok", ice.St);
    }

    [Fact]
    public void ASnowballIsAnnouncedAndThenPushesTheHeroAlong()
    {
        var lane = AddHazard(K.Roll, static h => (h.X0, h.X1) = (h.X - 300, h.X + 300));
        HoldHeroAt(0, 60, 5);
        Assert.Equal(0, hitCount);
        Assert.True(Game.RunUntil(() => lane.P < 0.1f, 300));
        HoldHeroAt(0, 0, 0.9f);
        Assert.Equal((0, -1), (hitCount, lane.Bx));
        Assert.True(Game.RunUntil(() => hitCount > 0, 120));
        Assert.InRange(lane.Bx, center.X - 50, center.X);
        RunFrames(40);
        Assert.True(HeroPosition.X * PxPerCell > center.X + 100);
    }

    /// <summary>A hero at one end of a wide hazard is far from its middle, which he may never have seen.</summary>
    [Theory]
    [InlineData(K.Vine, false)]
    [InlineData(K.Roll, true)]
    [InlineData(K.HBeam, true)]
    [InlineData(K.Tiles, true)]
    public void AWideHazardIsInViewWhenItReachesTheHero(K kind, bool isInView)
    {
        var h = AddHazard(kind, static h =>
        {
            if (h.Kind != K.Vine) (h.X0, h.X1) = (h.X - 700, h.X + 1500);
            h.X += 400;
        });
        HoldHeroAt(-600, 0, 0.2f);
        Assert.Equal(isInView, Field.Hazards!.IsVisible(h));
    }

    [Fact]
    public void StatuesThatFreezeTheHeroInTurnLetHimGoInBetween()
    {
        for (var i = 0; i < 4; i++) AddHazard(K.Statue, h => h.T = 0.6f * i);
        var frozenFrames = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            HoldHeroAt(200, 0, 1 / 60f);
            if (Hero.IsRooted) frozenFrames++;
        }
        // The cold of the statues hurts him in the meantime.
        Assert.InRange(frozenFrames, 175, 185);
        Assert.InRange(hitCount, 4, 6);
    }

    /// <summary>The tower turns to the hero and warns him before it shoots. Walls stop its beam.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void ATowerAimsBeforeItShoots(bool hasWall, int hits)
    {
        var tower = AddHazard(K.Tower, static h => h.Ang = 2);
        if (hasWall) PlaceWalls((1016, 999), (1016, 1000), (1016, 1001));
        HeroPosition = (center + new Vector2(300, 0)) / PxPerCell;
        Assert.True(Game.RunUntil(() => tower.St == "aim", 240));
        RunFrames(45);
        Assert.Equal(("aim", 0), (tower.St, hitCount));
        RunFrames(20);
        Assert.Equal(hits, hitCount);
        if (hasWall) Assert.True(tower.EndX < 1016 * PxPerCell);
    }

    [Fact]
    public void EachPatternOfTilesStrikesOnce()
    {
        var cell = CellPos.FromPoint(HeroPosition);
        AddHazard(K.Tiles, h => (h.Cells, h.Pats) = ([cell, new CellPos(cell.X + 1, cell.Y)], [[0], [1]]));
        HoldHeroAt(0, 0, 0.9f);
        Assert.Equal(0, hitCount);
        HoldHeroAt(0, 0, 0.2f);
        Assert.Equal(1, hitCount);
        // Each pattern strikes only once. The next one strikes the neighbouring cell, then the first one hits the hero again.
        HoldHeroAt(0, 0, 1.5f);
        Assert.Equal(1, hitCount);
        HoldHeroAt(0, 0, 1.3f);
        Assert.Equal(2, hitCount);
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(0, 20, 0)]
    [InlineData(-200, 0, 0)]
    public void ABeamHurtsOnlyBetweenItsEnds(float dx, float dy, int hits)
    {
        var beam = AddHazard(K.HBeam, static h => (h.X0, h.X1) = (h.X - 200, h.X + 200));
        HoldHeroAt(0, 100, 0.1f);
        Game.RunUntil(() => beam.St == "off", 200);
        Game.RunUntil(() => beam.St == "warn", 200);
        HoldHeroAt(dx, dy, 0.7f);
        Assert.Equal(0, hitCount);
        HoldHeroAt(dx, dy, 0.8f);
        Assert.Equal(hits, hitCount);
    }

    [Fact]
    public void BeesDisappearAfterOneStingOrWhenTheyAreTired()
    {
        var comb = AddHazard(K.Comb, static h => h.Cd = 0);
        HeroPosition = (center + new Vector2(150, 0)) / PxPerCell;
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, 60));
        HoldHeroAt(150, 0, 2);
        Assert.Equal((1, 0), (hitCount, comb.Bees.Count));
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, 300));
        HoldHeroAt(1100, 0, 3.5f);
        Assert.Equal((1, 0), (hitCount, comb.Bees.Count));
    }

    [Fact]
    public void HazardsDoNotAffectAFaintedHero()
    {
        foreach (var kind in (K[])[K.Vine, K.Spore, K.Thin, K.Vent]) AddHazard(kind);
        Health.Smite(HeroPosition);
        hitCount = 0;
        RunFrames(90);
        Assert.Equal((0, false), (hitCount, Hero.IsRooted));
    }

    private Hz AddHazard(K kind, Action<Hz>? configure = null)
    {
        var h = Make(kind, center.X, center.Y);
        (h.T, h.Off) = (0, 0);
        configure?.Invoke(h);
        Field.Hazards!.AddFixed(h);
        return h;
    }

    /// <summary>Holds the hero at an offset from the hazard and counts what hurts him. Returns what bound him.</summary>
    private RootKind HoldHeroAt(float dx, float dy, float seconds)
    {
        var binding = RootKind.None;
        for (var i = 0; i < seconds * 60; i++)
        {
            HeroPosition = (center + new Vector2(dx, dy)) / PxPerCell;
            var (hp, hits) = (Health.Exact, hitCount);
            RunFrames();
            if (Health.Exact < hp && hitCount == hits) tickCount++;
            if (Hero.IsRooted) binding = Hero.BindKind;
        }
        return binding;
    }

    /// <summary>Returns how far the hero walks in 0.1 seconds.</summary>
    private float MeasureWalk()
    {
        var start = HeroPosition;
        HoldKeys(0.1f, Engine.Inputs.Key.D);
        return Vector2.Distance(start, HeroPosition);
    }
}
