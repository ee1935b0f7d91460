namespace Lampwarren.Engine.Text;

/// <summary>A character as the font that has it shows it. The advance is in ems, from unhinted metrics.</summary>
internal sealed record Glyph(FontFace Face, ushort Id, float Advance);
