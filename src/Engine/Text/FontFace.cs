using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>One font of the system, or of a file, in one weight.</summary>
internal sealed class FontFace
{
    private const float MeasuringSize = 1000;

    // "OS/2", whose third number is the weight.
    private const uint WeightTable = 0x4F532F32;
    private readonly SKTypeface typeface;
    private readonly SKFont font;
    private readonly Dictionary<int, float> kerning = [];

    public FontFace(SKTypeface typeface, bool bold)
    {
        this.typeface = typeface;
        font = new SKFont(typeface, MeasuringSize)
        {
            Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true,
            // A family without a bold cut is thickened. Some systems do it themselves, and call it bold.
            Embolden = bold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold,
        };
        // The font's own table tells, where there is one.
        DrawnBold = bold && typeface.TryGetTableData(WeightTable, out var table) && table.Length > 5 && (table[4] << 8 | table[5]) >= (int)SKFontStyleWeight.SemiBold;
    }

    /// <summary>A bold cut rather than thickened letters.</summary>
    public bool DrawnBold { get; }

    /// <summary>
    /// Null when the font lacks the character. Some fonts claim all Korean syllables and leave the rare ones blank.
    /// </summary>
    public Glyph? Find(int character)
    {
        var id = font.GetGlyph(character);
        if (id == 0) return null;
        var inked = Measure(id, out var glyph);
        return inked || Scripts.IsBlank(character) ? glyph : null;
    }

    /// <summary>The font's own mark for what it lacks. Where that is blank, a box stands there or a question mark.</summary>
    public Glyph Missing => Measure(0, out var own) ? own : Find('□') ?? Find('?') ?? own;

    /// <summary>In ems, how much farther apart than usual two glyphs stand: "To" closes up.</summary>
    public float Kerning(ushort left, ushort right)
    {
        var pair = left << 16 | right;
        if (kerning.TryGetValue(pair, out var known)) return known;
        var found = typeface.GetKerningPairAdjustments([left, right]);
        // Where the system has no font at all, the em is 0 too.
        return kerning[pair] = found is [not 0, ..] ? (float)found[0] / typeface.UnitsPerEm : 0;
    }

    /// <summary>The outline for an em of so many pixels, y down; null for blanks. The caller disposes it.</summary>
    public SKPath? Outline(ushort id, float size)
    {
        font.Size = size;
        try
        {
            return font.GetGlyphPath(id);
        }
        finally
        {
            font.Size = MeasuringSize;
        }
    }

    // False for a glyph without any ink.
    private bool Measure(ushort id, out Glyph glyph)
    {
        Span<ushort> ids = [id];
        Span<float> widths = [0];
        Span<SKRect> bounds = [default];
        font.GetGlyphWidths(ids, widths, bounds);
        glyph = new Glyph(this, id, widths[0] / MeasuringSize);
        return !bounds[0].IsEmpty;
    }
}
