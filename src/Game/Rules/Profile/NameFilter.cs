using System.Collections.Immutable;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Profile;

/// <summary>
/// Which names a player can take. Only letters and digits pass, so a name can't carry tags into the texts where it stands.
/// </summary>
public static class NameFilter
{
    /// <summary>Refused anywhere in a name, whatever its case and whatever digits stand between. Lower case, no digits.</summary>
    public static ImmutableArray<string> Banned { get; } =
    [
        "씨발", "시발", "씨팔", "시팔", "씨빨", "쓰발", "씹", "좆", "좃", "썅", "쌍년", "쌍놈", "병신",
        "븅신", "지랄", "존나", "개새끼", "개색기", "개색끼", "개놈", "개년", "미친놈", "미친년", "창녀", "창년", "갈보",
        "화냥년", "호로자", "느금마", "니애미", "니미럴", "엠창", "섹스", "강간", "보지", "자지", "후장", "짱깨", "쪽바리",

        "ちんこ", "チンコ", "まんこ", "マンコ", "ちんぽ", "チンポ", "せっくす", "セックス", "きちがい", "キチガイ", "レイプ",

        "fuck", "shit", "cunt", "bitch", "whore", "slut", "dick", "penis", "vagina", "nigger", "nigga", "faggot", "rapist",
        "asshole", "bastard",
    ];

    /// <summary>The name without blanks around it and without characters that nobody sees.</summary>
    public static string Clean(string? name) => string.Concat((name ?? "").Where(c => !IsInvisible(c))).Trim();

    /// <summary>What is wrong with a cleaned name, as the player reads it; null when it will do.</summary>
    /// <param name="typing">The last syllable may still be unfinished.</param>
    public static string? Problem(string? cleanName, int maxLength, bool typing)
    {
        if (string.IsNullOrEmpty(cleanName)) return Loc.Get("name_err_empty");
        for (var i = 0; i < cleanName.Length; i++)
            if (!IsAllowed(cleanName[i]) && !(typing && i == cleanName.Length - 1 && IsSingleKoreanLetter(cleanName[i]))) return Loc.Get("name_err_chars");
        if (cleanName.Length > maxLength) return Loc.Get("name_err_length", maxLength);
        var letters = string.Concat(cleanName.ToLowerInvariant().Where(c => !char.IsAsciiDigit(c)));
        return Banned.Any(letters.Contains) ? Loc.Get("name_err_banned") : null;
    }

    /// <summary>Latin letters, digits, Hangul, kana and kanji.</summary>
    private static bool IsAllowed(char c) => char.IsAsciiLetterOrDigit(c)
        || c is >= '가' and <= '힣' or >= 'ぁ' and <= 'ゖ' or >= 'ァ' and <= 'ヺ' or 'ー' or >= '\u4E00' and <= '\u9FFF';

    /// <summary>Fillers, joiners, marks of direction and the like.</summary>
    private static bool IsInvisible(char c) => c
        is '\u00AD' or '\u034F' or '\u115F' or '\u1160' or '\u3164' or '\uFEFF' or '\uFFA0'
        or >= '\u200B' and <= '\u200F' or >= '\u2028' and <= '\u202F' or >= '\u2060' and <= '\u2064';

    /// <summary>A single Korean letter, as it stands while a syllable is typed.</summary>
    private static bool IsSingleKoreanLetter(char c) => c is >= 'ㄱ' and <= '\u318E';
}
