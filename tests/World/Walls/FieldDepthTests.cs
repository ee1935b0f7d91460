using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

public sealed class FieldDepthTests : FieldTest
{
    /// <summary>The only wall is at (1000, 1000). The rows tell whether it covers a figure whose feet are at (x, y).</summary>
    [Theory]
    [InlineData(1000.5f, 1001.3f, true)]
    [InlineData(999.8f, 1001.3f, true)]
    [InlineData(999.5f, 1001.3f, false)]
    [InlineData(999.5f, 1000.9f, false)]
    [InlineData(1001.5f, 1000.1f, false)]
    [InlineData(1000.5f, 999.9f, false)]
    [InlineData(1000.5f, 1000.5f, true)]
    [InlineData(1000.5f, 1002.1f, true)]
    public void AWallCoversOnlyFiguresBehindIt(float x, float y, bool covered)
    {
        PlaceWallAt1000And1000();
        // What has a higher value is drawn first.
        Assert.Equal(covered, GetSortY(x, y) > FieldDepth.GetWallSortY(new CellPos(1000, 1000)));
    }

    [Theory]
    [InlineData(1000.5f, 1001.02f)]
    [InlineData(1000.5f, 1001.98f)]
    [InlineData(1000.5f, 1000.02f)]
    [InlineData(1000.5f, 1000.98f)]
    public void WallsDoNotCoverFlyingFigures(float x, float y)
    {
        PlaceWallAt1000And1000();
        // A second wall, in front of the first one.
        World.Set(1000, 999, CellData.Wall(WallType.Stone, need: 0));
        var flyerSortY = GetSortY(x, y) - FieldDepth.GetFlyerSortOffset(World, new Vector2(x, y));
        // What has a lower value is drawn later, so it covers the rest.
        Assert.True(flyerSortY < FieldDepth.GetWallSortY(new CellPos(1000, 1000)));
        // The second wall can only cover figures in the row right behind it (y from 1000 to 1001), because its raised top ends there.
        var isRightBehindSecondWall = y < 1001;
        if (isRightBehindSecondWall) Assert.True(flyerSortY < FieldDepth.GetWallSortY(new CellPos(1000, 999)));
    }

    [Fact]
    public void FiguresAreSortedByTheirPositionOnTheGround()
    {
        PlaceWallAt1000And1000();
        // Beside the wall, and behind it.
        foreach (var x in (float[])[998.5f, 1000.5f])
        {
            var depths = Enumerable.Range(0, 30).Select(i => GetSortY(x, 1001.01f + 0.1f * i)).ToArray();
            Assert.Equal(depths.Order(), depths);
            Assert.Equal(depths.Length, depths.Distinct().Count());
        }
    }

    /// <summary>A wall hides the lower 0.76 of the cell behind it. Things in that cell are moved up to 0.85 of its height.</summary>
    [Theory]
    [InlineData(1000.5f, 1001.3f, 1001.85f)]
    [InlineData(1000.5f, 1001.9f, 1001.9f)]
    [InlineData(1000.5f, 1000.97f, 1001.85f)]
    [InlineData(999.5f, 1001.3f, 1001.3f)]
    [InlineData(1000.5f, 999.9f, 999.9f)]
    public void ThingsArePlacedWhereNoWallHidesThem(float x, float y, float visibleY)
    {
        PlaceWallAt1000And1000();
        Assert.Equal(new Vector2(x, visibleY), FieldDepth.FindVisibleSpotNear(World, new Vector2(x, y)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ThingsInsideAWallMoveToItsNearestOpenSide(bool hasWallAbove)
    {
        PlaceWallAt1000And1000();
        World.Set(999, 1001, CellData.Wall(WallType.Stone, need: 0));
        if (hasWallAbove) World.Set(1000, 1001, CellData.Wall(WallType.Stone, need: 0));
        Assert.Equal(new Vector2(999.7f, 1000.4f), FieldDepth.FindVisibleSpotNear(World, new Vector2(1000.03f, 1000.4f)));
    }

    [Fact]
    public void VisibleSpotsAreAlsoFoundBehindUnloadedWalls()
    {
        OpenField();
        World.UnloadFar(new CellPos(600, 600), keepRadiusChunks: 0);
        var cave = World.Generator;
        // Find an open cell with a wall in front of it.
        var openX = Enumerable.Range(700, 600).First(x => !cave.BaseCell(x, 1120).IsSolid && cave.BaseCell(x, 1119).IsSolid);
        // Things in the cell behind a wall are moved up to 0.85 of its height.
        Assert.Equal(1120.85f, FieldDepth.FindVisibleSpotNear(World, new Vector2(openX + 0.5f, 1120.5f)).Y);
    }

    private static float GetSortY(float x, float y) => FieldDepth.GetSortY(World, new Vector2(x, y));

    private void PlaceWallAt1000And1000()
    {
        OpenField();
        PutHeroOnOpenGround(1000, 1000, radius: 5);
        World.Set(1000, 1000, CellData.Wall(WallType.Stone, need: 0));
    }
}
