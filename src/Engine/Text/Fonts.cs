using System.Text;
using Lampwarren.Engine.Diagnostics;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>
/// Finds the font for each character. The game brings one round font for Korean and Latin and one for Japanese. Characters that both
/// lack come from the system's fonts.
/// </summary>
public static class Fonts
{
    private static readonly StaticReset Resets = new(() => Language = "ko");

    private static readonly FontFamily Korean = new("Korean and Latin text", "NanumSquareRoundR.ttf", "NanumSquareRoundB.ttf",
        "NanumSquareRound", "Malgun Gothic", "Apple SD Gothic Neo");

    private static readonly FontFamily Japanese = new("Japanese text", "MTLmr3m.ttf", null, "MotoyaLMaru", "Yu Gothic UI", "Hiragino Maru Gothic ProN");

    private static readonly Dictionary<int, Glyph> Known = [];
    private static readonly Dictionary<(string Family, bool Bold), FontFace> Others = [];
    private static string language = "ko";

    /// <summary>"ko", "en" or "ja". Some characters look different in Japanese.</summary>
    public static string Language
    {
        get => language;
        set
        {
            if (language == value) return;
            language = value;
            Forget();
        }
    }

    /// <summary>Grows whenever all texts must be laid out again.</summary>
    internal static int Version { get; private set; }

    /// <summary>Returns the glyph for a character. When no font has it, returns the sign for missing characters.</summary>
    internal static Glyph Find(Rune character, bool bold)
    {
        var key = character.Value * 2 + (bold ? 1 : 0);
        if (Known.TryGetValue(key, out var glyph)) return glyph;
        glyph = Search(character.Value, bold);
        Known.Add(key, glyph);
        return glyph;
    }

    private static Glyph Search(int character, bool bold)
    {
        var isJapanese = Scripts.IsJapanese(character) || (language == "ja" && Scripts.IsDots(character));
        var first = (isJapanese ? Japanese : Korean).Face(bold);
        if (first?.Find(character) is { } glyph) return glyph;
        var second = (isJapanese ? Korean : Japanese).Face(bold);
        if (second?.Find(character) is { } other) return other;
        // The round fonts have no minus sign, but a dash of the same shape.
        if (character == Scripts.Minus && first?.Find(Scripts.Dash) is { } dash) return dash;
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var typeface = SKFontManager.Default.MatchCharacter(null, style, [language], character);
        if (typeface != null && Face(typeface, bold).Find(character) is { } found) return found;
        return (first ?? Face(SKTypeface.Default, bold)).Missing;
    }

    private static FontFace Face(SKTypeface typeface, bool bold)
    {
        if (Others.TryGetValue((typeface.FamilyName, bold), out var known)) return known;
        var face = new FontFace(typeface, bold);
        Others.Add((typeface.FamilyName, bold), face);
        return face;
    }

    internal static void LayOutAnew() => Version++;

    private static void Forget()
    {
        Known.Clear();
        LayOutAnew();
    }
}
