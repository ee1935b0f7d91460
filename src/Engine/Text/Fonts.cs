using System.Text;
using Lampwarren.Engine.Diagnostics;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>
/// Finds the font for each character: the round faces that the game brings, one for Korean and Latin, one for Japanese,
/// and for what they lack whatever the system offers.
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

    /// <summary>"ko", "en" or "ja": decides where a character is written differently.</summary>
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

    /// <summary>Grows whenever all texts must be laid out anew.</summary>
    internal static int Version { get; private set; }

    /// <summary>Never null: what no font has gets the mark for missing characters.</summary>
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
        var japanese = Scripts.IsJapanese(character) || (language == "ja" && Scripts.IsDots(character));
        var first = (japanese ? Japanese : Korean).Face(bold);
        if (first?.Find(character) is { } own) return own;
        if ((japanese ? Korean : Japanese).Face(bold)?.Find(character) is { } other) return other;
        // The round faces have no minus, but a dash of the same shape.
        if (character == Scripts.Minus && first?.Find(Scripts.Dash) is { } dash) return dash;
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var typeface = SKFontManager.Default.MatchCharacter(null, style, [language], character);
        if (typeface != null && Face(typeface, bold).Find(character) is { } found) return found;
        return (first ?? Face(SKTypeface.Default, bold)).Missing;
    }

    private static FontFace Face(SKTypeface typeface, bool bold)
    {
        if (!Others.TryGetValue((typeface.FamilyName, bold), out var face))
            Others.Add((typeface.FamilyName, bold), face = new FontFace(typeface, bold));
        return face;
    }

    internal static void LayOutAnew() => Version++;

    private static void Forget()
    {
        Known.Clear();
        LayOutAnew();
    }
}
