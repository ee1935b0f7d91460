namespace Lampwarren.Engine.Drawing;

/// <summary>Draws a mesh at the position of its object. Without a texture the mesh only shows the colours of its vertices.</summary>
public sealed class MeshView : Drawable
{
    public Mesh? Mesh { get; set; }

    /// <summary>Null uses the "_MainTex" of the material.</summary>
    public Texture? Texture { get; set; }

    public override Rect LocalBounds => Mesh?.Bounds ?? default;

    protected internal override void Draw(DrawList list, int part) => list.DrawMesh(Mesh!, Object.WorldMatrix, Color, Texture);
}
