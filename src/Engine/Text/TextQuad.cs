using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A piece of a finished text, in the block's units.</summary>
internal struct TextQuad
{
    /// <summary>Null for a plain area.</summary>
    public Texture? Texture;

    public Rect Uv, Area;
    public TextQuadKind Kind;

    /// <summary>Unless it takes the text's.</summary>
    public Color Color;
}
