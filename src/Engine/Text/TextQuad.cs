using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>One rectangle of a finished text: a letter, an inline image or a highlight. Its area is in design pixels.</summary>
internal struct TextQuad
{
    /// <summary>Texture of the letter or image. Null for a plain area.</summary>
    public Texture? Texture;

    public Rect Uv, AreaPx;
    public TextQuadKind Kind;

    /// <summary>Colour of the rectangle. Letters in the text's colour don't use it.</summary>
    public Color Color;
}
