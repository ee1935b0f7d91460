namespace Lampwarren.Engine.Text;

/// <summary>Identifies one image of a glyph. The same glyph has many images, because letters aren't scaled when they are drawn.</summary>
/// <param name="ShiftRightInQuarterPx">How far the letter begins to the right of a whole pixel.</param>
/// <param name="OutlineInEighthPx">Width of the outline, if this is the image of an outline. 0 if it is the image of the letter.</param>
/// <param name="IsExtraBold">True for large bold letters. They are painted thicker, because they would look thin beside small ones.</param>
internal readonly record struct GlyphKey(Glyph Glyph, ushort SizeInQuarterPx, byte ShiftRightInQuarterPx, ushort OutlineInEighthPx, bool IsExtraBold)
{
    public float SizePx => SizeInQuarterPx / 4f;
    public float ShiftRightPx => ShiftRightInQuarterPx / 4f;
    public float OutlineWidthPx => OutlineInEighthPx / 8f;
}
