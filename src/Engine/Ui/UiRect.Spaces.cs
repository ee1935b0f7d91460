using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Ui;

// Conversion between this rectangle, other rectangles and the screen.
public sealed partial class UiRect
{
    /// <summary>Returns this rectangle in the coordinates of another one, whose pivot is at (0, 0).</summary>
    public Rect GetRectIn(UiRect other)
    {
        var own = LocalRect;
        var a = other.Object.ToLocal(Object.ToWorld(own.Min));
        var b = other.Object.ToLocal(Object.ToWorld(own.Max));
        return Rect.FromEdges(a.X, a.Y, b.X, b.Y);
    }

    /// <summary>Converts a point from screen pixels to this rectangle's space. False when the rectangle has a scale of 0.</summary>
    public bool TryGetLocalPoint(Vector2 pixels, out Vector2 local)
    {
        local = default;
        if (!Matrix3x2.Invert(Object.WorldMatrix, out var inverse)) return false;
        local = Vector2.Transform(pixels / Screen.PixelsPerDesignPixel, inverse);
        return true;
    }

    /// <summary>Converts a point from this rectangle's space to screen pixels.</summary>
    public Vector2 ToScreen(Vector2 local) => Object.ToWorld(local) * Screen.PixelsPerDesignPixel;

    public bool ContainsScreenPoint(Vector2 pixels) => TryGetLocalPoint(pixels, out var local) && LocalRect.Contains(local);
}
