using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;

namespace Lampwarren.Engine.Ui;

// Between this rectangle, others and the screen.
public sealed partial class UiRect
{
    /// <summary>This rectangle in the space of another, from its lower left to its upper right corner.</summary>
    public Rect In(UiRect other)
    {
        var own = Local;
        var a = other.Object.ToLocal(Object.ToWorld(own.Min));
        var b = other.Object.ToLocal(Object.ToWorld(own.Max));
        return Rect.FromEdges(a.X, a.Y, b.X, b.Y);
    }

    /// <summary>A point of the picture, in its pixels, seen from this rectangle; false when it is squeezed to nothing.</summary>
    public bool FromScreen(Vector2 pixels, out Vector2 local)
    {
        local = default;
        if (!Matrix3x2.Invert(Object.WorldMatrix, out var back)) return false;
        local = Vector2.Transform(pixels / Screen.Scale, back);
        return true;
    }

    /// <summary>A point of this rectangle in pixels of the picture.</summary>
    public Vector2 ToScreen(Vector2 local) => Object.ToWorld(local) * Screen.Scale;

    /// <summary>Whether a point of the picture lies within.</summary>
    public bool IsAt(Vector2 pixels) => FromScreen(pixels, out var local) && Local.Contains(local);
}
