using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Profile;

/// <summary>
/// Checks the names that players choose. Only letters and digits are allowed, so that a name can't insert formatting tags into
/// the texts that contain it.
/// </summary>
public static class NameFilter
{
    /// <summary>
    /// Words that no name may contain. Upper case and digits between the letters don't help, because both are removed before the
    /// comparison. Write new words in lower case and without digits.
    /// </summary>
    public static ImmutableArray<string> Banned { get; } =
    [
        "씨발", "시발", "씨팔", "시팔", "씨빨", "쓰발", "씹", "좆", "좃", "썅", "쌍년", "쌍놈", "병신",
        "븅신", "지랄", "존나", "개새끼", "개색기", "개색끼", "개놈", "개년", "미친놈", "미친년", "창녀", "창년", "갈보",
        "화냥년", "호로자", "느금마", "니애미", "니미럴", "엠창", "섹스", "강간", "보지", "자지", "후장", "짱깨", "쪽바리",

        "ちんこ", "チンコ", "まんこ", "マンコ", "ちんぽ", "チンポ", "せっくす", "セックス", "きちがい", "キチガイ", "レイプ",

        "fuck", "shit", "cunt", "bitch", "whore", "slut", "dick", "penis", "vagina", "nigger", "nigga", "faggot", "rapist",
        "asshole", "bastard",
    ];

    /// <summary>Returns the name without surrounding blanks and without invisible characters.</summary>
    public static string Clean(string? name) => string.Concat((name ?? "").Where(c => !IsInvisible(c))).Trim();

    /// <summary>Returns a text that tells the player what is wrong with a name, null when the name is allowed.</summary>
    /// <param name="cleanName">A result of <see cref="Clean"/>.</param>
    /// <param name="isTyping">True while the player is typing, when the last Korean syllable may be unfinished.</param>
    public static string? Problem(string? cleanName, int maxLength, bool isTyping)
    {
        if (string.IsNullOrEmpty(cleanName)) return Loc.Get("name_err_empty");
        for (var i = 0; i < cleanName.Length; i++)
        {
            var isUnfinishedSyllable = isTyping && i == cleanName.Length - 1 && IsSingleKoreanLetter(cleanName[i]);
            if (!IsAllowed(cleanName[i]) && !isUnfinishedSyllable) return Loc.Get("name_err_chars");
        }
        if (cleanName.Length > maxLength) return Loc.Get("name_err_length", maxLength);
        // Remove digits, so that they can't hide a banned word.
        var letters = string.Concat(cleanName.ToLowerInvariant().Where(c => !char.IsAsciiDigit(c)));
        return Banned.Any(letters.Contains) ? Loc.Get("name_err_banned") : null;
    }

    /// <summary>Whether a character is a Latin letter, a digit, Hangul, kana or kanji.</summary>
    private static bool IsAllowed(char c) => char.IsAsciiLetterOrDigit(c)
        || c is >= '가' and <= '힣' or >= 'ぁ' and <= 'ゖ' or >= 'ァ' and <= 'ヺ' or 'ー' or >= '\u4E00' and <= '\u9FFF';

    /// <summary>Whether a character is invisible, such as fillers, joiners and marks for the writing direction.</summary>
    private static bool IsInvisible(char c) => c
        is '\u00AD' or '\u034F' or '\u115F' or '\u1160' or '\u3164' or '\uFEFF' or '\uFFA0'
        or >= '\u200B' and <= '\u200F' or >= '\u2028' and <= '\u202F' or >= '\u2060' and <= '\u2064';

    /// <summary>Whether a character is a single Korean letter. It appears while a syllable is being typed.</summary>
    private static bool IsSingleKoreanLetter(char c) => c is >= 'ㄱ' and <= '\u318E';
}
