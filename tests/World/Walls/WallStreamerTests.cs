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
    public void EveryVisibleWallHasExactlyOneView()
    {
        OpenField();
        AssertOneViewPerWall();
        // The last place is near a gate that the shrine draws itself.
        Vector2[] way =
            [new(1000, 1000), new(1000.9f, 1000), new(1003.2f, 998.1f), new(1040, 980), new(700, 1000), new(1334.5f, 1258)];
        foreach (var place in way)
        {
            HeroPosition = place;
            RunFrames();
            AssertOneViewPerWall();
            var c = CellPos.FromPoint(place);
            World.Set(c.X + 1, c.Y + 2, CellData.Wall(WallType.Sand, 0));
            World.Clear(c.X - 2, c.Y + 1, out _);
            World.Clear(c.X - 200, c.Y, out _);
            AssertOneViewPerWall();
        }
    }

    [Fact]
    public void ViewsAreKeptWhileTheirWallsStayVisible()
    {
        OpenField();
        var c = CellPos.FromPoint(Field.FieldCamera!.Object.WorldPosition);
        World.Set(c.X, c.Y, CellData.Wall(WallType.Dirt, 0));
        var view = Walls.GetView(c);
        HeroPosition += new Vector2(1, 0);
        RunFrames();
        Assert.Same(view, Walls.GetView(c));
        Assert.Equal(new Vector2(c.X + 0.5f, c.Y), view!.Object.WorldPosition);
    }

    [Fact]
    public void TilesOfPoolsDependOnTheirNeighbours()
    {
        OpenField();
        var sprite = new Sprite("shape", Texture.White, relativePivot: default, pixelsPerUnit: 1);
        Walls.skin = new FieldSkin
        {
            waterVariants = [.. Enumerable.Range(0, 256)
                .Select(m => new FieldSkin.WaterVariant { mask = (byte)m, sprite = sprite, surfaceSlot = 1 })],
        };
        Walls.Init(World, Field.FieldCamera, Field.WallRoot, Field.FloorTilemap);
        PutHeroOnOpenGround(1000, 1000, radius: 4);
        World.Set(1000, 1001, new CellData { FloorKind = FloorKind.Lava });
        World.Set(1001, 1001, CellData.Wall(WallType.Dirt, 0));
        World.Set(1000, 1000, new CellData { FloorKind = FloorKind.Lava });
        RunFrames();
        Assert.Equal((1, 16), (GetMask(1000, 1000), GetMask(1000, 1001)));
        World.Set(1001, 1000, new CellData { FloorKind = FloorKind.Lava });
        World.Set(1001, 1001, new CellData { FloorKind = FloorKind.Lava });
        Assert.Equal((1 + 2 + 4, 64 + 32 + 16), (GetMask(1000, 1000), GetMask(1001, 1001)));
        World.Set(1000, 1001, CellData.Floor);
        Assert.Equal((4, null), (GetMask(1000, 1000), Field.FloorTilemap![1000, 1001]));

        static int GetMask(int x, int y) => Field.FloorTilemap![x, y]!.Color.ToPixel().R;
    }

    private static void AssertOneViewPerWall()
    {
        var rect = Field.FieldCamera!.GetVisibleCells(0);
        for (var y = rect.Y - 1; y < rect.Y + rect.Height; y++)
        {
            for (var x = rect.X; x < rect.X + rect.Width; x++)
            {
                var c = new CellPos(x, y);
                var shown = World.IsSolid(x, y) && !FieldShrineMaps.IsGateCell(x, y) && !FieldShrineMaps.IsHellGateCell(x, y);
                var view = Walls.GetView(c);
                Assert.True(shown == (view != null), $"{c} after going to {HeroPosition}");
                if (view != null) Assert.True(view.Cell == c && view.IsRunning, $"{c} shows {view.Cell}");
            }
        }
        Assert.Equal(Walls.ActiveWallCount, Field.WallRoot!.Children.Count);
    }
}
