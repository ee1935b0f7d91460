using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

// Changes of cells, and the unloading of distant chunks.
public sealed partial class WorldGrid
{
    private readonly List<(int Cx, int Cy)> farChunks = [];

    /// <summary>Replaces a cell until its chunk is unloaded. It doesn't count as broken, even if it is open now.</summary>
    public void Set(int x, int y, CellData cell)
    {
        if (!WorldGenerator.InWorld(x, y)) return;
        GetChunk(x >> Shift, y >> Shift)[Local(x, y)] = cell;
        CellChanged?.Invoke(x, y);
    }

    /// <summary>Damages a wall. Returns true if it broke.</summary>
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

    /// <summary>Opens a wall of any material, even rock. Returns false if there is no wall.</summary>
    public bool Clear(int x, int y, out CellData before)
    {
        before = Get(x, y);
        if (!before.IsSolid || !WorldGenerator.InWorld(x, y)) return false;
        OpenCell(x, y);
        return true;
    }

    /// <summary>Replaces a cell and forgets that it was broken.</summary>
    public void Restore(int x, int y, CellData cell)
    {
        if (!WorldGenerator.InWorld(x, y)) return;
        brokenKeys.Remove(CellKey(x, y));
        Set(x, y, cell);
    }

    /// <summary>
    /// Unloads the chunks outside a square around a cell. Their broken cells stay open; all other changes to them are lost.
    /// </summary>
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
