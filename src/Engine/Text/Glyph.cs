namespace Lampwarren.Engine.Text;

/// <summary>A character as drawn by the first font that has it. The advance is its width in ems, from unhinted metrics.</summary>
internal sealed class Glyph(FontFace face, ushort id, float advance)
{
    public FontFace Face { get; } = face;

    public ushort Id { get; } = id;

    public float AdvanceWidthInEms { get; } = advance;
}
