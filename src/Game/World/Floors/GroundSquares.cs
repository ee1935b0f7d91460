using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Painted squares of ground. Their sheet has no edges: a square always lies at its place in the world, divided by the
/// size of the sheet, so those that are in view fit together wherever the camera goes.
/// </summary>
internal sealed class GroundSquares : IDisposable
{
    /// <summary>Cells across a square.</summary>
    public const int Side = 4;

    /// <summary>Painted before they are seen, one in each frame.</summary>
    private const float Ahead = 3;

    private readonly Material show = new("Lampwarren/GroundDots");
    private (int X, int Y)?[] painted = [];
    private int columns, rows;
    private RenderTarget? sheet;

    /// <summary>All squares are painted anew.</summary>
    public void Forget() => Array.Clear(painted);

    public void Follow(Rect view, Material material, ShaderValues values)
    {
        Fit(view);
        if (!sheet!.HasContent) Forget();
        // What is in view must be there now; of the rest one, to spread the work.
        Paint(view, int.MaxValue, material, values);
        Paint(view.Grow(Ahead), 1, material, values);
    }

    /// <summary>What is drawn next shows the ground below it.</summary>
    public void Use(DrawList list)
    {
        FloorDots.Sharpen(show, list);
        list.Material = show;
    }

    /// <summary>Whoever follows the view again gets a new sheet.</summary>
    public void Dispose()
    {
        sheet?.Dispose();
        sheet = null;
    }

    private void Fit(Rect view)
    {
        var wide = (int)MathF.Ceiling((view.Width + 2 * Ahead) / Side) + 1;
        var high = (int)MathF.Ceiling((view.Height + 2 * Ahead) / Side) + 1;
        if (sheet != null && wide <= columns && high <= rows) return;
        (columns, rows) = (Math.Max(wide, columns), Math.Max(high, rows));
        painted = new (int X, int Y)?[columns * rows];
        sheet?.Dispose();
        sheet = new RenderTarget(columns * Side * FloorDots.PerCell, rows * Side * FloorDots.PerCell, "ground") { IsRepeating = true };
        FloorDots.Show(show, sheet, Vector2.Zero);
    }

    private void Paint(Rect around, int atMost, Material material, ShaderValues values)
    {
        int left = Square(around.Left), right = Square(around.Right), top = Square(around.Top);
        for (var y = Square(around.Bottom); y <= top; y++)
        {
            for (var x = left; x <= right; x++)
            {
                int column = (x % columns + columns) % columns, row = (y % rows + rows) % rows;
                if (painted[row * columns + column] == (x, y)) continue;
                if (atMost-- == 0) return;
                painted[row * columns + column] = (x, y);
                var view = new Rect((x - column) * Side, (y - row) * Side, columns * Side, rows * Side);
                var list = sheet!.Begin(view);
                list.Material = material;
                list.Values = values;
                list.Rectangle(new Rect(x * Side, y * Side, Side, Side), Matrix3x2.Identity, Color.White);
                sheet.End();
            }
        }
    }

    private static int Square(float at) => (int)MathF.Floor(at / Side);
}
