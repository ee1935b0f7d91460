using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Painted by code, triangle by triangle; the painting is kept until size, colour or <see cref="Repaint"/> ask for a new one.</summary>
public abstract class MeshGraphic : Graphic
{
    private readonly Mesh mesh = new();
    private bool painted;
    private Vector2 size, pivot;
    private Color tint;

    protected internal override Rect Bounds
    {
        get
        {
            Refresh();
            return mesh.Bounds;
        }
    }

    /// <summary>Paints anew before the next picture.</summary>
    public void Repaint() => painted = false;

    /// <summary>Fills the empty mesh, within <see cref="UiRect.Local"/>; what an exception leaves unfinished is shown.</summary>
    protected abstract void Paint(Mesh mesh);

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        Refresh();
        // The painter tinted the corners already: what is left is the fading of the groups around.
        var fade = Color.A > 0 ? color.A / Color.A : 0;
        list.Triangles(mesh.Vertices, mesh.Indices, place, Color.White.Fade(fade));
    }

    private void Refresh()
    {
        if (painted && size == Area.Size && pivot == Area.Pivot && tint == Color) return;
        painted = true;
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
            Log.Exception(e, GetType().Name);
        }
    }
}
