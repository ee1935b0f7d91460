namespace Lampwarren.Engine.Text;

/// <summary>Identifies one image of a glyph. The same glyph has many images, because letters aren't scaled when they are drawn.</summary>
/// <param name="SizeInQuarters">Font size in quarters of a pixel.</param>
/// <param name="ShiftInQuarters">Distance from the next whole pixel on the left, in quarters of a pixel.</param>
/// <param name="OutlineInEighths">Width of the outline in eighths of a pixel. 0 for the letter itself.</param>
/// <param name="IsHeavy">Makes the letter a little thicker than in its font.</param>
internal readonly record struct GlyphKey(Glyph Glyph, ushort SizeInQuarters, byte ShiftInQuarters, ushort OutlineInEighths, bool IsHeavy)
{
    // The same values in pixels.
    public float Size => SizeInQuarters / 4f;
    public float Shift => ShiftInQuarters / 4f;
    public float OutlineWidth => OutlineInEighths / 8f;
}
