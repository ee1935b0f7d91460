namespace Lampwarren.Engine.Text;

internal enum TextQuadKind : byte
{
    /// <summary>A letter in the colour of the text.</summary>
    Letter,

    /// <summary>A letter with a colour tag, a highlight or an inline image. It has its own colour.</summary>
    Coloured,

    /// <summary>The outline of a letter. It fades faster than the letters.</summary>
    Outline,
}
