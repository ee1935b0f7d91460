using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Finds the quickest path through the cave. It digs where that is quicker than walking around.</summary>
internal sealed class PathFinder
{
    private const int WorldSideCells = WorldGenerator.WorldSize;

    /// <summary>The needed pick is looked up only once for each square block of cells.</summary>
    private const int CellsPerBlockSide = 4;

    /// <summary>
    /// Makes paths avoid regions with strong monsters. The player's pick is too weak for a deadly region, and just good enough for a hard one.
    /// </summary>
    private const float AddedStepSecondsNearDeadlyRegion = 1.5f, AddedStepSecondsNearHardRegion = 0.4f;
    private static readonly (int X, int Y)[] SideOffsets = [(1, 0), (0, 1), (-1, 0), (0, -1)], CornerOffsets = [(1, 1), (-1, 1), (-1, -1), (1, -1)];

    /// <summary>A copy of the whole cave, because the game only keeps the chunks around the hero.</summary>
    private readonly WorldGrid wholeCave;
    private readonly GameField field;
    /// <summary>For each cell: the seconds to get there, and the cell before it. Only valid if the present search has reached the cell.</summary>
    private readonly float[] secondsToCell = new float[WorldSideCells * WorldSideCells];
    private readonly int[] previousCellIndexes = new int[WorldSideCells * WorldSideCells], lastSearchThatReachedCell = new int[WorldSideCells * WorldSideCells];
    private readonly PriorityQueue<int, float> cellsToVisit = new();
    private readonly byte[] neededPickTierCache = new byte[(WorldSideCells / CellsPerBlockSide + 1) * (WorldSideCells / CellsPerBlockSide + 1)];
    private int currentSearchNumber;

    public PathFinder(GameField field)
    {
        this.field = field;
        var world = field.World!;
        wholeCave = new WorldGrid(world.Generator, brokenCells: null);
        foreach (var key in world.BrokenCells) wholeCave.Clear(key % WorldGrid.KeyCells, key / WorldGrid.KeyCells, out _);
        world.CellChanged += (x, y) => wholeCave.Set(x, y, world.Peek(x, y));
    }

    public CellData GetCell(CellPos cell) => wholeCave.Get(cell);

    /// <summary>Returns the cells of the path to the nearest wanted cell, or null if there is none.</summary>
    /// <param name="isWanted">Whether a cell is wanted. It is also called for walls that the player's pick can break.</param>
    /// <param name="allowedLair">The only boss arena that the path may enter.</param>
    /// <param name="landingPositions">Places to which the player can teleport. The path may begin at one of them.</param>
    /// <param name="minSecondsSaved">How many seconds a teleport must save.</param>
    public List<CellPos>? FindPath(
        Func<CellPos, CellData, bool> isWanted, FieldLairs.Lair? allowedLair = null, IEnumerable<Vector2>? landingPositions = null, float minSecondsSaved = 0)
    {
        var hero = field.Hero!;
        var miner = hero.Object.Require<HeroMiner>();
        var (start, stepSeconds) = (CellPos.FromPoint(hero.Object.WorldPosition), 1 / hero.MoveSpeed);
        allowedLair ??= Array.Find(FieldLairs.All, l => FieldLairs.In(l, start.X, start.Y));
        cellsToVisit.Clear();
        currentSearchNumber++;
        NoteIfQuicker(start, previousIndex: -1, seconds: 0);
        // Count the time that a teleport must save as its cost. Then the path only begins at a landing place if that is quicker even so.
        foreach (var at in landingPositions ?? []) NoteIfQuicker(CellPos.FromPoint(at), previousIndex: -1, seconds: minSecondsSaved);
        while (cellsToVisit.TryDequeue(out var cellIndex, out var seconds))
        {
            // The cell was reached on a quicker way in the meantime.
            if (seconds > secondsToCell[cellIndex]) continue;
            var cell = new CellPos(cellIndex % WorldSideCells + WorldGenerator.WorldMin, cellIndex / WorldSideCells + WorldGenerator.WorldMin);
            if (isWanted(cell, wholeCave.Get(cell))) return GetPathTo(cellIndex);
            foreach (var (x, y) in SideOffsets)
            {
                var to = new CellPos(cell.X + x, cell.Y + y);
                if (!WorldGenerator.InWorld(to.X, to.Y)) continue;
                var data = wholeCave.Get(to);
                var isTooHard = data.IsSolid && (!data.IsBreakable || data.Need > miner.Tier);
                if (data.IsPool || isTooHard || IsBlockedByCamp(cell.Center, to.Center)) continue;
                if (FieldLairs.InArena(to.X, to.Y) && (allowedLair == null || !FieldLairs.In(allowedLair, to.X, to.Y))) continue;
                var digging = data.IsSolid ? MathF.Ceiling((float)data.Hp / miner.Power) * miner.MineSec : 0;
                NoteIfQuicker(to, cellIndex, seconds + stepSeconds + digging + GetPenalty(to));
            }
            // Walk diagonally only where both neighbours are open, otherwise the player would get stuck at a corner.
            foreach (var (x, y) in CornerOffsets)
            {
                var to = new CellPos(cell.X + x, cell.Y + y);
                if (!WorldGenerator.InWorld(to.X, to.Y) || !IsOpen(to) || !IsOpen(new(to.X, cell.Y)) || !IsOpen(new(cell.X, to.Y))) continue;
                if (IsBlockedByCamp(cell.Center, to.Center)) continue;
                NoteIfQuicker(to, cellIndex, seconds + MathF.Sqrt(2) * stepSeconds + GetPenalty(to));
            }
        }
        return null;

        float GetPenalty(CellPos cell)
        {
            var need = GetNeededPickTier(cell);
            if (need > miner.Tier) return AddedStepSecondsNearDeadlyRegion;
            return need > 0 && need == miner.Tier ? AddedStepSecondsNearHardRegion : 0;
        }
    }

    private bool IsOpen(CellPos cell) => wholeCave.Get(cell) is { IsSolid: false, IsPool: false } && !FieldLairs.InArena(cell.X, cell.Y);

    /// <summary>True when something in the camp blocks the way between two cells, even if only its edge is in the way.</summary>
    private bool IsBlockedByCamp(Vector2 from, Vector2 to)
    {
        const int Samples = 5;
        // Farther from the home spot than this, nothing of the camp is in the way. In cells.
        const float CampRadius = 25;
        if (Vector2.DistanceSquared(to, field.HomeSpot) > CampRadius * CampRadius) return false;
        // If the first cell is blocked, test only the last point: the player may be beside the thing that blocks it.
        for (var i = IsBlocked(from) ? Samples : 1; i <= Samples; i++)
            if (IsBlocked(Vector2.Lerp(from, to, (float)i / Samples))) return true;
        return false;

        bool IsBlocked(Vector2 at) => CampBlockers.Blocked(at, field.Hero!.BodyRadius.X, field.Hero.BodyRadius.Y);
    }

    /// <summary>Returns the best pick that is needed in the regions around a cell.</summary>
    private int GetNeededPickTier(CellPos cell)
    {
        const int CellsToKeepFromHardRegion = 12;
        var (x, y) = ((cell.X - WorldGenerator.WorldMin) / CellsPerBlockSide, (cell.Y - WorldGenerator.WorldMin) / CellsPerBlockSide);
        var block = y * (WorldSideCells / CellsPerBlockSide + 1) + x;
        // 0 means that the tier isn't known yet. Therefore 1 is added to each known tier.
        if (neededPickTierCache[block] > 0) return neededPickTierCache[block] - 1;
        // Look at the regions on all sides, so that the player also keeps away from the edge of a harder one.
        var needed = 0;
        foreach (var (dx, dy) in SideOffsets)
        {
            var region = WorldRegions.Get(field.World!.Generator.RegionAt(cell.X + CellsToKeepFromHardRegion * dx, cell.Y + CellsToKeepFromHardRegion * dy));
            needed = Math.Max(needed, region.Need);
        }
        neededPickTierCache[block] = (byte)(needed + 1);
        return needed;
    }

    /// <summary>Notes that a cell can be reached in this time, unless a quicker way is known.</summary>
    /// <param name="previousIndex">Index of the cell before it, or −1 at the start.</param>
    private void NoteIfQuicker(CellPos cell, int previousIndex, float seconds)
    {
        var cellIndex = (cell.Y - WorldGenerator.WorldMin) * WorldSideCells + cell.X - WorldGenerator.WorldMin;
        if (lastSearchThatReachedCell[cellIndex] == currentSearchNumber && secondsToCell[cellIndex] <= seconds) return;
        (lastSearchThatReachedCell[cellIndex], secondsToCell[cellIndex], previousCellIndexes[cellIndex]) = (currentSearchNumber, seconds, previousIndex);
        cellsToVisit.Enqueue(cellIndex, seconds);
    }

    private List<CellPos> GetPathTo(int cellIndex)
    {
        var path = new List<CellPos>();
        for (; cellIndex >= 0; cellIndex = previousCellIndexes[cellIndex])
            path.Add(new(cellIndex % WorldSideCells + WorldGenerator.WorldMin, cellIndex / WorldSideCells + WorldGenerator.WorldMin));
        path.Reverse();
        return path;
    }
}
