using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

public sealed class FieldDepthTests : FieldTest
{
    // One wall at (1000, 1000) on open ground. Where somebody stands, and whether it covers him.
    [Theory]
    [InlineData(1000.5f, 1001.3f, true)]
    [InlineData(999.8f, 1001.3f, true)]
    [InlineData(999.5f, 1001.3f, false)]
    [InlineData(999.5f, 1000.9f, false)]
    [InlineData(1001.5f, 1000.1f, false)]
    [InlineData(1000.5f, 999.9f, false)]
    [InlineData(1000.5f, 1000.5f, true)]
    [InlineData(1000.5f, 1002.1f, true)]
    public void AWallCoversOnlyWhoStandsBehindIt(float x, float y, bool covered)
    {
        Lay();
        Assert.Equal(covered, Depth(x, y) > FieldDepth.OfWall(new CellPos(1000, 1000)));
    }

    [Theory]
    [InlineData(1000.5f, 1001.02f)]
    [InlineData(1000.5f, 1001.98f)]
    [InlineData(1000.5f, 1000.02f)]
    [InlineData(1000.5f, 1000.98f)]
    public void NoWallCutsWhoFliesOverIt(float x, float y)
    {
        Lay();
        World.Set(1000, 999, CellData.Wall(WallType.Stone, 0));
        var depth = Depth(x, y) - FieldDepth.Flying(World, new Vector2(x, y));
        Assert.True(depth < FieldDepth.OfWall(new CellPos(1000, 1000)));
        if (y < 1001) Assert.True(depth < FieldDepth.OfWall(new CellPos(1000, 999)));
    }

    [Fact]
    public void AmongEachOtherTheGroundDecides()
    {
        Lay();
        foreach (var x in (float[])[998.5f, 1000.5f])
        {
            var depths = Enumerable.Range(0, 30).Select(i => Depth(x, 1001.01f + 0.1f * i)).ToArray();
            Assert.Equal(depths.Order(), depths);
            Assert.Equal(depths.Length, depths.Distinct().Count());
        }
    }

    // The raised top of a wall ends 0.76 above it.
    [Theory]
    [InlineData(1000.5f, 1001.3f, 1001.85f)]
    [InlineData(1000.5f, 1001.9f, 1001.9f)]
    [InlineData(1000.5f, 1000.97f, 1001.85f)]
    [InlineData(999.5f, 1001.3f, 1001.3f)]
    [InlineData(1000.5f, 999.9f, 999.9f)]
    public void WhatIsPutDownLiesWhereNoWallHidesIt(float x, float y, float seen)
    {
        Lay();
        Assert.Equal(new Vector2(x, seen), FieldDepth.SeenAt(World, new Vector2(x, y)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatFellIntoTheWallBesideADeadEndComesBackOutOfIt(bool solid)
    {
        Lay();
        World.Set(999, 1001, CellData.Wall(WallType.Stone, 0));
        if (solid) World.Set(1000, 1001, CellData.Wall(WallType.Stone, 0));
        Assert.Equal(new Vector2(999.7f, 1000.4f), FieldDepth.SeenAt(World, new Vector2(1000.03f, 1000.4f)));
    }

    [Fact]
    public void AWallHidesAlsoBeforeItIsLoaded()
    {
        OpenField();
        World.UnloadFar(new CellPos(600, 600), 0);
        var cave = World.Generator;
        var open = Enumerable.Range(700, 600).First(x => !cave.BaseCell(x, 1120).IsSolid && cave.BaseCell(x, 1119).IsSolid);
        Assert.Equal(1120.85f, FieldDepth.SeenAt(World, new Vector2(open + 0.5f, 1120.5f)).Y);
    }

    private static float Depth(float x, float y) => FieldDepth.Of(World, new Vector2(x, y));

    private void Lay()
    {
        OpenField();
        PutHeroOnOpenGround(1000, 1000, 5);
        World.Set(1000, 1000, CellData.Wall(WallType.Stone, 0));
    }
}
