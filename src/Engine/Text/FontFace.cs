using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>One font of the system, or of a file, in one weight.</summary>
internal sealed class FontFace
{
    private const float MeasuringSize = 1000;
    private readonly SKTypeface typeface;
    private readonly SKFont font;
    private readonly Dictionary<int, float> kerning = [];

    public FontFace(SKTypeface typeface, bool bold)
    {
        this.typeface = typeface;
        font = new SKFont(typeface, MeasuringSize)
        {
            Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true,
        };
        // A family without a bold cut is thickened.
        Thickened = bold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold;
        Family = typeface.FamilyName;
    }

    public string Family { get; }

    public bool Thickened { get; }

    /// <summary>Null when the font lacks the character.</summary>
    public Glyph? Find(int character)
    {
        var id = font.GetGlyph(character);
        return id == 0 ? null : At(id);
    }

    /// <summary>The font's own mark for what it lacks.</summary>
    public Glyph Missing => At(0);

    /// <summary>In ems, how much farther apart than usual two glyphs stand: "To" closes up.</summary>
    public float Kerning(ushort left, ushort right)
    {
        var pair = left << 16 | right;
        if (kerning.TryGetValue(pair, out var known)) return known;
        var found = typeface.GetKerningPairAdjustments([left, right]);
        return kerning[pair] = found is { Length: > 0 } ? (float)found[0] / typeface.UnitsPerEm : 0;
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

    private Glyph At(ushort id)
    {
        Span<ushort> ids = [id];
        Span<float> widths = [0];
        font.GetGlyphWidths(ids, widths, []);
        return new Glyph(this, id, widths[0] / MeasuringSize);
    }
}
