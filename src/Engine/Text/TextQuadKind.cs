namespace Lampwarren.Engine.Text;

internal enum TextQuadKind : byte
{
    /// <summary>In the text's colour.</summary>
    Letter,

    /// <summary>In a colour of its own: what a tag colours, highlights, pictures.</summary>
    Coloured,

    /// <summary>Part of the outline, which fades faster than the letters above it.</summary>
    Rim,
}
