using System.Runtime.CompilerServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A layer of cells, one unit wide, kept in blocks of 32 × 32; the corner of cell (0, 0) stands at the object. Only
/// cells in view are drawn.
/// </summary>
public sealed class TileLayer : Drawable
{
    public const int Block = 32;

    private readonly Dictionary<(int X, int Y), Tile?[]> blocks = [];
    private readonly Stack<Tile?[]> spare = new();

    public override Rect LocalBounds => default;

    public Tile? this[int x, int y]
    {
        get => blocks.TryGetValue((x >> 5, y >> 5), out var block) ? block[IndexOf(x, y)] : null;
        set
        {
            if (value != null || blocks.ContainsKey((x >> 5, y >> 5))) BlockOf(x, y)[IndexOf(x, y)] = value;
        }
    }

    /// <summary>Writes a rectangle of cells at once, row by row from its lower left corner.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Set(int x, int y, int width, int height, ReadOnlySpan<Tile?> tiles)
    {
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++) this[x + column, y + row] = tiles[row * width + column];
    }

    /// <summary>Empties the whole block that cell (x, y) lies in.</summary>
    public void ClearBlock(int x, int y)
    {
        if (!blocks.Remove((x >> 5, y >> 5), out var block)) return;
        Array.Clear(block);
        spare.Push(block);
    }

    public void Clear() => blocks.Clear();

    protected internal override void Collect(SortList list) => list.Add(this, Order, Object.WorldPosition.Y);

    protected internal override void Draw(DrawList list, int part)
    {
        var place = Object.WorldMatrix;
        if (!Matrix3x2.Invert(place, out var back)) return;
        var view = list.View.Place(back);
        int left = (int)MathF.Floor(view.Left), right = (int)MathF.Floor(view.Right);
        int bottom = (int)MathF.Floor(view.Bottom), top = (int)MathF.Floor(view.Top);
        for (var blockY = bottom >> 5; blockY <= top >> 5; blockY++)
        {
            for (var blockX = left >> 5; blockX <= right >> 5; blockX++)
            {
                if (!blocks.TryGetValue((blockX, blockY), out var block)) continue;
                var lastX = Math.Min(right, blockX * Block + Block - 1);
                var lastY = Math.Min(top, blockY * Block + Block - 1);
                for (var y = Math.Max(bottom, blockY * Block); y <= lastY; y++)
                {
                    for (var x = Math.Max(left, blockX * Block); x <= lastX; x++)
                        if (block[IndexOf(x, y)] is { } tile) list.Sprite(tile.Sprite, new Rect(x, y, 1, 1), place, tile.Color * Color);
                }
            }
        }
    }

    private static int IndexOf(int x, int y) => (y & 31) * Block + (x & 31);

    private Tile?[] BlockOf(int x, int y)
    {
        if (blocks.TryGetValue((x >> 5, y >> 5), out var block)) return block;
        return blocks[(x >> 5, y >> 5)] = spare.TryPop(out var old) ? old : new Tile?[Block * Block];
    }
}
