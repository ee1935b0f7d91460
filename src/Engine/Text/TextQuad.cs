using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>One rectangle of a finished text: a letter, an inline image or a highlight. In the text's own units.</summary>
internal struct TextQuad
{
    /// <summary>Null for an area without a texture.</summary>
    public Texture? Texture;

    public Rect Uv, Area;
    public TextQuadKind Kind;

    /// <summary>Not used by letters in the text's colour.</summary>
    public Color Color;
}
