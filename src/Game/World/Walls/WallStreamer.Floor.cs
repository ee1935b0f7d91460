using System.Runtime.CompilerServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Game.World.Walls;

// The tiles of the floor. Pools, ice and boards have tiles, plain ground has none. The colour of a pool's tile is a code for its shader.
public sealed partial class WallStreamer
{
    private const int BlockSizeCells = WorldGrid.ChunkSize;
    private const byte JellyCodeForShader = 17, LavaCodeForShader = 47, IceCodeForShader = 79;

    /// <summary>The tile for pools and boards whose own tiles are missing.</summary>
    public Tile? floorTile;

    /// <summary>Blocks of tiles that are kept around the view, in each direction.</summary>
    public int floorKeepChunks = 2;

    private readonly HashSet<(int X, int Y)> tiledBlocks = new(64);
    private readonly List<(int X, int Y)> farBlocks = new(64);
    private readonly Tile?[] blockTiles = new Tile?[BlockSizeCells * BlockSizeCells];
    private Tile?[]? waterTiles, jellyTiles, lavaTiles, iceTiles;
    private Func<int, int, bool> isWaterCell = null!, isJellyCell = null!, isLavaCell = null!, isIceCell = null!;
    private TileLayer? floor;
    private WaterSurfaceDepth? shoreDistances;

    public static int ConnectedFloorMask(int x, int y, Func<int, int, bool> matches)
    {
        // Each neighbour has a number: 1 is above, and the others follow clockwise up to 128. Return the sum of those that match. A corner counts only if both
        // sides next to it match, so there are only 47 different sums.
        bool above = matches(x, y + 1), right = matches(x + 1, y), below = matches(x, y - 1), left = matches(x - 1, y);
        var mask = (above ? 1 : 0) | (right ? 4 : 0) | (below ? 16 : 0) | (left ? 64 : 0);
        if (above && right && matches(x + 1, y + 1)) mask |= 2;
        if (right && below && matches(x + 1, y - 1)) mask |= 8;
        if (below && left && matches(x - 1, y - 1)) mask |= 32;
        if (above && left && matches(x - 1, y + 1)) mask |= 128;
        return mask;
    }

    private void PrepareFloor()
    {
        // Pools have tiles, which depend on the neighbouring cells. These functions tell to which kind of pool a cell belongs. Unlike Peek, Get also
        // loads the cell's chunk and fills it with monsters and things. Don't exchange the two, otherwise monsters would appear at other times.
        isWaterCell = (x, y) => grid!.Get(x, y).FloorKind == FloorKind.Water;
        isJellyCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Jelly;
        isLavaCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Lava;
        isIceCell = (x, y) => grid!.Peek(x, y).FloorKind == FloorKind.Ice;
        // A kind of pool gets tiles only if the material of the floor can draw it. _WaterMaskTex contains the shapes of all pools.
        var material = floor?.Material;
        var hasWater = material?.Has("_WaterMaskTex") == true;
        waterTiles = hasWater ? CreateWaterTiles() : null;
        jellyTiles = CreatePoolTiles(material, neededProperty: "_JellyColor", JellyCodeForShader);
        lavaTiles = CreatePoolTiles(material, neededProperty: "_LavaFlowSpeed", LavaCodeForShader);
        iceTiles = CreatePoolTiles(material, neededProperty: "_IceTint", IceCodeForShader);
        shoreDistances?.Dispose();
        shoreDistances = hasWater && material!.GetTexture("_WaterMaskTex") is { } shapes && skin != null
            ? new WaterSurfaceDepth(grid!, shapes, skin.waterVariants) : null;
    }

    private Tile?[]? CreateWaterTiles()
    {
        if (skin is not { waterVariants.Length: > 0 }) return null;
        // Each combination of neighbours that are water has its own tile. Its index is the number that ConnectedFloorMask returns.
        var tiles = new Tile?[256];
        // The shader draws the water. It reads the colour of the tile as data: red is the number of the shape, green and blue are the mark of water.
        const byte WaterMarkGreen = 17, WaterMarkBlue = 239;
        foreach (var variant in skin.waterVariants)
        {
            var (shapeNumber, neighbourMask) = (variant.surfaceSlot, variant.mask);
            var color = Color.FromBytes(shapeNumber, WaterMarkGreen, WaterMarkBlue);
            if (variant.sprite != null) tiles[neighbourMask] ??= new Tile(variant.sprite, color);
        }
        return tiles;
    }

    private Tile?[]? CreatePoolTiles(Material? material, string neededProperty, byte poolCode)
    {
        var canDrawPool = material?.Has(neededProperty) == true;
        if (!canDrawPool || skin is not { waterVariants.Length: > 0 }) return null;
        // Jelly, lava and ice have the same shapes as water. The index of a tile is the number that ConnectedFloorMask returns for its neighbours.
        var tiles = new Tile?[256];
        // The shader reads the colour of the tile as data: green is the mark of a pool, and blue the kind of pool. Red is the combination of
        // neighbours, because jelly without neighbours is drawn as a puddle.
        const byte PoolMarkGreen = 239;
        foreach (var variant in skin.waterVariants)
        {
            var neighbourMask = variant.mask;
            var color = Color.FromBytes(neighbourMask, PoolMarkGreen, poolCode);
            if (variant.sprite != null) tiles[neighbourMask] ??= new Tile(variant.sprite, color);
        }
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

    /// <summary>Adds tiles to the blocks that came near, and removes those of blocks far away.</summary>
    private void ShowFloorTiles(CellRect visible)
    {
        if (floor == null || floorTile == null) return;
        // A block of tiles covers the same cells as a chunk of the world.
        var (left, bottom) = WorldGrid.GetChunkPosition(visible.X, visible.Y);
        var (right, top) = WorldGrid.GetChunkPosition(visible.X + visible.Width - 1, visible.Y + visible.Height - 1);
        for (var blockY = bottom; blockY <= top; blockY++)
        {
            for (var blockX = left; blockX <= right; blockX++)
            {
                if (!tiledBlocks.Add((blockX, blockY))) continue;
                // FillFloorBlock puts the tiles of the block into blockTiles.
                FillFloorBlock(blockX * BlockSizeCells, blockY * BlockSizeCells);
                floor.SetTiles(blockX * BlockSizeCells, blockY * BlockSizeCells, BlockSizeCells, BlockSizeCells, blockTiles);
            }
        }
        // Blocks that are farther away from the view than this number of blocks lose their tiles.
        var maxDistance = floorKeepChunks;
        farBlocks.Clear();
        foreach (var (x, y) in tiledBlocks)
            if (x < left - maxDistance || x > right + maxDistance || y < bottom - maxDistance || y > top + maxDistance) farBlocks.Add((x, y));
        foreach (var block in farBlocks)
        {
            tiledBlocks.Remove(block);
            floor.ClearBlock(block.X * BlockSizeCells, block.Y * BlockSizeCells);
        }
    }

    // Optimised fully at the first call. Otherwise the runtime would compile it again while the hero walks into new parts of the cave.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FillFloorBlock(int x0, int y0)
    {
        for (var i = 0; i < blockTiles.Length; i++)
        {
            int x = x0 + i % BlockSizeCells, y = y0 + i / BlockSizeCells;
            blockTiles[i] = ChooseFloorTile(x, y, grid!.Get(x, y).FloorKind);
        }
    }

    /// <summary>Updates the tile of a cell, and those neighbours whose shape depends on it.</summary>
    private void RefreshFloorTiles(int x, int y)
    {
        if (floor == null) return;
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++) RefreshFloorTile(x + dx, y + dy, onlyIfPool: dx != 0 || dy != 0);
    }

    private void RefreshFloorTile(int x, int y, bool onlyIfPool)
    {
        if (!tiledBlocks.Contains(WorldGrid.GetChunkPosition(x, y))) return;
        var kind = grid!.Get(x, y).FloorKind;
        if (onlyIfPool && GetPoolTiles(kind).Tiles == null) return;
        floor![x, y] = ChooseFloorTile(x, y, kind);
    }

    private void UpdateShoreDistances(CellRect visible)
    {
        if (shoreDistances == null || !shoreDistances.Update(visible)) return;
        floor!.ShaderValues.Set("_WaterDepthTex", shoreDistances.Texture ?? Texture.White);
        floor.ShaderValues.Set("_WaterDepthWindow", shoreDistances.Region);
    }
}
