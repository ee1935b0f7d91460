namespace Lampwarren.Engine.Text;

/// <summary>A character as the font that has it shows it. The advance is in ems, from unhinted metrics.</summary>
internal sealed class Glyph(FontFace face, ushort id, float advance)
{
    public FontFace Face { get; } = face;

    public ushort Id { get; } = id;

    public float Advance { get; } = advance;
}
