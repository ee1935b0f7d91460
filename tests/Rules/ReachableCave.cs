using System.Numerics;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Rules;

/// <summary>
/// Finds out which cells of a real cave a hero can reach with his pick and the open gates, and where each material can be mined, the nearest cells
/// first. The search begins at the camp and spreads from cell to cell.
/// </summary>
internal sealed class ReachableCave
{
    private const int WorldSideCells = WorldGenerator.WorldMax - WorldGenerator.WorldMin, HighestPickTier = 10;

    /// <summary>Looking up the region of a cell is slow, so it is only done for open cells at this distance from each other.</summary>
    private const int CellsBetweenRegionLookups = 8;

    private static readonly (int X, int Y)[] Directions = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    private readonly WorldGrid world;
    private readonly bool[] isReachedOrNeedsBetterPick = new bool[WorldSideCells * WorldSideCells], isReached = new bool[WorldSideCells * WorldSideCells];
    private readonly Queue<CellPos> cellsToExplore = new();

    /// <summary>Walls that the current pick can't break, by the tier of pick that they need.</summary>
    private readonly List<CellPos>[] wallsByPickTier = [.. Enumerable.Range(0, HighestPickTier + 1).Select(_ => new List<CellPos>())];

    private readonly Dictionary<string, Queue<CellPos>> wallsByMaterial = [];
    private readonly Dictionary<string, CellPos> openCellByRegion = [];
    private int pickTier;

    public ReachableCave(int seed)
    {
        world = new(new(seed, CellPos.FromPoint(WorldGenerator.CampCenter), campSize: 8), brokenCells: null);
        EnqueueIfPassable(WorldGenerator.CampCell);
        ExploreQueue();
    }

    /// <summary>Continues the search behind the walls that a better pick can break.</summary>
    public void ExploreWithPick(int tier)
    {
        while (pickTier < tier)
        {
            pickTier++;
            foreach (var cell in wallsByPickTier[pickTier]) cellsToExplore.Enqueue(cell);
            ExploreQueue();
        }
    }

    /// <summary>Removes the walls of a gate and continues the search behind it.</summary>
    public void OpenGate(IEnumerable<CellPos> gate)
    {
        foreach (var cell in gate)
        {
            world.Set(cell.X, cell.Y, CellData.Floor);
            if (Directions.Any(direction => IsReachable(new(cell.X + direction.X, cell.Y + direction.Y)))) EnqueueIfPassable(cell);
        }
        ExploreQueue();
    }

    public bool IsReachable(CellPos cell) => WorldGenerator.InWorld(cell.X, cell.Y) && isReached[GetIndex(cell)];

    /// <summary>Returns the nearest remaining wall with this material and removes it from the list. Null when none is left.</summary>
    public CellPos? DequeueWallNearestCamp(string key) =>
        wallsByMaterial.TryGetValue(key, out var walls) && walls.TryDequeue(out var cell) ? cell : null;

    /// <summary>Returns the material of the wall itself, which every broken wall yields in addition to its ore.</summary>
    public string? GetWallMaterial(CellPos cell) => MaterialCatalog.FromWall(world.Get(cell).Type);

    public string GetRegionKey(CellPos cell) => WorldRegions.Get(world.Generator.RegionAt(cell.X, cell.Y)).Key;

    /// <summary>Returns an open cell of a region, null when the region can't be reached yet.</summary>
    public CellPos? FindOpenCell(string region) => openCellByRegion.TryGetValue(region, out var cell) ? cell : null;

    private static int GetIndex(CellPos cell) => (cell.Y - WorldGenerator.WorldMin) * WorldSideCells + cell.X - WorldGenerator.WorldMin;

    /// <summary>Continues the search until all reachable cells are found.</summary>
    private void ExploreQueue()
    {
        while (cellsToExplore.TryDequeue(out var cell))
        {
            isReached[GetIndex(cell)] = true;
            var data = world.Get(cell);
            // The search also leads through solid cells, because the hero can dig.
            if (data.IsSolid) RememberMaterial(cell, data);
            // Remember an open cell in each region, for missions that send the hero there.
            else if (cell.X % CellsBetweenRegionLookups == 0 && cell.Y % CellsBetweenRegionLookups == 0) openCellByRegion.TryAdd(GetRegionKey(cell), cell);
            foreach (var (x, y) in Directions) EnqueueIfPassable(new(cell.X + x, cell.Y + y));
        }
    }

    private void EnqueueIfPassable(CellPos cell)
    {
        if (!WorldGenerator.InWorld(cell.X, cell.Y) || isReachedOrNeedsBetterPick[GetIndex(cell)]) return;
        var data = world.Get(cell);
        var isBarrier = data.IsSolid ? !data.IsBreakable : data.IsPool;
        if (isBarrier) return;
        isReachedOrNeedsBetterPick[GetIndex(cell)] = true;
        // Walls that need a better pick wait until the hero has it.
        if (data.IsSolid && data.Need > pickTier) wallsByPickTier[data.Need].Add(cell);
        else cellsToExplore.Enqueue(cell);
    }

    private void RememberMaterial(CellPos cell, CellData data)
    {
        var key = data.IsOre ? MaterialCatalog.Ore(data.Ore)!.Key : MaterialCatalog.FromWall(data.Type);
        if (key == null) return;
        wallsByMaterial.TryAdd(key, new());
        wallsByMaterial[key].Enqueue(cell);
    }
}
