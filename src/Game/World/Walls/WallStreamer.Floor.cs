using System.Runtime.CompilerServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.World.Walls;

// The floor: pools, ice and wood are tiles, plain ground has none. The colour of a pool's tile is a code for its shader.
public sealed partial class WallStreamer
{
    private const int BlockSize = WorldGrid.ChunkSize;
    private const byte JellyCode = 17, LavaCode = 47, IceCode = 79;

    /// <summary>For kinds without a picture.</summary>
    public Tile? floorTile;

    /// <summary>Blocks that stay tiled around the picture.</summary>
    public int floorKeepChunks = 2;

    private readonly HashSet<(int X, int Y)> tiledBlocks = new(64);
    private readonly List<(int X, int Y)> farBlocks = new(64);
    private readonly Tile?[] blockTiles = new Tile?[BlockSize * BlockSize];
    private Tile?[]? waterTiles, jellyTiles, lavaTiles, iceTiles;
    private Func<int, int, bool> isWaterCell = null!, isJellyCell = null!, isLavaCell = null!, isIceCell = null!;
    private TileLayer? floor;
    private WaterSurfaceDepth? waterDepth;

    /// <summary>
    /// Which of the eight neighbours match: 1 above, then clockwise to 128 above left. A corner counts only together with
    /// both sides next to it, so 47 masks can occur.
    /// </summary>
    public static int ConnectedFloorMask(int x, int y, Func<int, int, bool> matches)
    {
        bool n = matches(x, y + 1), e = matches(x + 1, y), s = matches(x, y - 1), w = matches(x - 1, y);
        var mask = (n ? 1 : 0) | (e ? 4 : 0) | (s ? 16 : 0) | (w ? 64 : 0);
        if (n && e && matches(x + 1, y + 1)) mask |= 2;
        if (e && s && matches(x + 1, y - 1)) mask |= 8;
        if (s && w && matches(x - 1, y - 1)) mask |= 32;
        if (n && w && matches(x - 1, y + 1)) mask |= 128;
        return mask;
    }

    private void PrepareFloor()
    {
        isWaterCell = (x, y) => grid!.Get(x, y).FloorKind == FloorKind.Water;
        isJellyCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Jelly;
        isLavaCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Lava;
        isIceCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Ice;
        var material = floor?.Material;
        var hasWater = material?.Has("_WaterMaskTex") == true;
        waterTiles = hasWater ? CreateWaterTiles() : null;
        jellyTiles = CreatePoolTiles(material, "_JellyColor", JellyCode);
        lavaTiles = CreatePoolTiles(material, "_LavaFlowSpeed", LavaCode);
        iceTiles = CreatePoolTiles(material, "_IceTint", IceCode);
        waterDepth?.Dispose();
        waterDepth = hasWater && material!.GetTexture("_WaterMaskTex") is { } shapes && skin != null
            ? new WaterSurfaceDepth(grid!, shapes, skin.waterVariants) : null;
    }

    private Tile?[]? CreateWaterTiles()
    {
        if (skin is not { waterVariants.Length: > 0 }) return null;
        var tiles = new Tile?[256];
        foreach (var v in skin.waterVariants)
            if (v.sprite != null) tiles[v.mask] ??= new Tile(v.sprite, Color.FromBytes(v.surfaceSlot, 17, 239));
        return tiles;
    }

    /// <summary>All pools have the water's shapes; null when the material doesn't know this kind.</summary>
    private Tile?[]? CreatePoolTiles(Material? material, string property, byte surfaceCode)
    {
        if (material?.Has(property) != true || skin is not { waterVariants.Length: > 0 }) return null;
        var tiles = new Tile?[256];
        foreach (var v in skin.waterVariants)
            if (v.sprite != null) tiles[v.mask] ??= new Tile(v.sprite, Color.FromBytes(v.mask, 239, surfaceCode));
        return tiles;
    }

    private Tile? ChooseFloorTile(int x, int y, FloorKind kind)
    {
        var (tiles, matches) = GetPoolTiles(kind);
        if (kind == FloorKind.Ground) return null;
        return tiles?[ConnectedFloorMask(x, y, matches)] ?? skin?.Floor(kind) ?? floorTile;
    }

    private (Tile?[]? Tiles, Func<int, int, bool> Matches) GetPoolTiles(FloorKind kind) => kind switch
    {
        FloorKind.Water => (waterTiles, isWaterCell),
        FloorKind.Lava => (lavaTiles, isLavaCell),
        FloorKind.Ice => (iceTiles, isIceCell),
        FloorKind.Jelly => (jellyTiles, isJellyCell),
        _ => default,
    };

    /// <summary>Tiles the blocks that came near and clears those far away.</summary>
    private void UpdateFloorBlocks(CellRect visible)
    {
        if (floor == null || floorTile == null) return;
        var (left, bottom) = WorldGrid.ChunkOf(visible.X, visible.Y);
        var (right, top) = WorldGrid.ChunkOf(visible.X + visible.W - 1, visible.Y + visible.H - 1);
        for (var cy = bottom; cy <= top; cy++)
        {
            for (var cx = left; cx <= right; cx++)
            {
                if (!tiledBlocks.Add((cx, cy))) continue;
                FillFloorBlock(cx * BlockSize, cy * BlockSize);
                floor.SetTiles(cx * BlockSize, cy * BlockSize, BlockSize, BlockSize, blockTiles);
            }
        }
        var keep = floorKeepChunks;
        farBlocks.Clear();
        foreach (var c in tiledBlocks)
            if (c.X < left - keep || c.X > right + keep || c.Y < bottom - keep || c.Y > top + keep) farBlocks.Add(c);
        foreach (var c in farBlocks)
        {
            tiledBlocks.Remove(c);
            floor.ClearBlock(c.X * BlockSize, c.Y * BlockSize);
        }
    }

    // Long loops are compiled for good at once, or that would happen on the way to new land.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FillFloorBlock(int x0, int y0)
    {
        for (var i = 0; i < blockTiles.Length; i++)
        {
            int x = x0 + i % BlockSize, y = y0 + i / BlockSize;
            blockTiles[i] = ChooseFloorTile(x, y, grid!.Get(x, y).FloorKind);
        }
    }

    /// <summary>The cell itself, and its neighbours as far as they connect.</summary>
    private void RefreshFloorTiles(int x, int y)
    {
        if (floor == null) return;
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++) RefreshFloorTile(x + dx, y + dy, connectedOnly: dx != 0 || dy != 0);
    }

    private void RefreshFloorTile(int x, int y, bool connectedOnly)
    {
        if (!tiledBlocks.Contains(WorldGrid.ChunkOf(x, y))) return;
        var kind = grid!.Get(x, y).FloorKind;
        if (connectedOnly && GetPoolTiles(kind).Tiles == null) return;
        floor![x, y] = ChooseFloorTile(x, y, kind);
    }

    private void UpdateWaterDepth(CellRect visible)
    {
        if (waterDepth == null || !waterDepth.Update(visible)) return;
        floor!.Values.Set("_WaterDepthTex", waterDepth.Texture ?? Texture.White);
        floor.Values.Set("_WaterDepthWindow", waterDepth.Region);
    }
}
