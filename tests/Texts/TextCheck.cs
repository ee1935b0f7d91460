using System.Text.RegularExpressions;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

/// <summary>Checks that each key exists once and has a text in three languages, and that all of them have the same placeholders and tags.</summary>
internal static partial class TextCheck
{
    public static void CheckRows(IEnumerable<LocalData> rows, Problems problems)
    {
        var keys = new HashSet<string>();
        foreach (var row in rows)
        {
            problems.AddUnless(keys.Add(row.key), row.key + ": exists twice");
            foreach (var (language, text) in new[] { ("ko", row.ko), ("en", row.en), ("ja", row.ja) })
            {
                problems.AddUnless(text.Length > 0, $"{row.key}: no {language}");
                problems.AddUnless(text == text.Trim(), $"{row.key}: spaces around {language}");
                problems.AddUnless(ListPlaceholdersAndTags(text) == ListPlaceholdersAndTags(row.ko),
                    $"{row.key}: {language} has other placeholders or tags than ko");
                problems.AddUnless(text.Count(c => c == '{') == Placeholder().Count(text), $"{row.key}: a brace in {language} isn't part of a placeholder");
            }
        }
    }

    /// <summary>Lists the placeholders and tags of a text in a fixed order. A placeholder that is used twice is listed once.</summary>
    private static string ListPlaceholdersAndTags(string text)
    {
        var placeholders = Placeholder().Matches(text).Select(match => match.Value).Distinct();
        return string.Join(' ', placeholders.Concat(Tag().Matches(text).Select(match => match.Value)).Order());
    }

    [GeneratedRegex(@"\{\d+(:[^{}]+)?\}")]
    private static partial Regex Placeholder();

    // Each language needs its own line breaks, so the tag for them doesn't count.
    [GeneratedRegex("<(?!wbr>)[^<>]+>")]
    private static partial Regex Tag();
}
