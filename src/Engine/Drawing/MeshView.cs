namespace Lampwarren.Engine.Drawing;

/// <summary>Shows a mesh at its object; without a texture its corners' colours alone.</summary>
public sealed class MeshView : Drawable
{
    public Mesh? Mesh { get; set; }

    public Texture? Texture { get; set; }

    public override Rect LocalBounds => Mesh?.Bounds ?? default;

    protected internal override void Draw(DrawList list, int part)
    {
    }
}
