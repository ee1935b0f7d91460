using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>A graphic with triangles painted by code. They are kept until its size or colour changes, or <see cref="RequestRepaint"/> is called.</summary>
public abstract class MeshGraphic : Graphic
{
    private readonly Mesh mesh = new();
    private bool isPainted;
    private Vector2 size, pivot;
    private Color tint;

    protected internal override Rect Bounds
    {
        get
        {
            RepaintIfChanged();
            return mesh.Bounds;
        }
    }

    public void RequestRepaint() => isPainted = false;

    /// <summary>Adds triangles to the empty mesh, within <see cref="UiRect.LocalRect"/>. After an exception, those added so far are drawn.</summary>
    protected abstract void Paint(Mesh mesh);

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        RepaintIfChanged();
        // The triangles already have the colour of this graphic. Only the opacity of the fade groups around it is left to apply.
        var fade = Color.A > 0 ? color.A / Color.A : 0;
        list.DrawTriangles(mesh.Vertices, mesh.Indices, place, Color.White.Fade(fade));
    }

    private void RepaintIfChanged()
    {
        if (isPainted && size == Area.Size && pivot == Area.Pivot && tint == Color) return;
        isPainted = true;
        size = Area.Size;
        pivot = Area.Pivot;
        tint = Color;
        mesh.Clear();
        try
        {
            Paint(mesh);
        }
        catch (Exception e)
        {
            // An error in one graphic must not stop the drawing of all others.
            Log.Exception(e, GetType().Name);
        }
    }
}
