using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>One weight of a font, from the system or from a file.</summary>
internal sealed class FontFace
{
    private const float MeasuringFontSizePx = 1000;

    // Tag of the font table "OS/2", as a number. Its third 16-bit value is the weight.
    private const uint Os2TableTag = 0x4F532F32;
    private readonly SKTypeface typeface;
    private readonly SKFont font;
    private readonly Dictionary<int, float> kerningInEmsByPair = [];

    public FontFace(SKTypeface typeface, bool bold)
    {
        this.typeface = typeface;
        // If a font has no bold version, its letters must be thickened here, unless the system has already done that.
        var needsThickening = bold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold;
        font = new SKFont(typeface, MeasuringFontSizePx)
        {
            Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true, Embolden = needsThickening,
        };
        // A font that the system has thickened also has a bold FontWeight. So read the designed weight from the font file: bytes 4 and 5 of the
        // table "OS/2".
        const int weightOffset = 4;
        HasBoldDesign = bold && typeface.TryGetTableData(Os2TableTag, out var table) && table.Length > weightOffset + 1
            && (table[weightOffset] << 8 | table[weightOffset + 1]) >= (int)SKFontStyleWeight.SemiBold;
    }

    /// <summary>True when the font was designed bold. False when its letters are only thickened.</summary>
    public bool HasBoldDesign { get; }

    /// <summary>Returns null when the font lacks the character. Some fonts leave rare Korean syllables blank. These count as missing, too.</summary>
    public Glyph? FindGlyph(int character)
    {
        var id = font.GetGlyph(character);
        if (id == 0) return null;
        var glyph = MeasureGlyph(id, out var hasInk);
        return hasInk || WritingSystems.HasNoInk(character) ? glyph : null;
    }

    /// <summary>The font's own sign for missing characters. When that is blank, a box or a question mark.</summary>
    public Glyph MissingGlyph
    {
        get
        {
            var own = MeasureGlyph(0, out var hasInk);
            return hasInk ? own : FindGlyph('□') ?? FindGlyph('?') ?? own;
        }
    }

    /// <summary>Returns how much the distance between two glyphs changes, in ems. Negative when they move closer together, as in "To".</summary>
    public float GetKerningInEms(ushort left, ushort right)
    {
        var pair = left << 16 | right;
        if (kerningInEmsByPair.TryGetValue(pair, out var known)) return known;
        var found = typeface.GetKerningPairAdjustments([left, right]);
        // The value may be 0 because the system has no font at all. Then UnitsPerEm is 0, too, and mustn't be a divisor.
        return kerningInEmsByPair[pair] = found is [not 0, ..] ? (float)found[0] / typeface.UnitsPerEm : 0;
    }

    /// <summary>Returns the outline in pixels, y down, for this font size. Null for blanks. The caller disposes it.</summary>
    public SKPath? GetOutline(ushort id, float size)
    {
        font.Size = size;
        try
        {
            return font.GetGlyphPath(id);
        }
        finally
        {
            font.Size = MeasuringFontSizePx;
        }
    }

    // Returns the glyph. hasInk is false when nothing of it can be seen.
    private Glyph MeasureGlyph(ushort id, out bool hasInk)
    {
        Span<ushort> ids = [id];
        Span<float> widths = [0];
        Span<SKRect> bounds = [default];
        font.GetGlyphWidths(ids, widths, bounds);
        hasInk = !bounds[0].IsEmpty;
        return new Glyph(this, id, widths[0] / MeasuringFontSizePx);
    }
}
