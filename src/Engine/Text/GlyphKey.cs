namespace Lampwarren.Engine.Text;

/// <summary>Identifies one image of a glyph. The same glyph has many images, because letters aren't scaled when they are drawn.</summary>
/// <param name="Size">Font size in quarters of a pixel.</param>
/// <param name="Shift">Distance from the next whole pixel on the left, in quarters of a pixel.</param>
/// <param name="Rim">Width of the outline in eighths of a pixel. 0 for the letter itself.</param>
/// <param name="Heavy">Makes the letter a little thicker than in its font.</param>
internal readonly record struct GlyphKey(Glyph Glyph, ushort Size, byte Shift, ushort Rim, bool Heavy);
