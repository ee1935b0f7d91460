using System.Text.RegularExpressions;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

/// <summary>What makes the texts whole: each key once, in three languages, with the same places and tags in each.</summary>
internal static partial class TextCheck
{
    public static void Rows(IEnumerable<LocalData> rows, Problems problems)
    {
        var seen = new HashSet<string>();
        foreach (var row in rows)
        {
            problems.AddUnless(seen.Add(row.key), row.key + ": stands twice");
            foreach (var (language, text) in new[] { ("ko", row.ko), ("en", row.en), ("ja", row.ja) })
            {
                problems.AddUnless(text.Length > 0, $"{row.key}: no {language}");
                problems.AddUnless(text == text.Trim(), $"{row.key}: blanks around {language}");
                problems.AddUnless(Marks(text) == Marks(row.ko), $"{row.key}: {language} has other places or tags than ko");
                problems.AddUnless(text.Count(c => c == '{') == Place().Count(text), $"{row.key}: stray brace in {language}");
            }
        }
    }

    /// <summary>The places and tags of a text, whatever their order; a place may be used twice.</summary>
    private static string Marks(string text) =>
        string.Join(' ', Place().Matches(text).Select(m => m.Value).Distinct().Concat(Tag().Matches(text).Select(m => m.Value)).Order());

    [GeneratedRegex(@"\{\d+(:[^{}]+)?\}")]
    private static partial Regex Place();

    // Where a word may be parted is up to each language.
    [GeneratedRegex("<(?!wbr>)[^<>]+>")]
    private static partial Regex Tag();
}
