using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

public sealed partial class WorldGrid
{
    private readonly List<(int Cx, int Cy)> farChunks = [];

    /// <summary>Replaces a cell until its chunk unloads; doesn't count as breaking.</summary>
    public void Set(int x, int y, CellData cell)
    {
        if (!WorldGenerator.InWorld(x, y)) return;
        GetChunk(x >> Shift, y >> Shift)[Local(x, y)] = cell;
        CellChanged?.Invoke(x, y);
    }

    /// <summary>Hurts a wall; true when it broke.</summary>
    public bool Damage(int x, int y, int amount)
    {
        var cell = Get(x, y);
        if (!cell.IsBreakable) return false;
        var remaining = cell.Hp - amount;
        if (remaining < 1)
        {
            OpenCell(x, y);
            return true;
        }
        GetChunk(x >> Shift, y >> Shift)[Local(x, y)] = cell with { Hp = remaining };
        CellDamaged?.Invoke(x, y);
        return false;
    }

    /// <summary>Opens a wall of any material, rock too.</summary>
    public bool Clear(int x, int y, out CellData before)
    {
        before = Get(x, y);
        if (!before.IsSolid || !WorldGenerator.InWorld(x, y)) return false;
        OpenCell(x, y);
        return true;
    }

    /// <summary>Closes a cell again and forgets that it was broken.</summary>
    public void Restore(int x, int y, CellData cell)
    {
        if (!WorldGenerator.InWorld(x, y)) return;
        brokenKeys.Remove(CellKey(x, y));
        Set(x, y, cell);
    }

    /// <summary>Drops the chunks beyond a square around a cell. Only what was broken is remembered of them.</summary>
    public void UnloadFar(CellPos center, int keepRadiusChunks)
    {
        var (ccx, ccy) = ChunkOf(center.X, center.Y);
        farChunks.Clear();
        for (var cy = ChunkMin; cy <= ChunkMax; cy++)
            for (var cx = ChunkMin; cx <= ChunkMax; cx++)
                if (IsChunkLoaded(cx, cy) && Math.Max(Math.Abs(cx - ccx), Math.Abs(cy - ccy)) > keepRadiusChunks)
                    farChunks.Add((cx, cy));

        foreach (var (cx, cy) in farChunks)
        {
            if (chunks[Slot(cx, cy)] is not { } chunk) continue;
            chunks[Slot(cx, cy)] = null;
            spareChunks.Push(chunk);
            LoadedChunkCount--;
            ChunkUnloaded?.Invoke(cx, cy);
        }
    }

    private void OpenCell(int x, int y)
    {
        if (!IsArenaFloor(x, y)) brokenKeys.Add(CellKey(x, y));
        Set(x, y, CellData.Floor);
    }
}
