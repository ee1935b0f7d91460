using Lampwarren.Game.World;
using static Lampwarren.Game.World.WallType;

namespace Lampwarren.Tests.World;

public sealed class CellTests
{
    /// <param name="pickTierOfRegion">Tier of the pick that the walls of a region need. Stone needs tier 0 in all regions.</param>
    [Theory]
    [InlineData(Dirt, 0, 23)]
    [InlineData(Dirt, 1, 34)]
    [InlineData(Stone, 0, 34)]
    [InlineData(Stone, 5, 34)]
    [InlineData(Plank, 0, 15)]
    [InlineData(Moss, 3, 114)]
    [InlineData(Honey, 3, 76)]
    [InlineData(Ice, 5, 256)]
    [InlineData(Quartz, 6, 384)]
    [InlineData(Lava, 8, 865)]
    [InlineData(Rock, 0, int.MaxValue)]
    public void HitPointsOfWallsDependOnMaterialAndRegion(WallType type, int pickTierOfRegion, int hp)
    {
        var wall = CellData.Wall(type, pickTierOfRegion);
        Assert.Equal((hp, hp), (wall.Hp, wall.MaxHp));
        Assert.Equal(type == Stone ? 0 : pickTierOfRegion, wall.Need);
        Assert.True(wall.IsSolid);
        Assert.Equal(type != Rock, wall.IsBreakable);
    }

    [Fact]
    public void OreNeedsAPickOneTierBelowItWhateverItsRegion()
    {
        // In this region a wall of moss needs a pick of tier 3, but ore of tier 3 needs only tier 2.
        var ore = CellData.OreCell(ore: 3, Moss, regionNeed: 3);
        Assert.Equal((114, 2, 3), (ore.Hp, ore.Need, ore.Ore));
    }

    [Fact]
    public void OnlyWaterAndLavaWithoutAWallArePools()
    {
        Assert.True(new CellData { FloorKind = FloorKind.Lava }.IsPool);
        Assert.False(new CellData { Type = Dirt, FloorKind = FloorKind.Lava }.IsPool);
        Assert.False(new CellData { FloorKind = FloorKind.Ice }.IsPool);
        Assert.False(CellData.Floor.IsPool);
    }
}
