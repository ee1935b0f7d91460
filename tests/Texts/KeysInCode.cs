using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Lampwarren.Tests.Texts;

/// <summary>
/// Finds localisation keys in code. A quoted word counts as a key if several known keys begin with the same first part, such as "bag" in
/// "bag_full". If a key is built at run time, only its fixed parts are compared.
/// </summary>
internal static partial class KeysInCode
{
    /// <summary>Words that only look like keys: purposes for which gems are spent, and a column of a table.</summary>
    private static readonly string[] WordsThatAreNoKeys = ["furnace_slot", "storage_row", "skill_type"];

    public static IEnumerable<(string File, string Key)> FindInFolder(string folder) =>
        from line in ReadCodeLines(folder)
        from key in FindInLine(line.Text)
        select (line.File, key);

    /// <summary>Finds the keys in calls such as Get("bag_full"), which pass no values for the placeholders of a text.</summary>
    public static IEnumerable<(string File, string Key)> FindReadWithoutValues(string folder) =>
        from line in ReadCodeLines(folder)
        from Match call in TextLookupWithoutPlaceholderValues().Matches(line.Text)
        select (line.File, call.Groups[1].Value);

    /// <summary>Returns everything in a line of code that may be a key. An asterisk stands for a part that is inserted at run time.</summary>
    public static IEnumerable<string> FindInLine(string line)
    {
        foreach (Match quoted in QuotedText().Matches(line))
        {
            var text = quoted.Groups["text"].Value;
            if (quoted.Value[0] == '$') text = ValueInBraces().Replace(text, "*");
            // Long tables in code have a '|' between two fields. A word that ends with '_' is the beginning of a key. The code appends the rest at run time.
            foreach (var word in text.Split('|'))
                if (PossibleKey().IsMatch(word)) yield return word[^1] == '_' ? word + '*' : word;
        }
    }

    /// <summary>Returns the keys for which there is no text.</summary>
    public static IEnumerable<string> FindMissing(IEnumerable<string> usedKeys, IReadOnlyCollection<string> knownKeys)
    {
        var sharedFirstParts = knownKeys.CountBy(GetFirstPart).Where(part => part.Value > 1).Select(part => part.Key).ToHashSet();
        var known = knownKeys.ToHashSet();
        return usedKeys.Distinct().Where(key => sharedFirstParts.Contains(GetFirstPart(key)) && !known.Contains(key) && !WordsThatAreNoKeys.Contains(key)
            && !(key.Contains('*') && knownKeys.Any(new Regex("^" + key.Replace("*", ".+") + "$").IsMatch)));
    }

    public static string GetSourceFolder([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(here)!, "..", "..", "src"));

    private static IEnumerable<(string File, string Text)> ReadCodeLines(string folder) =>
        from file in Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
        where !file.Contains("/obj/") && !file.Contains("\\obj\\")
        from line in File.ReadLines(file)
        where !line.AsSpan().TrimStart().StartsWith("//")
        select (Path.GetRelativePath(folder, file), line);

    private static string GetFirstPart(string key) => key.Split('_')[0];

    [GeneratedRegex(@"\$?""(?<text>(?:[^""\\]|\\.)*)""")]
    private static partial Regex QuotedText();

    [GeneratedRegex(@"\b(?:Get|Key)\(""(\w+)""\)")]
    private static partial Regex TextLookupWithoutPlaceholderValues();

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex ValueInBraces();

    [GeneratedRegex("^[a-z][a-z0-9]*_[a-z0-9_*]*$")]
    private static partial Regex PossibleKey();
}
