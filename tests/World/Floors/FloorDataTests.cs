using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Floors;

public sealed class FloorDataTests : GameTest
{
    [Fact]
    public void WaterIsDeeperTheFartherItIsFromItsShore()
    {
        var grid = new WorldGrid(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
        for (var i = 0; i < 40 * 40; i++) grid.Set(980 + i % 40, 980 + i / 40, CellData.Floor);
        using var depth = CreateDepthOfSquarePools(grid);
        var view = new CellRect(995, 995, Width: 12, Height: 20);
        // Update returns whether the depths were calculated again. Without water, there is no texture.
        Assert.True(depth.Update(view));
        Assert.Equal((null, Vector4.Zero), (depth.Texture, depth.Region));

        // A lake of three by three cells. From its shore, the depth grows by 16 with each sixteenth of a cell, up to 255.
        for (var i = 0; i < 9; i++) grid.Set(1000 + i % 3, 1000 + i / 3, new CellData { FloorKind = FloorKind.Water });
        depth.CellChanged(1001, 1001);
        Assert.True(depth.Update(view));
        float[] fromLeftToRight = [999.99f, 1000.01f, 1000.1f, 1001.5f, 1002.99f, 1003.01f];
        Assert.Equal([0, 16, 32, 255, 16, 0], fromLeftToRight.Select(x => GetDepth(x, 1001.5f)));
        Assert.Equal((16, 32), (GetDepth(1000.01f, 1000.01f), GetDepth(1000.1f, 1000.1f)));

        // A wall beside the water requires no new texture. Moving the view a little doesn't either, because the texture extends beyond the view.
        grid.Set(1003, 1001, CellData.Wall(WallType.Dirt, need: 0));
        depth.CellChanged(1003, 1001);
        Assert.False(depth.Update(view with { X = view.X + 1 }));
        Assert.True(depth.Update(view with { X = view.X + 3 }));
        Assert.Equal(16, GetDepth(1000.01f, 1001.5f));

        int GetDepth(float x, float y)
        {
            // Region contains the texture's lower left cell (X, Y), and 1 / its width (Z) and 1 / its height (W) in cells.
            var (region, texture) = (depth.Region, depth.Texture!);
            var (column, row) = ((int)((x - region.X) * region.Z * texture.Width), (int)((y - region.Y) * region.W * texture.Height));
            return texture.Bytes[row * texture.Width + column];
        }
    }

    /// <summary>Here, water always fills its whole cell. In the game, the shape of a pool's edge depends on the neighbours of the cell.</summary>
    private static WaterSurfaceDepth CreateDepthOfSquarePools(WorldGrid grid)
    {
        // The texture has room for eight by six shapes of 66 × 66 pixels, two pixels apart. Red means water, so each shape is full of it.
        var shapes = new Texture(542, 406);
        shapes.Pixels.Fill(new Pixel(255, 0, 0));
        // Use the first shape (surfaceSlot 1) for each combination of neighbours (mask).
        var variants = Enumerable.Range(0, 256).Select(m => new FieldSkin.WaterVariant
        {
            mask = (byte)m, surfaceSlot = 1, sprite = new Sprite("shape", shapes, relativePivot: default, pixelsPerUnit: 1),
        });
        return new WaterSurfaceDepth(grid, shapes, [.. variants]);
    }

    [Fact]
    public void FrostIsNotStoredOutsideOfTheFrostMap()
    {
        // The map contains the columns 10 to 13 and the rows 20 to 22, so the last of these cells is outside.
        IceFrostMap.Begin(new CellRect(10, 20, Width: 4, Height: 3));
        IceFrostMap.Set(new CellPos(11, 22), frost: 0.5f, isMelting: false);
        IceFrostMap.Set(new CellPos(13, 20), frost: 2, isMelting: true);
        IceFrostMap.Set(new CellPos(14, 20), frost: 1, isMelting: true);
        // Red is the amount of frost, and green tells that the ice is melting.
        var map = Shader.Globals.GetTexture("_IceFrostTex")!;
        Assert.Equal(new Pixel(128, 0, 0), map[1, 2]);
        Assert.Equal(new Pixel(255, 255, 0), map[3, 0]);
        Assert.Equal(new Pixel(0, 0, 0), map[0, 0]);
        Assert.Equal(new Vector4(10, 20, 1 / 4f, 1 / 3f), Shader.Globals.GetVector("_IceFrostWindow"));
        // Without any cells, Begin only removes the map.
        IceFrostMap.Begin(new CellRect(0, 0, Width: 0, Height: 5));
        Assert.False(IceFrostMap.Active);
        Assert.False(map.IsAlive);
        Assert.Equal(Vector4.Zero, Shader.Globals.GetVector("_IceFrostWindow"));
    }
}
