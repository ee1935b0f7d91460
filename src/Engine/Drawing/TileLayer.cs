using System.Runtime.CompilerServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A grid of tiles, each one unit wide. The lower left corner of cell (0, 0) is at the object's position. Cells are stored in
/// blocks of 32 × 32, and only cells in the view are drawn.
/// </summary>
public sealed class TileLayer : Drawable
{
    public const int BlockSizeCells = 32;

    private readonly Dictionary<(int X, int Y), Tile?[]> blocks = [];
    private readonly Stack<Tile?[]> freeBlocks = new();

    public override Rect LocalBounds => default;

    public Tile? this[int x, int y]
    {
        get => blocks.TryGetValue(GetBlockKey(x, y), out var block) ? block[GetIndexInBlock(x, y)] : null;
        set
        {
            if (value != null || blocks.ContainsKey(GetBlockKey(x, y))) GetOrAddBlock(x, y)[GetIndexInBlock(x, y)] = value;
        }
    }

    /// <summary>Sets a rectangle of cells, row by row from the lower left corner.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void SetTiles(int x, int y, int width, int height, ReadOnlySpan<Tile?> tiles)
    {
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++) this[x + column, y + row] = tiles[row * width + column];
    }

    /// <summary>Removes all tiles of the block that contains this cell.</summary>
    public void ClearBlock(int cellX, int cellY)
    {
        if (!blocks.Remove(GetBlockKey(cellX, cellY), out var block)) return;
        Array.Clear(block);
        freeBlocks.Push(block);
    }

    public void Clear() => blocks.Clear();

    protected internal override void AddTo(SortList list) => list.Add(this, DrawOrder, Object.WorldPosition.Y);

    protected internal override void Draw(DrawList list, int part)
    {
        // Find the cells that are in the view, then the blocks that contain them.
        var matrix = Object.WorldMatrix;
        if (!Matrix3x2.Invert(matrix, out var toLocal)) return;
        var view = list.View.Place(toLocal);
        int left = (int)MathF.Floor(view.Left), right = (int)MathF.Floor(view.Right);
        int bottom = (int)MathF.Floor(view.Bottom), top = (int)MathF.Floor(view.Top);
        var (firstBlockX, firstBlockY) = GetBlockKey(left, bottom);
        var (lastBlockX, lastBlockY) = GetBlockKey(right, top);
        for (var blockY = firstBlockY; blockY <= lastBlockY; blockY++)
        {
            for (var blockX = firstBlockX; blockX <= lastBlockX; blockX++)
            {
                if (!blocks.TryGetValue((blockX, blockY), out var block)) continue;
                // Draw the cells of this block that are in the view.
                int firstX = blockX * BlockSizeCells, firstY = blockY * BlockSizeCells;
                DrawTiles(list, matrix, block, Math.Max(left, firstX), Math.Min(right, firstX + BlockSizeCells - 1),
                    Math.Max(bottom, firstY), Math.Min(top, firstY + BlockSizeCells - 1));
            }
        }
    }

    private void DrawTiles(DrawList list, in Matrix3x2 matrix, Tile?[] block, int left, int right, int bottom, int top)
    {
        for (var y = bottom; y <= top; y++)
        {
            for (var x = left; x <= right; x++)
                if (block[GetIndexInBlock(x, y)] is { } tile) list.DrawSprite(tile.Sprite, new Rect(x, y, 1, 1), matrix, tile.Color * Color);
        }
    }

    // Shifting by 5 bits divides by the block size. Unlike a division, it also rounds negative numbers down.
    private static (int X, int Y) GetBlockKey(int x, int y) => (x >> 5, y >> 5);

    private static int GetIndexInBlock(int x, int y) => (y & 31) * BlockSizeCells + (x & 31);

    private Tile?[] GetOrAddBlock(int x, int y)
    {
        if (blocks.TryGetValue(GetBlockKey(x, y), out var block)) return block;
        if (!freeBlocks.TryPop(out block)) block = new Tile?[BlockSizeCells * BlockSizeCells];
        blocks[GetBlockKey(x, y)] = block;
        return block;
    }
}
