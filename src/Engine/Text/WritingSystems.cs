using System.Globalization;

namespace Lampwarren.Engine.Text;

/// <summary>Tells which script a character belongs to, and where a line may end.</summary>
internal static class WritingSystems
{
    public const int Minus = 0x2212, Dash = 0x2013;

    // A line may not begin with these characters.
    private const string ForbiddenAtLineStart =
        ")]}.,:;!?%°’”»…‥、。，．・：；！？゛゜ヽヾゝゞ々ー）］｝〕〉》」』】〟～〜％℃" +
        "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ";

    // A line may not end with these characters.
    private const string ForbiddenAtLineEnd = "([{‘“«（［｛〔〈《「『【〝＃￥＄￦#₩$¥";

    // A line may not end between two equal characters of this list, as in "……".
    private const string Inseparable = "…‥—―～〜";

    /// <summary>True for kana, ideographs and the punctuation that goes with them.</summary>
    public static bool IsJapanese(int c) =>
        c is >= 0x3000 and <= 0x312f or >= 0x31f0 and <= 0x31ff or >= 0x3400 and <= 0x9fff or >= 0xf900 and <= 0xfaff
            or >= 0xff00 and <= 0xffef or >= 0x20000 and <= 0x3ffff;

    /// <summary>True when the distance to the next character may change. Digits have fixed widths, so that changing numbers don't wobble.</summary>
    public static bool HasKerning(int c) => c is > ' ' and < 0x250 && !IsDigit(c);

    public static bool IsHangul(int c) => c is >= 0xac00 and <= 0xd7a3 or >= 0x1100 and <= 0x11ff or >= 0x3130 and <= 0x318f;

    /// <summary>True for dots as in "…" and for long dashes. They are wider in the Japanese font than in the Korean one.</summary>
    public static bool IsDotsOrDash(int c) => c is 0x2014 or 0x2015 or 0x2025 or 0x2026;

    public static bool IsSpace(int c) => c is ' ' or '\t' or 0x3000;

    /// <summary>True for characters that take up room but are meant to be invisible.</summary>
    public static bool HasNoInk(int c) => CharUnicodeInfo.GetUnicodeCategory(c) is UnicodeCategory.SpaceSeparator or UnicodeCategory.Control;

    /// <summary>True for joiners, direction marks and similar characters. Some fonts would show them as a box.</summary>
    public static bool IsZeroWidth(int c) => c == '\r' || (c >= 0xad && CharUnicodeInfo.GetUnicodeCategory(c) == UnicodeCategory.Format);

    /// <summary>Returns how good the place between two characters is for ending a line, if there is no space.</summary>
    public static LineEndQuality GetLineEndQuality(int characterBefore, int characterAfter)
    {
        if (Contains(ForbiddenAtLineStart, characterAfter) || Contains(ForbiddenAtLineEnd, characterBefore)) return LineEndQuality.Never;
        if (characterBefore == characterAfter && Contains(Inseparable, characterAfter)) return LineEndQuality.Never;
        // Words in katakana are foreign words, which are easily misread when they are split.
        if (IsKatakana(characterBefore) && IsKatakana(characterAfter)) return LineEndQuality.Poor;
        if (IsJapanese(characterBefore) || IsJapanese(characterAfter))
        {
            // A number stays together with its unit, as in "3個".
            if (IsDigit(characterBefore)) return LineEndQuality.Poor;
            return IsPhraseEnd(characterBefore, characterAfter) ? LineEndQuality.Good : LineEndQuality.Fair;
        }
        // Latin and Korean words stay whole if possible: a line ends within a word only after a hyphen, or if it has no room for the word.
        return characterBefore == '-' && char.IsAsciiLetter((char)characterAfter) ? LineEndQuality.Good : LineEndQuality.Poor;
    }

    /// <summary>Guesses whether a Japanese phrase ends here: mostly after hiragana, when something else follows. を always ends one.</summary>
    private static bool IsPhraseEnd(int character, int nextCharacter)
    {
        if (character == 'を' || Contains("、。，．！？…・」』）】", character)) return true;
        // お and ご are polite prefixes of the next word.
        return IsHiragana(character) && !IsHiragana(nextCharacter) && !Contains("おご", character);
    }

    private static bool IsHiragana(int c) => c is >= 0x3041 and <= 0x3096;

    private static bool Contains(string set, int c) => c <= char.MaxValue && set.Contains((char)c);

    private static bool IsKatakana(int c) => c is >= 0x30a1 and <= 0x30fa or 0x30fc;

    private static bool IsDigit(int c) => c is >= '0' and <= '9';
}
