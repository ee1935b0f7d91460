using System.Runtime.CompilerServices;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>The cells of the cave while the game runs. They are generated in chunks when they are first needed. Cells that were broken stay open.</summary>
public sealed partial class WorldGrid
{
    /// <summary>Cells along each side of a chunk. Shift and Mask split a cell's coordinate into its chunk and its place there.</summary>
    public const int ChunkSize = 32, Shift = 5, Mask = 31;
    /// <summary>Factors of Y in <see cref="CellKey"/> and <see cref="ChunkKey"/>. Never change them, because saves contain these keys.</summary>
    public const int KeyCells = 4096, KeyChunks = 128;
    /// <summary>The first and the last chunk in each direction.</summary>
    public const int ChunkMin = 15, ChunkMax = 46;

    internal const int ChunksPerSide = ChunkMax - ChunkMin + 1;

    private static readonly CellData Rock = CellData.Wall(WallType.Rock, 0);

    private readonly CellData[]?[] chunks = new CellData[]?[ChunksPerSide * ChunksPerSide];
    private readonly Stack<CellData[]> spareChunks = new();
    private readonly HashSet<int> brokenCellKeys = [];

    /// <param name="brokenCells">Keys of the cells that were broken in earlier sessions.</param>
    public WorldGrid(WorldGenerator generator, IEnumerable<int>? brokenCells)
    {
        Generator = generator;
        foreach (var key in brokenCells ?? [])
            if (!IsGateOrBossWall(key % KeyCells, key / KeyCells) && !IsArenaFloor(key % KeyCells, key / KeyCells)) brokenCellKeys.Add(key);
    }

    /// <summary>Raised with the coordinates of a cell that was replaced.</summary>
    public event Action<int, int>? CellChanged;
    /// <summary>Raised when a wall lost hit points but didn't break.</summary>
    public event Action<int, int>? CellDamaged;
    /// <summary>Raised with the chunk's coordinates, not a cell's.</summary>
    public event Action<int, int>? ChunkLoaded;
    public event Action<int, int>? ChunkUnloaded;

    public WorldGenerator Generator { get; }
    public int LoadedChunkCount { get; private set; }
    public IReadOnlyCollection<int> BrokenCells => brokenCellKeys;

    public static int CellKey(int x, int y) => x + y * KeyCells;
    public static int ChunkKey(int chunkX, int chunkY) => chunkX + chunkY * KeyChunks;
    public static (int Cx, int Cy) GetChunkPositionFromKey(int key) => (key % KeyChunks, key / KeyChunks);
    public static (int Cx, int Cy) GetChunkPosition(int x, int y) => (x >> Shift, y >> Shift);
    /// <summary>Returns the index of a cell in its chunk.</summary>
    public static int Local(int x, int y) => (y & Mask) * ChunkSize + (x & Mask);

    public static bool ChunkInWorld(int chunkX, int chunkY) => chunkX >= ChunkMin && chunkX <= ChunkMax && chunkY >= ChunkMin && chunkY <= ChunkMax;

    /// <summary>Returns a cell. Generates its chunk first if necessary.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public CellData Get(int x, int y) => WorldGenerator.InWorld(x, y) ? GetChunk(x >> Shift, y >> Shift)[Local(x, y)] : Rock;

    public CellData Get(CellPos cell) => Get(cell.X, cell.Y);

    public bool IsSolid(int x, int y) => Get(x, y).IsSolid;

    /// <summary>Whether the cell can't be walked on, because it is a wall, water or lava.</summary>
    public bool Blocks(int x, int y)
    {
        var cell = Get(x, y);
        return cell.IsSolid || cell.IsPool;
    }

    public bool IsChunkLoaded(int chunkX, int chunkY) => ChunkInWorld(chunkX, chunkY) && chunks[Slot(chunkX, chunkY)] != null;

    public void EnsureChunk(int chunkX, int chunkY)
    {
        if (ChunkInWorld(chunkX, chunkY)) GetChunk(chunkX, chunkY);
    }

    /// <summary>Returns the cell if its chunk is loaded. Never generates a chunk.</summary>
    public bool TryPeek(int x, int y, out CellData cell)
    {
        cell = Rock;
        if (!WorldGenerator.InWorld(x, y) || chunks[Slot(x >> Shift, y >> Shift)] is not { } chunk) return false;
        cell = chunk[Local(x, y)];
        return true;
    }

    /// <summary>Returns the cell without loading its chunk. If the chunk isn't loaded, only this cell is generated.</summary>
    public CellData Peek(int x, int y)
    {
        if (TryPeek(x, y, out var cell) || !WorldGenerator.InWorld(x, y)) return cell;
        return CreateCell(x, y);
    }

    public bool IsBroken(int x, int y) => brokenCellKeys.Contains(CellKey(x, y));

    /// <summary>Returns the sum of the neighbours that are walls: 1 above, 2 right, 4 below, 8 left.</summary>
    public int SolidMask(int x, int y) =>
        (IsSolid(x, y + 1) ? 1 : 0) | (IsSolid(x + 1, y) ? 2 : 0)
        | (IsSolid(x, y - 1) ? 4 : 0) | (IsSolid(x - 1, y) ? 8 : 0);

    /// <summary>Whether no wall lies between two points. Tests one point every <paramref name="step"/> cells.</summary>
    /// <param name="onFoot">True when pools are obstacles too.</param>
    public bool LineClear(Vector2 a, Vector2 b, float step, bool onFoot = false)
    {
        // The two ends themselves aren't tested. Blocks is also true for pools, which stop somebody on foot.
        var stepCount = (int)MathF.Ceiling(Vector2.Distance(a, b) / step);
        for (var i = 1; i < stepCount; i++)
        {
            var cell = CellPos.FromPoint(a + (b - a) * ((float)i / stepCount));
            if (onFoot ? Blocks(cell.X, cell.Y) : IsSolid(cell.X, cell.Y)) return false;
        }
        return true;
    }

    /// <summary>Returns the index of a chunk in an array of all chunks.</summary>
    internal static int Slot(int chunkX, int chunkY) => chunkX - ChunkMin + (chunkY - ChunkMin) * ChunksPerSide;

    private CellData[] GetChunk(int chunkX, int chunkY) => chunks[Slot(chunkX, chunkY)] ?? GenerateChunk(chunkX, chunkY);

    // Optimised fully at the first call. Otherwise the runtime would compile it again while the hero walks into new chunks.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private CellData[] GenerateChunk(int chunkX, int chunkY)
    {
        if (!spareChunks.TryPop(out var chunk)) chunk = new CellData[ChunkSize * ChunkSize];
        var i = 0;
        for (var ly = 0; ly < ChunkSize; ly++)
            for (var lx = 0; lx < ChunkSize; lx++) chunk[i++] = CreateCell(chunkX * ChunkSize + lx, chunkY * ChunkSize + ly);
        chunks[Slot(chunkX, chunkY)] = chunk;
        LoadedChunkCount++;
        ChunkLoaded?.Invoke(chunkX, chunkY);
        return chunk;
    }

    private CellData CreateCell(int x, int y) => brokenCellKeys.Contains(CellKey(x, y)) ? CellData.Floor : Generator.BaseCell(x, y);

    // Gates and the walls around bosses are closed when a game is loaded, even if they were saved as broken. The shrines then open
    // the gates and doors that were open.
    private static bool IsGateOrBossWall(int x, int y) => FieldLairs.RingRock(x, y) || FieldShrineMaps.HellRock(x, y) || FieldShrineMaps.IsGateCell(x, y);

    // Bosses raise walls in their arenas. Breaking these isn't remembered, because the cave itself is open there.
    private bool IsArenaFloor(int x, int y) => FieldLairs.InArena(x, y) && !Generator.BaseCell(x, y).IsSolid;
}
