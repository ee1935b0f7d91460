using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.World;

public sealed class WorldGridTests
{
    /// <summary>What the grid has notified about, such as "loaded 15 25" with the position of the chunk.</summary>
    private readonly List<string> gridEvents = [];

    [Fact]
    public void AWallIsDamagedAndThenBreaksOnce()
    {
        var grid = CreateGrid();
        grid.Set(800, 900, CellData.Wall(WallType.Dirt, need: 0));
        gridEvents.Clear();

        // A wall of dirt has 23 hit points. Damage returns true when the wall breaks.
        Assert.False(grid.Damage(800, 900, 22));
        Assert.Equal((1, 23), (grid.Get(800, 900).Hp, grid.Get(800, 900).MaxHp));
        Assert.True(grid.Damage(800, 900, 1));
        Assert.False(grid.Damage(800, 900, 1));
        Assert.Equal(["damaged 800 900", "changed 800 900"], gridEvents);
        Assert.Equal(CellData.Floor, grid.Get(800, 900));
    }

    [Fact]
    public void BrokenCellsStayOpenAfterARestartExceptGatesAndLairs()
    {
        var first = CreateGrid();
        var wall = FindBreakableWall(first);
        CellPos fortGate = new(1334, 1260), hellDoor = new(639, 664), lairRing = new(924, 974);
        // The hero can't break a gate, but the game can open it.
        Assert.False(first.Damage(fortGate.X, fortGate.Y, int.MaxValue));
        foreach (var cell in new[] { wall, fortGate, hellDoor, lairRing })
        {
            Assert.True(first.Clear(cell.X, cell.Y, out var previousCell));
            Assert.True(previousCell.IsSolid);
            Assert.False(first.IsSolid(cell.X, cell.Y));
        }

        // After a restart, only the ordinary wall is still open. The code that opened a gate or a lair must do it again.
        var next = new WorldGrid(WorldGeneratorTests.CreateGenerator(1), first.BrokenCells);
        // Peek doesn't load the chunk.
        Assert.False(next.Peek(wall.X, wall.Y).IsSolid);
        Assert.Equal(0, next.LoadedChunkCount);
        Assert.False(next.IsSolid(wall.X, wall.Y));
        Assert.All([fortGate, hellDoor, lairRing], cell => Assert.Equal(WallType.Rock, next.Get(cell).Type));
        Assert.Equal([WorldGrid.CellKey(wall.X, wall.Y)], next.BrokenCells);

        next.Restore(wall.X, wall.Y, CellData.Wall(WallType.Dirt, need: 0));
        Assert.Empty(next.BrokenCells);
        Assert.True(next.IsSolid(wall.X, wall.Y));
    }

    [Fact]
    public void RockOutsideTheWorldCanNotBeChanged()
    {
        const int FirstInsideBorder = 501, LastInsideBorder = 1498;
        var grid = CreateGrid();
        Assert.Equal(WallType.Rock, grid.Get(FirstInsideBorder - 1, 800).Type);
        Assert.False(grid.Clear(LastInsideBorder + 1, 800, out _));
        grid.Set(FirstInsideBorder - 1, 800, CellData.Floor);
        grid.Restore(-1, int.MaxValue, CellData.Floor);
        Assert.True(grid.Blocks(FirstInsideBorder - 1, 800));
        // Nothing was changed, and no chunk was loaded. Reading a cell inside the world loads its chunk.
        Assert.Empty(gridEvents);
        grid.Get(FirstInsideBorder, 800);
        // A chunk has 32 by 32 cells, so this one is at 501 / 32 and 800 / 32.
        Assert.Equal(["loaded 15 25"], gridEvents);
    }

    [Fact]
    public void UnloadingRestoresDamagedButNotBrokenWalls()
    {
        var grid = CreateGrid();
        // Load 10 by 10 chunks. The walls below are in the first one.
        for (var cy = 20; cy < 30; cy++)
            for (var cx = 20; cx < 30; cx++) grid.EnsureChunk(cx, cy);
        var damagedWall = FindBreakableWall(grid);
        var cellBeforeDamage = grid.Get(damagedWall);
        grid.Damage(damagedWall.X, damagedWall.Y, 1);
        var brokenWall = FindBreakableWall(grid, damagedWall.X + 1);
        grid.Damage(brokenWall.X, brokenWall.Y, int.MaxValue);
        gridEvents.Clear();

        // Keep only the chunk (25, 25) and three more on each side.
        grid.UnloadFar(new(25 * 32, 25 * 32), keepRadiusChunks: 3);
        Assert.Equal(7 * 7, grid.LoadedChunkCount);
        Assert.Equal(10 * 10 - 7 * 7, gridEvents.Count(text => text.StartsWith("unloaded", StringComparison.Ordinal)));
        Assert.True(grid.IsChunkLoaded(chunkX: 22, chunkY: 28));
        Assert.False(grid.IsChunkLoaded(chunkX: 21, chunkY: 25));
        Assert.Equal(cellBeforeDamage, grid.Get(damagedWall));
        Assert.False(grid.IsSolid(brokenWall.X, brokenWall.Y));
    }

    [Fact]
    public void WallsBlockTheViewButPoolsDoNot()
    {
        var grid = CreateGrid();
        for (var x = 996; x < 1004; x++) grid.Set(x, 1000, CellData.Floor);
        Vector2 from = new(996.5f, 1000.5f), to = new(1003.5f, 1000.5f);
        grid.Set(1000, 1000, new() { FloorKind = FloorKind.Water });
        // The hero can't walk through a pool, but he can see across it.
        Assert.True(grid.Blocks(1000, 1000));
        Assert.True(grid.LineClear(from, to, step: 0.25f));
        grid.Set(1000, 1000, CellData.Wall(WallType.Dirt, need: 0));
        Assert.False(grid.LineClear(from, to, step: 0.25f));
        // With such a long step, no point between the two ends is tested.
        Assert.True(grid.LineClear(from, to, step: 10));

        // SolidMask returns the sides on which a cell has a wall. The only wall near these three cells is at (1000, 1000).
        const int Right = 2, Left = 8;
        Assert.Equal(Right, grid.SolidMask(999, 1000));
        Assert.Equal(Left, grid.SolidMask(1001, 1000));
        Assert.Equal(0, grid.SolidMask(1002, 1000));
    }

    /// <summary>Returns the first breakable wall in row 650. By default, the search begins at the left edge of chunk (20, 20).</summary>
    private static CellPos FindBreakableWall(WorldGrid grid, int startX = 640)
    {
        var x = startX;
        while (!grid.Get(x, 650).IsBreakable) x++;
        return new(x, 650);
    }

    private WorldGrid CreateGrid()
    {
        var grid = new WorldGrid(WorldGeneratorTests.CreateGenerator(1), brokenCells: null);
        grid.CellChanged += (x, y) => gridEvents.Add($"changed {x} {y}");
        grid.CellDamaged += (x, y) => gridEvents.Add($"damaged {x} {y}");
        grid.ChunkLoaded += (x, y) => gridEvents.Add($"loaded {x} {y}");
        grid.ChunkUnloaded += (x, y) => gridEvents.Add($"unloaded {x} {y}");
        return grid;
    }
}
