using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class WorldGridTests
{
    private readonly List<string> events = [];

    [Fact]
    public void AWallIsDamagedAndThenBreaksOnce()
    {
        var grid = CreateGrid();
        grid.Set(800, 900, CellData.Wall(WallType.Dirt, 0));
        events.Clear();

        Assert.False(grid.Damage(800, 900, 22));
        Assert.Equal((1, 23), (grid.Get(800, 900).Hp, grid.Get(800, 900).MaxHp));
        Assert.True(grid.Damage(800, 900, 1));
        Assert.False(grid.Damage(800, 900, 1));
        Assert.Equal(["damaged 800 900", "changed 800 900"], events);
        Assert.Equal(CellData.Floor, grid.Get(800, 900));
    }

    [Fact]
    public void BrokenCellsStayOpenExceptGatesAndLairs()
    {
        var first = CreateGrid();
        var (wall, fortGate, hellDoor, lairRing) = (FindWall(first), new CellPos(1334, 1260), new CellPos(639, 664),
            new CellPos(924, 974));
        Assert.False(first.Damage(fortGate.X, fortGate.Y, int.MaxValue));
        foreach (var cell in new[] { wall, fortGate, hellDoor, lairRing })
        {
            Assert.True(first.Clear(cell.X, cell.Y, out var was));
            Assert.True(was.IsSolid && !first.IsSolid(cell.X, cell.Y));
        }

        var next = new WorldGrid(WorldGeneratorTests.CreateGenerator(1), first.BrokenCells);
        Assert.False(next.Peek(wall.X, wall.Y).IsSolid);
        Assert.Equal(0, next.LoadedChunkCount);
        Assert.False(next.IsSolid(wall.X, wall.Y));
        Assert.All([fortGate, hellDoor, lairRing], cell => Assert.Equal(WallType.Rock, next.Get(cell).Type));
        Assert.Equal([WorldGrid.CellKey(wall.X, wall.Y)], next.BrokenCells);

        next.Restore(wall.X, wall.Y, CellData.Wall(WallType.Dirt, 0));
        Assert.Empty(next.BrokenCells);
        Assert.True(next.IsSolid(wall.X, wall.Y));
    }

    [Fact]
    public void RockOutsideTheWorldCanNotBeChanged()
    {
        var grid = CreateGrid();
        Assert.Equal(WallType.Rock, grid.Get(500, 800).Type);
        Assert.False(grid.Clear(1499, 800, out _));
        grid.Set(500, 800, CellData.Floor);
        grid.Restore(-1, int.MaxValue, CellData.Floor);
        Assert.True(grid.Blocks(500, 800));
        Assert.Empty(events);
        grid.Get(501, 800);
        Assert.Equal(["loaded 15 25"], events);
    }

    [Fact]
    public void UnloadingRestoresDamagedButNotBrokenWalls()
    {
        var grid = CreateGrid();
        for (var cy = 20; cy < 30; cy++)
            for (var cx = 20; cx < 30; cx++) grid.EnsureChunk(cx, cy);
        var hurt = FindWall(grid);
        var whole = grid.Get(hurt);
        grid.Damage(hurt.X, hurt.Y, 1);
        var broken = FindWall(grid, hurt.X + 1);
        grid.Damage(broken.X, broken.Y, int.MaxValue);
        events.Clear();

        grid.UnloadFar(new(25 * 32, 25 * 32), 3);
        Assert.Equal(7 * 7, grid.LoadedChunkCount);
        Assert.Equal(100 - 49, events.Count(t => t.StartsWith("unloaded", StringComparison.Ordinal)));
        Assert.True(grid.IsChunkLoaded(22, 28));
        Assert.False(grid.IsChunkLoaded(21, 25));
        Assert.Equal(whole, grid.Get(hurt));
        Assert.False(grid.IsSolid(broken.X, broken.Y));
    }

    [Fact]
    public void WallsBlockTheViewButPoolsDoNot()
    {
        var grid = CreateGrid();
        for (var x = 996; x < 1004; x++) grid.Set(x, 1000, CellData.Floor);
        Vector2 a = new(996.5f, 1000.5f), b = new(1003.5f, 1000.5f);
        grid.Set(1000, 1000, new() { FloorKind = FloorKind.Water });
        Assert.True(grid.Blocks(1000, 1000));
        Assert.True(grid.LineClear(a, b, 0.25f));
        grid.Set(1000, 1000, CellData.Wall(WallType.Dirt, 0));
        Assert.False(grid.LineClear(a, b, 0.25f));
        Assert.True(grid.LineClear(a, b, 10)); // nothing but the end points to sample
        Assert.Equal((2, 8, 0), (grid.SolidMask(999, 1000), grid.SolidMask(1001, 1000), grid.SolidMask(1002, 1000)));
    }

    // Returns a breakable wall in chunk (20, 20).
    private static CellPos FindWall(WorldGrid grid, int from = 640)
    {
        var x = from;
        while (!grid.Get(x, 650).IsBreakable) x++;
        return new(x, 650);
    }

    private WorldGrid CreateGrid()
    {
        var grid = new WorldGrid(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
        grid.CellChanged += (x, y) => events.Add($"changed {x} {y}");
        grid.CellDamaged += (x, y) => events.Add($"damaged {x} {y}");
        grid.ChunkLoaded += (x, y) => events.Add($"loaded {x} {y}");
        grid.ChunkUnloaded += (x, y) => events.Add($"unloaded {x} {y}");
        return grid;
    }
}
