namespace Lampwarren.Engine.Text;

/// <summary>
/// One picture of a glyph: in quarters of a pixel how high its em is and how far it stands right of a whole pixel, in
/// eighths of a pixel how wide its rim is; 0 for the letter itself. Heavy letters are a little thicker than their font.
/// </summary>
internal readonly record struct GlyphKey(Glyph Glyph, ushort Size, byte Shift, ushort Rim, bool Heavy);
