using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Walls;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Walls;

public sealed class WallStreamerTests : FieldTest
{
    private static WallStreamer Walls => Field.wallStreamer!;

    [Fact]
    public void EveryVisibleWallHasItsOwnWallView()
    {
        OpenField();
        AssertOneWallViewPerWall();
        // The last position is near a gate. The walls of a gate have no WallView, because the shrine draws them.
        Vector2[] way = [new(1000, 1000), new(1000.9f, 1000), new(1003.2f, 998.1f), new(1040, 980), new(700, 1000), new(1334.5f, 1258)];
        foreach (var place in way)
        {
            HeroPosition = place;
            RunFrames();
            AssertOneWallViewPerWall();
            // Change two visible cells and one far away.
            var cell = CellPos.FromPoint(place);
            World.Set(cell.X + 1, cell.Y + 2, CellData.Wall(WallType.Sand, need: 0));
            World.Clear(cell.X - 2, cell.Y + 1, out _);
            World.Clear(cell.X - 200, cell.Y, out _);
            AssertOneWallViewPerWall();
        }
    }

    [Fact]
    public void WallViewsAreKeptWhileTheirWallsStayVisible()
    {
        OpenField();
        var cell = CellPos.FromPoint(Field.FieldCamera!.Object.WorldPosition);
        World.Set(cell.X, cell.Y, CellData.Wall(WallType.Dirt, need: 0));
        var view = Walls.GetView(cell);
        HeroPosition += new Vector2(1, 0);
        RunFrames();
        Assert.Same(view, Walls.GetView(cell));
        Assert.Equal(new Vector2(cell.X + 0.5f, cell.Y), view!.Object.WorldPosition);
    }

    [Fact]
    public void TilesOfPoolsDependOnTheirNeighbours()
    {
        // A tile tells the shader which neighbours are part of the pool, as the sum of these numbers in the red part of its colour. A corner
        // counts only if both cells beside it are part of the pool.
        const int Above = 1, AboveRight = 2, Right = 4, Below = 16, BelowLeft = 32, Left = 64;
        OpenField();
        var sprite = new Sprite("shape", Texture.White, relativePivot: default, pixelsPerUnit: 1);
        Walls.skin = new FieldSkin
        {
            waterVariants = [.. Enumerable.Range(0, 256).Select(m => new FieldSkin.WaterVariant { mask = (byte)m, sprite = sprite, surfaceSlot = 1 })],
        };
        Walls.Init(World, Field.FieldCamera, Field.WallRoot, Field.FloorTilemap);
        PutHeroOnOpenGround(1000, 1000, radius: 4);
        // A pool of two cells, one above the other. The wall beside them isn't part of the pool.
        World.Set(1000, 1001, new CellData { FloorKind = FloorKind.Lava });
        World.Set(1001, 1001, CellData.Wall(WallType.Dirt, need: 0));
        World.Set(1000, 1000, new CellData { FloorKind = FloorKind.Lava });
        RunFrames();
        Assert.Equal((Above, Below), (GetNeighbours(1000, 1000), GetNeighbours(1000, 1001)));
        // Now the pool has four cells.
        World.Set(1001, 1000, new CellData { FloorKind = FloorKind.Lava });
        World.Set(1001, 1001, new CellData { FloorKind = FloorKind.Lava });
        Assert.Equal(Above + AboveRight + Right, GetNeighbours(1000, 1000));
        Assert.Equal(Left + BelowLeft + Below, GetNeighbours(1001, 1001));
        // Remove the pool's upper left cell. Ordinary floor has no tile in this tilemap.
        World.Set(1000, 1001, CellData.Floor);
        Assert.Equal(Right, GetNeighbours(1000, 1000));
        Assert.Null(Field.FloorTilemap![1000, 1001]);

        static int GetNeighbours(int x, int y) => Field.FloorTilemap![x, y]!.Color.ToPixel().R;
    }

    private static void AssertOneWallViewPerWall()
    {
        var visible = Field.FieldCamera!.GetVisibleCells(margin: 0);
        // Begin with the row below the view, because the raised tops of its walls are visible, too.
        for (var y = visible.Y - 1; y < visible.Y + visible.Height; y++)
        {
            for (var x = visible.X; x < visible.X + visible.Width; x++)
            {
                var cell = new CellPos(x, y);
                // The shrines draw their gates themselves.
                var needsWallView = World.IsSolid(x, y) && !FieldShrineMaps.IsGateCell(x, y) && !FieldShrineMaps.IsHellGateCell(x, y);
                var wallView = Walls.GetView(cell);
                Assert.True(needsWallView == (wallView != null), $"{cell} after going to {HeroPosition}");
                if (wallView != null) Assert.True(wallView.Cell == cell && wallView.IsRunning, $"{cell} shows {wallView.Cell}");
            }
        }
        // No WallView is left of walls that were visible before.
        Assert.Equal(Walls.ActiveWallCount, Field.WallRoot!.Children.Count);
    }
}
