using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Paints the ground in squares and keeps them in one texture. A square's place in the texture is its position in the world modulo
/// the texture's size. So all squares in view lie beside each other as in the world, wherever the camera goes.
/// </summary>
internal sealed class GroundSquares : IDisposable
{
    public const int CellsPerSide = 4;

    /// <summary>Squares this close to the view are painted in advance, one in each frame. In cells.</summary>
    private const float PaintAheadCells = 3;

    private readonly Material paintedGroundMaterial = new("Lampwarren/GroundDots");
    private (int X, int Y)?[] paintedSquares = [];
    private int columns, rows;
    private RenderTarget? target;

    public void MarkAllUnpainted() => Array.Clear(paintedSquares);

    public void PaintAround(Rect view, Material material, ShaderValues values)
    {
        EnlargeTextureForView(view);
        if (!target!.HasContent) MarkAllUnpainted();
        // Squares in view are needed now. Of the others, paint only one, to spread the work over several frames.
        PaintNewSquares(view, maxCount: int.MaxValue, material, values);
        PaintNewSquares(view.Grow(PaintAheadCells), maxCount: 1, material, values);
    }

    /// <summary>From now on, shapes in this list show the painted ground at their position instead of a colour.</summary>
    public void UseGroundMaterialIn(DrawList list)
    {
        FloorPixels.SharpenArtPixelsForZoom(paintedGroundMaterial, list);
        list.Material = paintedGroundMaterial;
    }

    public void Dispose()
    {
        target?.Dispose();
        target = null;
    }

    private void EnlargeTextureForView(Rect view)
    {
        // The ground is painted into one texture, square by square. When the view moves on, new squares take the places of those that have left it. So the
        // texture needs room for the squares in the view, and for those around it that are painted in advance (PaintAheadCells).
        var neededColumns = (int)MathF.Ceiling((view.Width + 2 * PaintAheadCells) / CellsPerSide) + 1;
        var neededRows = (int)MathF.Ceiling((view.Height + 2 * PaintAheadCells) / CellsPerSide) + 1;
        if (target != null && neededColumns <= columns && neededRows <= rows) return;
        (columns, rows) = (Math.Max(neededColumns, columns), Math.Max(neededRows, rows));
        paintedSquares = new (int X, int Y)?[columns * rows];
        target?.Dispose();
        // The texture repeats like a tile. With 5 columns, the squares 2, 7, 12 and so on of the world share column 2.
        var (width, height) = (columns * CellsPerSide * FloorPixels.PerCell, rows * CellsPerSide * FloorPixels.PerCell);
        target = new RenderTarget(width, height, "ground") { IsRepeating = true };
        FloorPixels.SetGroundTextureAndCorner(paintedGroundMaterial, target, Vector2.Zero);
    }

    private void PaintNewSquares(Rect area, int maxCount, Material material, ShaderValues values)
    {
        // Paint those squares of the area that aren't in the texture yet. maxCount limits the work in one frame.
        int left = GetSquareIndex(area.Left), right = GetSquareIndex(area.Right), top = GetSquareIndex(area.Top);
        for (var y = GetSquareIndex(area.Bottom); y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                // The texture repeats like a tile. With 5 columns, column 2 holds one of the squares 2, 7, 12 and so on: the one that was painted last.
                int column = Wrap(x, columns), row = Wrap(y, rows);
                if (paintedSquares[row * columns + column] == (x, y)) continue;
                if (maxCount == 0) return;
                maxCount--;
                paintedSquares[row * columns + column] = (x, y);
                PaintSquare(x, y, column, row, material, values);
            }
        }
    }

    private void PaintSquare(int x, int y, int column, int row, Material material, ShaderValues values)
    {
        // Shift the view so that the square (x, y) of the world is drawn in its column and row of the texture.
        var view = new Rect((x - column) * CellsPerSide, (y - row) * CellsPerSide, columns * CellsPerSide, rows * CellsPerSide);
        var list = target!.BeginDrawing(view);
        list.Material = material;
        list.ObjectShaderValues = values;
        list.DrawRectangle(new Rect(x * CellsPerSide, y * CellsPerSide, CellsPerSide, CellsPerSide), Matrix3x2.Identity, Color.White);
        target.EndDrawing();
    }

    private static int GetSquareIndex(float coordinate) => (int)MathF.Floor(coordinate / CellsPerSide);

    /// <summary>Returns the remainder of a division, which is never negative.</summary>
    private static int Wrap(int value, int size) => (value % size + size) % size;
}
