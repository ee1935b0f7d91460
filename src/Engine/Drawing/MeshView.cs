namespace Lampwarren.Engine.Drawing;

/// <summary>Shows a mesh at its object; without a texture its corners' colours alone.</summary>
public sealed class MeshView : Drawable
{
    public Mesh? Mesh { get; set; }

    /// <summary>Null takes "_MainTex" of the material.</summary>
    public Texture? Texture { get; set; }

    public override Rect LocalBounds => Mesh?.Bounds ?? default;

    protected internal override void Draw(DrawList list, int part) => list.Mesh(Mesh!, Object.WorldMatrix, Color, Texture);
}
