namespace Lampwarren.Engine.Text;

internal enum TextQuadKind : byte
{
    /// <summary>A letter in the colour of the text.</summary>
    Letter,

    /// <summary>Has a colour of its own: an inline image, a highlight, or a letter with a colour tag.</summary>
    Coloured,

    /// <summary>The outline of a letter. It fades faster than the letters.</summary>
    Outline,
}
