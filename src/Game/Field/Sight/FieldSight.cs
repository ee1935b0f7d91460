using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Sight;

/// <summary>The fog of war: remembers which cells the hero has seen, and which he sees now.</summary>
public sealed partial class FieldSight
{
    public const float Radius = 8, Step = 0.25f;
    public const int Rays = 120;
    public const float Interval = 0.1f;
    public const int Chunk = WorldGrid.ChunkSize;

    private static readonly Vector2[] Directions = BuildDirections();

    private readonly WorldGrid world;
    // One byte for each cell, by chunk; a chunk of which nothing was seen has none.
    private readonly byte[]?[] seen = new byte[]?[WorldGrid.ChunksPerSide * WorldGrid.ChunksPerSide];
    private readonly HashSet<int> lit = [];
    private readonly HashSet<(int Cx, int Cy)> dirty = [];
    private float timer;

    /// <param name="saved">The seen chunks as <see cref="WriteTo"/> left them.</param>
    public FieldSight(WorldGrid world, IReadOnlyDictionary<int, string>? saved)
    {
        this.world = world;
        if (saved == null) return;
        foreach (var (key, text) in saved)
        {
            var (cx, cy) = WorldGrid.ChunkOfKey(key);
            if (!WorldGrid.ChunkInWorld(cx, cy)) continue;
            var cells = Unpack(text);
            seen[WorldGrid.Slot(cx, cy)] = cells;
            SeenCount += cells.Count(c => c != 0);
        }
    }

    /// <summary>Raised once for every newly seen cell.</summary>
    public event Action<int, int>? Seen;

    /// <summary>How many cells of this world the hero has seen, in all sessions.</summary>
    public int SeenCount { get; private set; }
    /// <summary>Something was seen since the last write.</summary>
    public bool Dirty => dirty.Count > 0;

    public void Update(Vector2 hero, float dt)
    {
        timer -= dt;
        if (timer > 0) return;
        timer = Interval;
        lit.Clear();
        foreach (var direction in Directions) Cast(hero, direction);
    }

    /// <summary>The next update looks around at once.</summary>
    public void ForceUpdate() => timer = 0;

    public bool IsSeen(int x, int y) =>
        WorldGenerator.InWorld(x, y) && seen[SlotOf(x, y)] is { } cells && cells[WorldGrid.Local(x, y)] != 0;

    /// <summary>Whether the hero sees the cell now.</summary>
    public bool IsLit(int x, int y) => lit.Contains(WorldGrid.CellKey(x, y));

    /// <summary>Whether the cell is drawn without fog: seen, and for a wall, seen from an open side.</summary>
    public bool ShowAt(int x, int y)
    {
        if (!IsSeen(x, y)) return false;
        if (!world.IsSolid(x, y)) return true;
        for (var ny = y - 1; ny <= y + 1; ny++)
            for (var nx = x - 1; nx <= x + 1; nx++)
                if (IsSeen(nx, ny) && !world.IsSolid(nx, ny)) return true;
        return false;
    }

    public void MarkSeen(int x, int y)
    {
        if (WorldGenerator.InWorld(x, y)) Mark(x, y);
    }

    public void ForEachSeen(Action<int, int> fn)
    {
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
            {
                if (seen[WorldGrid.Slot(cx, cy)] is not { } cells) continue;
                for (var i = 0; i < cells.Length; i++)
                    if (cells[i] != 0) fn(cx * Chunk + i % Chunk, cy * Chunk + i / Chunk);
            }
    }

    private static Vector2[] BuildDirections()
    {
        var directions = new Vector2[Rays];
        for (var i = 0; i < Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Rays);
            directions[i] = new(cos, sin);
        }
        return directions;
    }

    // Everything up to and including the first wall is seen.
    private void Cast(Vector2 hero, Vector2 direction)
    {
        for (var d = 0f; d <= Radius; d += Step)
        {
            var (x, y) = CellPos.FromPoint(hero + direction * d);
            if (!WorldGenerator.InWorld(x, y)) return;
            lit.Add(WorldGrid.CellKey(x, y));
            Mark(x, y);
            if (world.IsSolid(x, y)) return;
        }
    }

    private static int SlotOf(int x, int y) => WorldGrid.Slot(x >> WorldGrid.Shift, y >> WorldGrid.Shift);

    private void Mark(int x, int y)
    {
        var cells = seen[SlotOf(x, y)] ??= new byte[Chunk * Chunk];
        var i = WorldGrid.Local(x, y);
        if (cells[i] != 0) return;
        cells[i] = 1;
        SeenCount++;
        dirty.Add(WorldGrid.ChunkOf(x, y));
        Seen?.Invoke(x, y);
    }
}
