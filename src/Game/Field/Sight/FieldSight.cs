using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Sight;

/// <summary>The fog of war: remembers which cells the hero has seen, and which he sees now.</summary>
public sealed partial class FieldSight
{
    /// <summary>How far the hero sees. All distances are in cells.</summary>
    public const float Radius = 8;
    /// <summary>Distance between two points that are checked along each ray.</summary>
    public const float Step = 0.25f;
    /// <summary>Number of directions in which the hero looks.</summary>
    public const int Rays = 120;
    /// <summary>Seconds between two updates of what the hero sees.</summary>
    public const float Interval = 0.1f;
    public const int Chunk = WorldGrid.ChunkSize;

    private static readonly Vector2[] RayDirections = CreateRayDirections();

    private readonly WorldGrid world;
    // For each chunk, one byte for each cell: 1 if the hero has seen the cell, otherwise 0. Null for a chunk of which he has seen nothing.
    private readonly byte[]?[] seenCells = new byte[]?[WorldGrid.ChunksPerSide * WorldGrid.ChunksPerSide];
    private readonly HashSet<int> cellsInSight = [];
    private readonly HashSet<(int Cx, int Cy)> unsavedChunks = [];
    private float secondsToNextUpdate;

    /// <param name="saved">The seen chunks as <see cref="WriteTo"/> has written them.</param>
    public FieldSight(WorldGrid world, IReadOnlyDictionary<int, string>? saved)
    {
        this.world = world;
        if (saved == null) return;
        foreach (var (key, text) in saved)
        {
            var (cx, cy) = WorldGrid.GetChunkPositionFromKey(key);
            if (!WorldGrid.ChunkInWorld(cx, cy)) continue;
            var cells = DecodeSeenCells(text);
            seenCells[WorldGrid.Slot(cx, cy)] = cells;
            SeenCount += cells.Count(c => c != 0);
        }
    }

    /// <summary>Raised once for every newly seen cell.</summary>
    public event Action<int, int>? Seen;

    /// <summary>How many cells of this world the hero has seen, in all sessions.</summary>
    public int SeenCount { get; private set; }
    /// <summary>True when cells were seen since the last write.</summary>
    public bool Dirty => unsavedChunks.Count > 0;

    public void Update(Vector2 hero, float dt)
    {
        secondsToNextUpdate -= dt;
        if (secondsToNextUpdate > 0) return;
        secondsToNextUpdate = Interval;
        cellsInSight.Clear();
        foreach (var direction in RayDirections) CastRay(hero, direction);
    }

    /// <summary>Makes the next update find out immediately what the hero sees, without waiting for <see cref="Interval"/>.</summary>
    public void ForceUpdate() => secondsToNextUpdate = 0;

    public bool IsSeen(int x, int y) =>
        WorldGenerator.InWorld(x, y) && seenCells[GetChunkIndex(x, y)] is { } cells && cells[WorldGrid.Local(x, y)] != 0;

    public bool IsLit(int x, int y) => cellsInSight.Contains(WorldGrid.CellKey(x, y));

    /// <summary>Whether the cell is drawn without fog.</summary>
    public bool ShowAt(int x, int y)
    {
        if (!IsSeen(x, y)) return false;
        // A wall is shown only when the hero has also seen open ground beside it.
        return !world.IsSolid(x, y) || HasSeenOpenCellBeside(x, y);
    }

    private bool HasSeenOpenCellBeside(int x, int y)
    {
        for (var ny = y - 1; ny <= y + 1; ny++)
            for (var nx = x - 1; nx <= x + 1; nx++)
                if (IsSeen(nx, ny) && !world.IsSolid(nx, ny)) return true;
        return false;
    }

    public void MarkSeen(int x, int y)
    {
        if (WorldGenerator.InWorld(x, y)) AddToSeenCells(x, y);
    }

    public void ForEachSeen(Action<int, int> action)
    {
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
            {
                if (seenCells[WorldGrid.Slot(cx, cy)] is not { } cells) continue;
                for (var i = 0; i < cells.Length; i++)
                    if (cells[i] != 0) action(cx * Chunk + i % Chunk, cy * Chunk + i / Chunk);
            }
    }

    private static Vector2[] CreateRayDirections()
    {
        var directions = new Vector2[Rays];
        for (var i = 0; i < Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Rays);
            directions[i] = new(cos, sin);
        }
        return directions;
    }

    private void CastRay(Vector2 hero, Vector2 direction)
    {
        // Marks the cells along a ray as seen, up to and including the first wall.
        for (var distance = 0f; distance <= Radius; distance += Step)
        {
            var (x, y) = CellPos.FromPoint(hero + direction * distance);
            if (!WorldGenerator.InWorld(x, y)) return;
            cellsInSight.Add(WorldGrid.CellKey(x, y));
            AddToSeenCells(x, y);
            if (world.IsSolid(x, y)) return;
        }
    }

    private static int GetChunkIndex(int cellX, int cellY) => WorldGrid.Slot(cellX >> WorldGrid.Shift, cellY >> WorldGrid.Shift);

    private void AddToSeenCells(int x, int y)
    {
        var cells = seenCells[GetChunkIndex(x, y)] ??= new byte[Chunk * Chunk];
        var indexInChunk = WorldGrid.Local(x, y);
        if (cells[indexInChunk] != 0) return;
        cells[indexInChunk] = 1;
        SeenCount++;
        unsavedChunks.Add(WorldGrid.GetChunkPosition(x, y));
        Seen?.Invoke(x, y);
    }
}
