using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Lampwarren.Tests.Texts;

/// <summary>
/// Finds the text keys that code names. A quoted word counts as a key when its first part begins several keys of the
/// tables, as "bag" in "bag_full" does; a key put together at run time counts with its fixed parts.
/// </summary>
internal static partial class KeysInCode
{
    /// <summary>Words that only look like keys: what gems were spent on, and a table's column.</summary>
    private static readonly string[] OtherWords = ["furnace_slot", "storage_row", "skill_type"];

    public static IEnumerable<(string File, string Key)> Of(string folder) =>
        from line in Lines(folder)
        from key in In(line.Text)
        select (line.File, key);

    /// <summary>Texts that code asks for without filling any places.</summary>
    public static IEnumerable<(string File, string Key)> Unfilled(string folder) =>
        from line in Lines(folder)
        from Match asked in Plain().Matches(line.Text)
        select (line.File, asked.Groups[1].Value);

    /// <summary>Everything in a line of code that may be a key, with '*' for what is filled in at run time.</summary>
    public static IEnumerable<string> In(string line)
    {
        foreach (Match quoted in Quoted().Matches(line))
        {
            var text = quoted.Groups["text"].Value;
            if (quoted.Value[0] == '$') text = Filled().Replace(text, "*");
            // Long tables in code part their fields with '|'.
            foreach (var word in text.Split('|'))
                if (Key().IsMatch(word)) yield return word[^1] == '_' ? word + '*' : word;
        }
    }

    /// <summary>Those of the keys that no table has.</summary>
    public static IEnumerable<string> Missing(IEnumerable<string> asked, IReadOnlyCollection<string> keys)
    {
        var families = keys.CountBy(Family).Where(f => f.Value > 1).Select(f => f.Key).ToHashSet();
        var known = keys.ToHashSet();
        return asked.Distinct().Where(key => families.Contains(Family(key)) && !known.Contains(key) && !OtherWords.Contains(key)
            && !(key.Contains('*') && keys.Any(new Regex("^" + key.Replace("*", ".+") + "$").IsMatch)));
    }

    public static string SourceFolder([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", "..", "src"));

    private static IEnumerable<(string File, string Text)> Lines(string folder) =>
        from file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
        where !file.Contains("/obj/") && !file.Contains("\\obj\\")
        from line in File.ReadLines(file)
        where !line.AsSpan().TrimStart().StartsWith("//")
        select (Path.GetRelativePath(folder, file), line);

    private static string Family(string key) => key.Split('_')[0];

    [GeneratedRegex(@"\$?""(?<text>(?:[^""\\]|\\.)*)""")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"\b(?:Get|Key)\(""(\w+)""\)")]
    private static partial Regex Plain();

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Filled();

    [GeneratedRegex("^[a-z][a-z0-9]*_[a-z0-9_*]*$")]
    private static partial Regex Key();
}
