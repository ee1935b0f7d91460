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
        var isBroken = remaining < 1;
        if (isBroken)
        {
            BreakWall(x, y);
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
        BreakWall(x, y);
        return true;
    }

    /// <summary>Replaces a cell and forgets that it was broken.</summary>
    public void Restore(int x, int y, CellData cell)
    {
        if (!WorldGenerator.InWorld(x, y)) return;
        brokenCellKeys.Remove(CellKey(x, y));
        Set(x, y, cell);
    }

    /// <summary>Unloads the chunks outside a square around a cell. Their broken cells stay open; all other changes to them are lost.</summary>
    public void UnloadFar(CellPos center, int keepRadiusChunks)
    {
        var (centerX, centerY) = GetChunkPosition(center.X, center.Y);
        farChunks.Clear();
        for (var chunkY = ChunkMin; chunkY <= ChunkMax; chunkY++)
            for (var chunkX = ChunkMin; chunkX <= ChunkMax; chunkX++)
                if (IsChunkLoaded(chunkX, chunkY) && Math.Max(Math.Abs(chunkX - centerX), Math.Abs(chunkY - centerY)) > keepRadiusChunks)
                    farChunks.Add((chunkX, chunkY));

        foreach (var (chunkX, chunkY) in farChunks)
        {
            // A listener of ChunkUnloaded could have unloaded this chunk already.
            if (chunks[Slot(chunkX, chunkY)] is not { } chunk) continue;
            chunks[Slot(chunkX, chunkY)] = null;
            spareChunks.Push(chunk);
            LoadedChunkCount--;
            ChunkUnloaded?.Invoke(chunkX, chunkY);
        }
    }

    private void BreakWall(int x, int y)
    {
        if (!IsArenaFloor(x, y)) brokenCellKeys.Add(CellKey(x, y));
        Set(x, y, CellData.Floor);
    }
}
