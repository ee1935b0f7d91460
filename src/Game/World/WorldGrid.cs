using System.Runtime.CompilerServices;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>
/// The world's cells while the game runs: generated in chunks when first asked for, with everything that was broken
/// kept open.
/// </summary>
public sealed partial class WorldGrid
{
    public const int ChunkSize = 32, Shift = 5, Mask = 31;
    public const int KeyCells = 4096, KeyChunks = 128;
    public const int ChunkMin = 15, ChunkMax = 46;

    internal const int ChunksPerSide = ChunkMax - ChunkMin + 1;

    private static readonly CellData Rock = CellData.Wall(WallType.Rock, 0);

    private readonly CellData[]?[] chunks = new CellData[]?[ChunksPerSide * ChunksPerSide];
    private readonly Stack<CellData[]> spare = new();
    private readonly HashSet<int> broken = [];

    /// <param name="brokenCells">The keys of the cells that were opened in earlier sessions.</param>
    public WorldGrid(WorldGenerator generator, IEnumerable<int>? brokenCells)
    {
        Generator = generator;
        foreach (var key in brokenCells ?? [])
            if (!ClosesAgain(key % KeyCells, key / KeyCells) && !IsFightingFloor(key % KeyCells, key / KeyCells)) broken.Add(key);
    }

    /// <summary>A cell became another one.</summary>
    public event Action<int, int>? CellChanged;
    /// <summary>A wall lost hit points but stands.</summary>
    public event Action<int, int>? CellDamaged;
    /// <summary>Raised with the chunk's coordinates, not a cell's.</summary>
    public event Action<int, int>? ChunkLoaded;
    public event Action<int, int>? ChunkUnloaded;

    public WorldGenerator Generator { get; }
    public int LoadedChunkCount { get; private set; }
    public IReadOnlyCollection<int> BrokenCells => broken;

    public static int CellKey(int x, int y) => x + y * KeyCells;
    public static int ChunkKey(int cx, int cy) => cx + cy * KeyChunks;
    public static (int Cx, int Cy) ChunkOfKey(int key) => (key % KeyChunks, key / KeyChunks);
    public static (int Cx, int Cy) ChunkOf(int x, int y) => (x >> Shift, y >> Shift);
    /// <summary>A cell's place in its chunk.</summary>
    public static int Local(int x, int y) => (y & Mask) * ChunkSize + (x & Mask);

    public static bool ChunkInWorld(int cx, int cy) =>
        cx >= ChunkMin && cx <= ChunkMax && cy >= ChunkMin && cy <= ChunkMax;

    /// <summary>The cell; its chunk is generated if need be.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public CellData Get(int x, int y) =>
        WorldGenerator.InWorld(x, y) ? GetChunk(x >> Shift, y >> Shift)[Local(x, y)] : Rock;

    public CellData Get(CellPos cell) => Get(cell.X, cell.Y);

    public bool IsSolid(int x, int y) => Get(x, y).IsSolid;

    /// <summary>Whether nobody can walk here: a wall, or open water or lava.</summary>
    public bool Blocks(int x, int y)
    {
        var cell = Get(x, y);
        return cell.IsSolid || cell.IsPool;
    }

    public bool IsChunkLoaded(int cx, int cy) => ChunkInWorld(cx, cy) && chunks[Slot(cx, cy)] != null;

    public void EnsureChunk(int cx, int cy)
    {
        if (ChunkInWorld(cx, cy)) GetChunk(cx, cy);
    }

    /// <summary>The cell if its chunk is loaded; never generates one.</summary>
    public bool TryPeek(int x, int y, out CellData cell)
    {
        cell = Rock;
        if (!WorldGenerator.InWorld(x, y) || chunks[Slot(x >> Shift, y >> Shift)] is not { } chunk) return false;
        cell = chunk[Local(x, y)];
        return true;
    }

    /// <summary>The cell, worked out by itself when its chunk isn't loaded.</summary>
    public CellData Peek(int x, int y)
    {
        if (TryPeek(x, y, out var cell) || !WorldGenerator.InWorld(x, y)) return cell;
        return Untouched(x, y);
    }

    /// <summary>Whether the player opened it.</summary>
    public bool IsBroken(int x, int y) => broken.Contains(CellKey(x, y));

    /// <summary>Which neighbours are walls: 1 above, 2 right, 4 below, 8 left.</summary>
    public int SolidMask(int x, int y) =>
        (IsSolid(x, y + 1) ? 1 : 0) | (IsSolid(x + 1, y) ? 2 : 0)
        | (IsSolid(x, y - 1) ? 4 : 0) | (IsSolid(x - 1, y) ? 8 : 0);

    /// <summary>Whether no wall stands between two points, tested every <paramref name="step"/> cells.</summary>
    /// <param name="onFoot">A pool is in the way, too.</param>
    public bool LineClear(Vector2 a, Vector2 b, float step, bool onFoot = false)
    {
        var n = (int)MathF.Ceiling(Vector2.Distance(a, b) / step);
        for (var i = 1; i < n; i++)
        {
            var cell = CellPos.FromPoint(a + (b - a) * ((float)i / n));
            if (onFoot ? Blocks(cell.X, cell.Y) : IsSolid(cell.X, cell.Y)) return false;
        }
        return true;
    }

    /// <summary>A chunk's place in an array of all chunks of the world.</summary>
    internal static int Slot(int cx, int cy) => cx - ChunkMin + (cy - ChunkMin) * ChunksPerSide;

    private CellData[] GetChunk(int cx, int cy) => chunks[Slot(cx, cy)] ?? Load(cx, cy);

    // Compiled for good at once, or that would happen on the way to new land.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private CellData[] Load(int cx, int cy)
    {
        if (!spare.TryPop(out var chunk)) chunk = new CellData[ChunkSize * ChunkSize];
        var i = 0;
        for (var ly = 0; ly < ChunkSize; ly++)
            for (var lx = 0; lx < ChunkSize; lx++) chunk[i++] = Untouched(cx * ChunkSize + lx, cy * ChunkSize + ly);
        chunks[Slot(cx, cy)] = chunk;
        LoadedChunkCount++;
        ChunkLoaded?.Invoke(cx, cy);
        return chunk;
    }

    private CellData Untouched(int x, int y) =>
        broken.Contains(CellKey(x, y)) ? CellData.Floor : Generator.BaseCell(x, y);

    // Gates and doors are opened by what the player achieved, not by what was broken: they start whole.
    private static bool ClosesAgain(int x, int y) =>
        FieldLairs.RingRock(x, y) || FieldShrineMaps.HellRock(x, y) || FieldShrineMaps.IsGateCell(x, y);

    // Where a boss raised a wall in a fight, the cave itself is open: such a wall is never remembered.
    private bool IsFightingFloor(int x, int y) => FieldLairs.InArena(x, y) && !Generator.BaseCell(x, y).IsSolid;
}
