using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Hazards.FieldHazards;

namespace Lampwarren.Tests.Hazards;

/// <summary>What each kind does to a hero in its reach, and that it spares him elsewhere. Lengths are design pixels.</summary>
public sealed class KindTests : FieldTest
{
    private const float T = 86.4f;

    private readonly Vector2 spot;

    /// <summary>Blows, and harm that goes on, since the start.</summary>
    private int blows, wounds;

    public KindTests()
    {
        OpenField();
        PutHeroOnOpenGround(1014, 1000, 8);
        spot = HeroPosition * T;
        CheatFlags.NoAttack = true;
        GiveHeroManyHp();
        Health.Hurted += (_, _) => blows++;
    }

    /// <summary>A hero who stands there for one whole cycle.</summary>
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
    public void HarmsWhoIsInReach(K kind, float dx, float dy, float seconds, int hits, int ticks, RootKind bound)
    {
        Put(kind);
        var seen = Stay(dx, dy, seconds);
        Assert.Equal((hits, ticks, bound), (blows, wounds, seen));
    }

    [Fact]
    public void VineHoldsNobodyWhileItWithers()
    {
        var vine = Put(K.Vine);
        Stay(0, 0, 1.3f);
        Assert.Equal("wither", vine.St);
        Assert.Equal(RootKind.None, Stay(0, 0, 3.5f));
        Assert.Equal(RootKind.Vine, Stay(0, 0, 1));
    }

    [Fact]
    public void HoneySlowsAndLetsGo()
    {
        Put(K.Honey);
        Stay(0, 0, 0.1f);
        var slow = Walk();
        Stay(200, 0, 0.3f);
        Assert.Equal(0.45f, slow / Walk(), 0.02f);
    }

    [Fact]
    public void WhirlPullsTowardsItsMiddle()
    {
        Put(K.Sand);
        HeroPosition = (spot + new Vector2(100, 0)) / T;
        RunFrames(2);
        var before = HeroPosition.X;
        RunFrames(6);
        Assert.InRange((before - HeroPosition.X) * T / 0.1f, 21, 23);
    }

    [Fact]
    public void IceSparesWhoLeavesInTimeButBreaks()
    {
        var ice = Put(K.Thin);
        Stay(0, 0, 0.5f);
        Stay(90, 0, 0.5f);
        Assert.Equal(("hole", 0), (ice.St, blows));
        Stay(90, 0, 4);
        Assert.Equal("ok", ice.St);
    }

    [Fact]
    public void SnowballWarnsThenDrivesTheHeroAlong()
    {
        var lane = Put(K.Roll, static h => (h.X0, h.X1) = (h.X - 300, h.X + 300));
        Stay(0, 60, 5);
        Assert.Equal(0, blows);
        Assert.True(Game.RunUntil(() => lane.P < 0.1f, 300));
        Stay(0, 0, 0.9f);
        Assert.Equal((0, -1), (blows, lane.Bx));
        Assert.True(Game.RunUntil(() => blows > 0, 120));
        Assert.InRange(lane.Bx, spot.X - 50, spot.X);
        RunFrames(40);
        Assert.True(HeroPosition.X * T > spot.X + 100);
    }

    /// <summary>A hero at one end of a wide thing is far from its middle, which he may never have seen.</summary>
    [Theory]
    [InlineData(K.Vine, false)]
    [InlineData(K.Roll, true)]
    [InlineData(K.HBeam, true)]
    [InlineData(K.Tiles, true)]
    public void WhatReachesToTheHeroIsSeen(K kind, bool seen)
    {
        var h = Put(kind, static h =>
        {
            if (h.Kind != K.Vine) (h.X0, h.X1) = (h.X - 700, h.X + 1500);
            h.X += 400;
        });
        Stay(-600, 0, 0.2f);
        Assert.Equal(seen, Field.Hazards!.IsVisible(h));
    }

    [Fact]
    public void StatuesThatFreezeByTurnsLetHimGoForAMoment()
    {
        for (var i = 0; i < 4; i++) Put(K.Statue, h => h.T = 0.6f * i);
        var held = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            Stay(200, 0, 1 / 60f);
            if (Hero.IsRooted) held++;
        }
        // Their cold hurts him meanwhile.
        Assert.InRange(held, 175, 185);
        Assert.InRange(blows, 4, 6);
    }

    /// <summary>The beam turns to the hero, warns, and stops at walls.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void TowerAimsThenShoots(bool wall, int hits)
    {
        var tower = Put(K.Tower, static h => h.Ang = 2);
        if (wall) PlaceWalls((1016, 999), (1016, 1000), (1016, 1001));
        HeroPosition = (spot + new Vector2(300, 0)) / T;
        Assert.True(Game.RunUntil(() => tower.St == "aim", 240));
        RunFrames(45);
        Assert.Equal(("aim", 0), (tower.St, blows));
        RunFrames(20);
        Assert.Equal(hits, blows);
        if (wall) Assert.True(tower.EndX < 1016 * T);
    }

    [Fact]
    public void TilesStrikeTheirPatternOnce()
    {
        var cell = CellPos.FromPoint(HeroPosition);
        Put(K.Tiles, h => (h.Cells, h.Pats) = ([cell, new CellPos(cell.X + 1, cell.Y)], [[0], [1]]));
        Stay(0, 0, 0.9f);
        Assert.Equal(0, blows);
        Stay(0, 0, 0.2f);
        Assert.Equal(1, blows);
        // Who comes after the blow is spared; then it's the neighbour's turn.
        Stay(0, 0, 1.5f);
        Assert.Equal(1, blows);
        Stay(0, 0, 1.3f);
        Assert.Equal(2, blows);
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(0, 20, 0)]
    [InlineData(-200, 0, 0)]
    public void BeamBurnsBetweenItsEnds(float dx, float dy, int hits)
    {
        var beam = Put(K.HBeam, static h => (h.X0, h.X1) = (h.X - 200, h.X + 200));
        Stay(0, 100, 0.1f);
        Game.RunUntil(() => beam.St == "off", 200);
        Game.RunUntil(() => beam.St == "warn", 200);
        Stay(dx, dy, 0.7f);
        Assert.Equal(0, blows);
        Stay(dx, dy, 0.8f);
        Assert.Equal(hits, blows);
    }

    [Fact]
    public void BeesStingOnceOrTire()
    {
        var comb = Put(K.Comb, static h => h.Cd = 0);
        HeroPosition = (spot + new Vector2(150, 0)) / T;
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, 60));
        Stay(150, 0, 2);
        Assert.Equal((1, 0), (blows, comb.Bees.Count));
        Assert.True(Game.RunUntil(() => comb.Bees.Count == 2, 300));
        Stay(1100, 0, 3.5f);
        Assert.Equal((1, 0), (blows, comb.Bees.Count));
    }

    [Fact]
    public void NothingHarmsAFaintedHero()
    {
        foreach (var kind in (K[])[K.Vine, K.Spore, K.Thin, K.Vent]) Put(kind);
        Health.Smite(HeroPosition);
        blows = 0;
        RunFrames(90);
        Assert.Equal((0, false), (blows, Hero.IsRooted));
    }

    private Hz Put(K kind, Action<Hz>? with = null)
    {
        var h = Make(kind, spot.X, spot.Y);
        (h.T, h.Off) = (0, 0);
        with?.Invoke(h);
        Field.Hazards!.AddFixed(h);
        return h;
    }

    /// <summary>Holds the hero in a place and counts what hurts him; answers what bound him.</summary>
    private RootKind Stay(float dx, float dy, float seconds)
    {
        var bound = RootKind.None;
        for (var i = 0; i < seconds * 60; i++)
        {
            HeroPosition = (spot + new Vector2(dx, dy)) / T;
            var (hp, hits) = (Health.Exact, blows);
            RunFrames();
            if (Health.Exact < hp && blows == hits) wounds++;
            if (Hero.IsRooted) bound = Hero.BindKind;
        }
        return bound;
    }

    /// <summary>How far the hero comes in a moment.</summary>
    private float Walk()
    {
        var from = HeroPosition;
        HoldKeys(0.1f, Engine.Inputs.Key.D);
        return Vector2.Distance(from, HeroPosition);
    }
}
