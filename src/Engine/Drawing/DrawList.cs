namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Takes all triangles of a frame, in the order they are painted. What is drawn with the same shader, values and
/// textures goes out in one call; pictures up to a page's size share their pages, so they never part a run.
/// </summary>
public sealed partial class DrawList
{
    /// <summary>The list of the coming picture.</summary>
    public static DrawList Frame { get; } = new();

    /// <summary>How the next things are painted; null paints plain pictures.</summary>
    public Material? Material { get; set; }

    /// <summary>Goes before the values of the material.</summary>
    public ShaderValues? Values { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Painted over the shape of the next things; its alpha is the strength.</summary>
    public Color Fill { get; set; }

    /// <summary>Only what lies within is drawn, in the units of the view; null draws all.</summary>
    public Rect? Clip { get; set; }

    /// <summary>Units of the view for each pixel.</summary>
    public float PixelSize { get; private set; }

    /// <summary>What the present pass shows, in its own units.</summary>
    public Rect View { get; private set; }

    /// <summary>The sprite at its natural size around its pivot.</summary>
    public void Sprite(Sprite sprite, in Matrix3x2 place, Color color)
    {
    }

    /// <summary>The sprite stretched over an area.</summary>
    public void Sprite(Sprite sprite, Rect area, in Matrix3x2 place, Color color)
    {
    }

    /// <summary>The sprite over an area with its borders as wide as their pixels say.</summary>
    /// <param name="borderScale">Units for each pixel of the border.</param>
    public void Sliced(Sprite sprite, Rect area, float borderScale, in Matrix3x2 place, Color color)
    {
    }

    /// <summary>A part of a texture, <paramref name="uv"/> from 0 to 1, over an area.</summary>
    public void Picture(Texture texture, Rect uv, Rect area, in Matrix3x2 place, Color color)
    {
    }

    /// <summary>A plain rectangle.</summary>
    public void Rectangle(Rect area, in Matrix3x2 place, Color color)
    {
    }

    /// <summary>Triangles of your own; without a texture their corners' colours alone.</summary>
    public void Triangles(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Matrix3x2 place, Color color, Texture? texture = null)
    {
    }

    /// <summary>Until <see cref="EndMask"/>, things show only where this sprite over this area is opaque, whatever its colour.</summary>
    public void BeginMask(Sprite sprite, Rect area, in Matrix3x2 place)
    {
    }

    public void EndMask()
    {
    }

    internal DrawList BeginPass(RenderTarget? target, Rect view, Color? clear, bool yDown) => this;

    internal void EndPass()
    {
    }
}
