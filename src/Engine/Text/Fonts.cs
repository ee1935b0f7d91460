using System.Text;
using Lampwarren.Engine.Diagnostics;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>Finds the font for each character: one for Korean and Latin, one for Japanese, and the system's fonts for what both lack.</summary>
public static class Fonts
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Language = "ko");

    private static readonly FontFamily Korean = new("Korean and Latin text", "NanumSquareRoundR.ttf", "NanumSquareRoundB.ttf",
        "NanumSquareRound", "Malgun Gothic", "Apple SD Gothic Neo");

    private static readonly FontFamily Japanese = new("Japanese text", "MTLmr3m.ttf", null, "MotoyaLMaru", "Yu Gothic UI", "Hiragino Maru Gothic ProN");

    private static readonly Dictionary<int, Glyph> Glyphs = [];
    private static readonly Dictionary<(string Family, bool Bold), FontFace> SystemFaces = [];
    private static string language = "ko";

    /// <summary>"ko", "en" or "ja". Some characters look different in Japanese.</summary>
    public static string Language
    {
        get => language;
        set
        {
            if (language == value) return;
            language = value;
            ForgetGlyphs();
        }
    }

    /// <summary>Grows whenever all texts must be laid out again.</summary>
    internal static int LayoutVersion { get; private set; }

    /// <summary>Returns the glyph for a character. When no font has it, returns the sign for missing characters.</summary>
    internal static Glyph FindGlyph(Rune character, bool bold)
    {
        var key = character.Value * 2 + (bold ? 1 : 0);
        if (Glyphs.TryGetValue(key, out var glyph)) return glyph;
        glyph = FindGlyphInFonts(character.Value, bold);
        Glyphs.Add(key, glyph);
        return glyph;
    }

    private static Glyph FindGlyphInFonts(int character, bool bold)
    {
        // Search in this order: the game's font for this character, the game's other font, and the system's fonts. Dots and dashes are in both
        // of the game's fonts, but look different, so the language decides.
        var isJapanese = WritingSystems.IsJapanese(character) || (language == "ja" && WritingSystems.IsDotsOrDash(character));
        var first = (isJapanese ? Japanese : Korean).GetFace(bold);
        if (first?.FindGlyph(character) is { } glyph) return glyph;
        var second = (isJapanese ? Korean : Japanese).GetFace(bold);
        if (second?.FindGlyph(character) is { } other) return other;
        // The game's fonts have no minus sign, but a dash of the same shape.
        if (character == WritingSystems.Minus && first?.FindGlyph(WritingSystems.Dash) is { } dash) return dash;
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var typeface = SKFontManager.Default.MatchCharacter(null, style, [language], character);
        if (typeface != null && GetSystemFace(typeface, bold).FindGlyph(character) is { } found) return found;
        // No font has the character, so return a sign that shows this, such as a box.
        return (first ?? GetSystemFace(SKTypeface.Default, bold)).MissingGlyph;
    }

    private static FontFace GetSystemFace(SKTypeface typeface, bool bold)
    {
        if (SystemFaces.TryGetValue((typeface.FamilyName, bold), out var known)) return known;
        var face = new FontFace(typeface, bold);
        SystemFaces.Add((typeface.FamilyName, bold), face);
        return face;
    }

    internal static void RequestNewLayout() => LayoutVersion++;

    private static void ForgetGlyphs()
    {
        Glyphs.Clear();
        RequestNewLayout();
    }
}
