using System.Globalization;

namespace Lampwarren.Engine.Text;

/// <summary>What kind of writing a character belongs to, and where a line may end.</summary>
internal static class Scripts
{
    public const int Minus = 0x2212, Dash = 0x2013;

    private const string NotFirst =
        ")]}.,:;!?%°’”»…‥、。，．・：；！？゛゜ヽヾゝゞ々ー）］｝〕〉》」』】〟～〜％℃" +
        "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ";

    private const string NotLast = "([{‘“«（［｛〔〈《「『【〝＃￥＄￦#₩$¥";

    private const string Pairs = "…‥—―～〜";

    /// <summary>Kana, ideographs and the marks that go with them.</summary>
    public static bool IsJapanese(int c) =>
        c is >= 0x3000 and <= 0x312f or >= 0x31f0 and <= 0x31ff or >= 0x3400 and <= 0x9fff or >= 0xf900 and <= 0xfaff
            or >= 0xff00 and <= 0xffef or >= 0x20000 and <= 0x3ffff;

    /// <summary>Stands closer to some neighbours. Digits don't, or counting numbers would tremble.</summary>
    public static bool IsKerned(int c) => c is > ' ' and < 0x250 && !IsDigit(c);

    public static bool IsHangul(int c) =>
        c is >= 0xac00 and <= 0xd7a3 or >= 0x1100 and <= 0x11ff or >= 0x3130 and <= 0x318f;

    /// <summary>Dots and long dashes stand in the middle of the line in Japanese, at its foot elsewhere.</summary>
    public static bool IsDots(int c) => c is 0x2014 or 0x2015 or 0x2025 or 0x2026;

    public static bool IsSpace(int c) => c is ' ' or '\t' or 0x3000;

    /// <summary>Takes room but has no ink by nature.</summary>
    public static bool IsBlank(int c) =>
        CharUnicodeInfo.GetUnicodeCategory(c) is UnicodeCategory.SpaceSeparator or UnicodeCategory.Control;

    /// <summary>Joiners, direction marks and the like, which fonts may show as a box.</summary>
    public static bool IsUnseen(int c) =>
        c == '\r' || (c >= 0xad && CharUnicodeInfo.GetUnicodeCategory(c) == UnicodeCategory.Format);

    /// <summary>How gladly a line ends between two characters that no space parts.</summary>
    public static LineEnd Between(int before, int after)
    {
        if (Has(NotFirst, after) || Has(NotLast, before)) return LineEnd.Never;
        if (before == after && Has(Pairs, after)) return LineEnd.Never;
        // Words from abroad are easily misread in halves.
        if (IsKatakana(before) && IsKatakana(after)) return LineEnd.Poor;
        if (IsJapanese(before) || IsJapanese(after))
            return IsDigit(before) ? LineEnd.Poor : EndsPhrase(before, after) ? LineEnd.Good : LineEnd.Fair; // "3個" stays together
        // Korean words stay whole like Latin ones, unless a line has room for less than a word.
        return before == '-' && char.IsAsciiLetter((char)after) ? LineEnd.Good : LineEnd.Poor;
    }

    /// <summary>Japanese phrases mostly end in hiragana and begin with something else; を is always an end.</summary>
    private static bool EndsPhrase(int before, int after) =>
        before == 'を' || Has("、。，．！？…・」』）】", before) || IsHiragana(before) && !IsHiragana(after) && !Has("おご", before);

    private static bool IsHiragana(int c) => c is >= 0x3041 and <= 0x3096;

    private static bool Has(string set, int c) => c <= char.MaxValue && set.Contains((char)c);

    private static bool IsKatakana(int c) => c is >= 0x30a1 and <= 0x30fa or 0x30fc;

    private static bool IsDigit(int c) => c is >= '0' and <= '9';
}
