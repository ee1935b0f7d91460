using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Tests.Hazards;

/// <summary>Tests what each kind of hazard does to a hero in its range, and that it spares him elsewhere. Distances are in design pixels.</summary>
public sealed class KindTests : FieldTest
{
    private const float PxPerCell = 86.4f;

    /// <summary>Position of the hazards in design pixels. At first, the hero is there, too.</summary>
    private readonly Vector2 hazardPositionPx;

    private int hitsOnHero;
    private RootKind lastRootKind;

    /// <summary>Number of times that the hero has lost hit points without a hit, such as by poison.</summary>
    private int damageOverTimeTickCount;

    public KindTests()
    {
        OpenField();
        PutHeroOnOpenGround(1014, 1000, radius: 8);
        hazardPositionPx = HeroPosition * PxPerCell;
        CheatFlags.NoAttack = true;
        GiveHeroManyHp();
        Health.Hurted += (_, _) => hitsOnHero++;
    }

    /// <summary>The hero is at an offset from the hazard for one whole cycle.</summary>
    [Theory]
    [InlineData(HazardKind.Vine, 30, 0, 1, 0, 0, RootKind.Vine)]
    [InlineData(HazardKind.Vine, 50, 0, 1, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Spore, 100, 0, 5, 0, 9, RootKind.None)]
    [InlineData(HazardKind.Spore, 120, 0, 5, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Gas, 90, 0, 4.2f, 0, 4, RootKind.None)]
    [InlineData(HazardKind.Gas, 0, 75, 4.2f, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Honey, 0, 0, 2, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Sand, 0, 0, 1.3f, 0, 3, RootKind.None)]
    [InlineData(HazardKind.Thin, 40, 0, 1, 1, 0, RootKind.Ice)]
    [InlineData(HazardKind.Thin, 60, 0, 1, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Statue, 300, 0, 4, 1, 0, RootKind.Ice)]
    [InlineData(HazardKind.Statue, 300, 120, 4, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Statue, -100, 0, 4, 0, 0, RootKind.None)]
    [InlineData(HazardKind.Vent, 40, 0, 2.9f, 1, 0, RootKind.None)]
    [InlineData(HazardKind.Vent, 50, 0, 2.9f, 0, 0, RootKind.None)]
    public void AHazardAffectsOnlyAHeroInItsRange(
        HazardKind kind, float pxRightOfHazard, float pxAboveHazard, float seconds, int hits, int damageOverTimeTicks, RootKind rootedBy)
    {
        AddHazard(kind);
        KeepHeroAt(pxRightOfHazard, pxAboveHazard, seconds);
        Assert.Equal((hits, damageOverTimeTicks, rootedBy), (hitsOnHero, damageOverTimeTickCount, lastRootKind));
    }

    [Fact]
    public void AWitheringVineDoesNotHoldTheHero()
    {
        var vine = AddHazard(HazardKind.Vine);
        // The hero is in the middle of the vine. It holds him for a moment, then it withers.
        KeepHeroAt(0, 0, seconds: 1.3f);
        Assert.Equal("wither", vine.State);
        lastRootKind = RootKind.None;
        KeepHeroAt(0, 0, seconds: 3.5f);
        Assert.Equal(RootKind.None, lastRootKind);
        // The vine has grown again.
        KeepHeroAt(0, 0, seconds: 1);
        Assert.Equal(RootKind.Vine, lastRootKind);
    }

    [Fact]
    public void HoneySlowsTheHeroOnlyWhileHeStandsInIt()
    {
        AddHazard(HazardKind.Honey);
        KeepHeroAt(0, 0, seconds: 0.1f);
        var slowWalk = WalkRightAndMeasureCells();
        // 200 design pixels beside the middle there is no honey. After a moment, the hero is no longer slowed.
        KeepHeroAt(200, 0, seconds: 0.3f);
        var normalWalk = WalkRightAndMeasureCells();
        Assert.Equal(0.45f, slowWalk / normalWalk, 0.02f);
    }

    [Fact]
    public void AWhirlOfSandPullsTheHeroTowardsItsMiddle()
    {
        AddHazard(HazardKind.Sand);
        HeroPosition = (hazardPositionPx + new Vector2(100, 0)) / PxPerCell;
        RunFrames(2);
        var startX = HeroPosition.X;
        const int Frames = 6;
        RunFrames(Frames);
        // In its middle, the whirl pulls the hero by 75 pixels per second. 100 pixels away from the middle, it pulls him by only 22.
        var pixelsPerSecond = (startX - HeroPosition.X) * PxPerCell / (Frames / 60f);
        Assert.InRange(pixelsPerSecond, 21, 23);
    }

    [Fact]
    public void ThinIceBreaksButSparesAHeroWhoLeavesInTime()
    {
        var ice = AddHazard(HazardKind.Thin);
        KeepHeroAt(0, 0, seconds: 0.5f);
        KeepHeroAt(90, 0, seconds: 0.5f);
        Assert.Equal(("hole", 0), (ice.State, hitsOnHero));
        // After four seconds, the hole has frozen over.
        KeepHeroAt(90, 0, seconds: 4);
        Assert.Equal("ok", ice.State);
    }

    [Fact]
    public void ASnowballIsAnnouncedAndThenPushesTheHeroAlong()
    {
        var lane = AddHazard(HazardKind.Roll, static h => (h.HazardLeftX, h.HazardRightX) = (h.X - 300, h.X + 300));
        // Beside the lane, the ball never hits him.
        KeepHeroAt(0, 60, seconds: 5);
        Assert.Equal(0, hitsOnHero);
        // The lane shows a warning for the first second of its cycle. Meanwhile there is no ball (-1).
        Assert.True(Game.RunUntil(() => lane.SecondsInCycle < 0.1f, maxSeconds: 300));
        KeepHeroAt(0, 0, seconds: 0.9f);
        Assert.Equal((0, -1), (hitsOnHero, lane.SnowballX));
        // The ball comes from the left and pushes him to the right.
        Assert.True(Game.RunUntil(() => hitsOnHero > 0, maxSeconds: 120));
        Assert.InRange(lane.SnowballX, hazardPositionPx.X - 50, hazardPositionPx.X);
        RunFrames(40);
        Assert.True(HeroPosition.X * PxPerCell > hazardPositionPx.X + 100);
    }

    [Theory]
    [InlineData(HazardKind.Vine, false)]
    [InlineData(HazardKind.Roll, true)]
    [InlineData(HazardKind.HBeam, true)]
    [InlineData(HazardKind.Tiles, true)]
    public void AWideHazardIsDrawnEvenWhenOnlyItsEndIsInView(HazardKind kind, bool isInView)
    {
        // The hazard's middle is 1000 pixels to the right of the hero, which is out of his view. All hazards but the vine are so wide that they reach him.
        var hazard = AddHazard(kind, static h =>
        {
            h.X += 1000;
            if (h.Kind != HazardKind.Vine) (h.HazardLeftX, h.HazardRightX) = (h.X - 1100, h.X + 1100);
        });
        KeepHeroAt(0, 0, seconds: 0.2f);
        Assert.Equal(isInView, Field.Hazards!.IsVisible(hazard));
    }

    [Fact]
    public void AfterThawingTheHeroCannotBeFrozenForThreeSeconds()
    {
        // The statues breathe 0.6 seconds after one another. Without three seconds of safety, the hero would be frozen again at once.
        for (var i = 0; i < 4; i++) AddHazard(HazardKind.Statue, h => h.SecondsInState = 0.6f * i);
        var frozenFrames = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            KeepHeroAt(200, 0, seconds: 1 / 60f);
            if (Hero.IsRooted) frozenFrames++;
        }
        // The first breath freezes him after 1.6 seconds for 1.5 seconds. Then he is safe for 3 seconds. So in 10 seconds he is frozen twice, for 180 frames.
        Assert.InRange(frozenFrames, 175, 185);
        // But the cold of the statues hurts him in the meantime.
        Assert.InRange(hitsOnHero, 4, 6);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void ATowerAimsBeforeItShoots(bool hasWall, int hits)
    {
        // At first, the tower looks in another direction. The walls are between the tower and the hero.
        const int WallX = 1016;
        var tower = AddHazard(HazardKind.Tower, static h => h.FacingAngle = 2);
        if (hasWall) PlaceWalls((WallX, 999), (WallX, 1000), (WallX, 1001));
        HeroPosition = (hazardPositionPx + new Vector2(300, 0)) / PxPerCell;
        Assert.True(Game.RunUntil(() => tower.State == "aim", maxSeconds: 240));
        // It aims for 0.8 seconds. The shot lasts 0.45 seconds.
        RunFrames(45);
        Assert.Equal(("aim", 0), (tower.State, hitsOnHero));
        RunFrames(20);
        Assert.Equal(hits, hitsOnHero);
        if (hasWall) Assert.True(tower.EndX < WallX * PxPerCell);
    }

    [Fact]
    public void GroupsOfTrapTilesStrikeOneAfterTheOther()
    {
        // The first pattern strikes the hero's cell, the second one the cell beside it. Each takes 1.4 seconds and strikes after the first second.
        var cell = CellPos.FromPoint(HeroPosition);
        AddHazard(HazardKind.Tiles, h => (h.Cells, h.TilePatterns) = ([cell, new CellPos(cell.X + 1, cell.Y)], [[0], [1]]));
        KeepHeroAt(0, 0, seconds: 0.9f);
        Assert.Equal(0, hitsOnHero);
        KeepHeroAt(0, 0, seconds: 0.2f);
        Assert.Equal(1, hitsOnHero);
        // Now the neighbouring cell is struck, and then the hero's cell again.
        KeepHeroAt(0, 0, seconds: 1.5f);
        Assert.Equal(1, hitsOnHero);
        KeepHeroAt(0, 0, seconds: 1.3f);
        Assert.Equal(2, hitsOnHero);
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(0, 20, 0)]
    [InlineData(-200, 0, 0)]
    public void ABeamHurtsOnlyBetweenItsEnds(float pxRightOfBeam, float pxAboveBeam, int expectedHits)
    {
        var beam = AddHazard(HazardKind.HBeam, static h => (h.HazardLeftX, h.HazardRightX) = (h.X - 200, h.X + 200));
        // The beam only works while the hero is near. Wait beside it for the beginning of a warning.
        KeepHeroAt(0, 100, seconds: 0.1f);
        Game.RunUntil(() => beam.State == "off", maxSeconds: 200);
        Game.RunUntil(() => beam.State == "warn", maxSeconds: 200);
        // The warning lasts 0.8 seconds. Then the beam burns for another 0.8 seconds.
        KeepHeroAt(pxRightOfBeam, pxAboveBeam, seconds: 0.7f);
        Assert.Equal(0, hitsOnHero);
        KeepHeroAt(pxRightOfBeam, pxAboveBeam, seconds: 0.8f);
        Assert.Equal(expectedHits, hitsOnHero);
    }

    [Fact]
    public void BeesDisappearAfterOneStingOrWhenTheyAreTired()
    {
        // Both bees come out. The first one stings the hero, so he is invincible for a moment. The second one then dies without hurting him.
        var comb = AddHazard(HazardKind.Comb, static h => h.CooldownSecondsLeft = 0);
        HeroPosition = (hazardPositionPx + new Vector2(150, 0)) / PxPerCell;
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, maxSeconds: 60));
        KeepHeroAt(150, 0, seconds: 2);
        Assert.Equal((1, 0), (hitsOnHero, comb.Bees.Count));
        // The next two bees don't reach the hero, who is far away. They live for 3.4 seconds.
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, maxSeconds: 300));
        KeepHeroAt(1100, 0, seconds: 3.5f);
        Assert.Equal((1, 0), (hitsOnHero, comb.Bees.Count));
    }

    [Fact]
    public void HazardsDoNotAffectAFaintedHero()
    {
        foreach (var kind in (HazardKind[])[HazardKind.Vine, HazardKind.Spore, HazardKind.Thin, HazardKind.Vent]) AddHazard(kind);
        Health.Smite(HeroPosition);
        hitsOnHero = 0;
        RunFrames(90);
        Assert.Equal((0, false), (hitsOnHero, Hero.IsRooted));
    }

    private Hazard AddHazard(HazardKind kind, Action<Hazard>? configure = null)
    {
        var h = Make(kind, hazardPositionPx.X, hazardPositionPx.Y);
        (h.SecondsInState, h.CycleOffsetSeconds) = (0, 0); // Its cycle begins now.
        configure?.Invoke(h);
        Field.Hazards!.AddFixed(h);
        return h;
    }

    /// <summary>Keeps the hero at an offset from the hazard, and records what happens to him there.</summary>
    private void KeepHeroAt(float pxRightOfHazard, float pxAboveHazard, float seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            HeroPosition = (hazardPositionPx + new Vector2(pxRightOfHazard, pxAboveHazard)) / PxPerCell;
            var (hp, hits) = (Health.Exact, hitsOnHero);
            RunFrames();
            var hasLostHpWithoutHit = Health.Exact < hp && hitsOnHero == hits;
            if (hasLostHpWithoutHit) damageOverTimeTickCount++;
            if (Hero.IsRooted) lastRootKind = Hero.BindKind;
        }
    }

    private float WalkRightAndMeasureCells()
    {
        var start = HeroPosition;
        HoldKeys(0.1f, Engine.Inputs.Key.D);
        return Vector2.Distance(start, HeroPosition);
    }
}
