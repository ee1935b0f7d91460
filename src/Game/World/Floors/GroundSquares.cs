using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Painted squares of ground. Their sheet has no edges: a square always lies at its place in the world, divided by the
/// size of the sheet, so those that are in view fit together wherever the camera goes.
/// </summary>
internal sealed class GroundSquares : IDisposable
{
    /// <summary>Cells across a square.</summary>
    public const int CellsPerSide = 4;

    /// <summary>Painted before they are seen, one in each frame.</summary>
    private const float LookAhead = 3;

    private readonly Material showMaterial = new("Lampwarren/GroundDots");
    private (int X, int Y)?[] paintedSquares = [];
    private int columns, rows;
    private RenderTarget? target;

    /// <summary>All squares are painted anew.</summary>
    public void MarkAllUnpainted() => Array.Clear(paintedSquares);

    public void PaintAround(Rect view, Material material, ShaderValues values)
    {
        EnsureSize(view);
        if (!target!.HasContent) MarkAllUnpainted();
        // What is in view must be there now; of the rest one, to spread the work.
        PaintMissing(view, int.MaxValue, material, values);
        PaintMissing(view.Grow(LookAhead), 1, material, values);
    }

    /// <summary>What is drawn next shows the ground below it.</summary>
    public void SetMaterial(DrawList list)
    {
        FloorPixels.UpdateSharpness(showMaterial, list);
        list.Material = showMaterial;
    }

    /// <summary>Whoever follows the view again gets a new sheet.</summary>
    public void Dispose()
    {
        target?.Dispose();
        target = null;
    }

    private void EnsureSize(Rect view)
    {
        var wide = (int)MathF.Ceiling((view.Width + 2 * LookAhead) / CellsPerSide) + 1;
        var high = (int)MathF.Ceiling((view.Height + 2 * LookAhead) / CellsPerSide) + 1;
        if (target != null && wide <= columns && high <= rows) return;
        (columns, rows) = (Math.Max(wide, columns), Math.Max(high, rows));
        paintedSquares = new (int X, int Y)?[columns * rows];
        target?.Dispose();
        target = new RenderTarget(columns * CellsPerSide * FloorPixels.PerCell, rows * CellsPerSide * FloorPixels.PerCell, "ground") { IsRepeating = true };
        FloorPixels.SetPainting(showMaterial, target, Vector2.Zero);
    }

    private void PaintMissing(Rect area, int atMost, Material material, ShaderValues values)
    {
        int left = GetSquare(area.Left), right = GetSquare(area.Right), top = GetSquare(area.Top);
        for (var y = GetSquare(area.Bottom); y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                int column = (x % columns + columns) % columns, row = (y % rows + rows) % rows;
                if (paintedSquares[row * columns + column] == (x, y)) continue;
                if (atMost-- == 0) return;
                paintedSquares[row * columns + column] = (x, y);
                var view = new Rect((x - column) * CellsPerSide, (y - row) * CellsPerSide, columns * CellsPerSide, rows * CellsPerSide);
                var list = target!.Begin(view);
                list.Material = material;
                list.Values = values;
                list.Rectangle(new Rect(x * CellsPerSide, y * CellsPerSide, CellsPerSide, CellsPerSide), Matrix3x2.Identity, Color.White);
                target.End();
            }
        }
    }

    private static int GetSquare(float coordinate) => (int)MathF.Floor(coordinate / CellsPerSide);
}
