using System.Collections.Immutable;
using System.Globalization;

namespace Lampwarren.Game.Rules.Materials;

/// <summary>Parses amounts of materials as the tables in this folder contain them: "dirt 10, stone 10".</summary>
internal static class MaterialAmounts
{
    /// <summary>Returns the materials in the order in which they are written.</summary>
    public static ImmutableArray<(string Mat, int Count)> Parse(string text) =>
    [
        .. from part in text.Split(", ", StringSplitOptions.RemoveEmptyEntries)
           let words = part.Split(' ')
           select (words[0], int.Parse(words[1], CultureInfo.InvariantCulture)),
    ];

    public static Dictionary<string, int> ParseCost(string text)
    {
        var cost = new Dictionary<string, int>();
        foreach (var (mat, count) in Parse(text)) cost[mat] = count;
        return cost;
    }
}
