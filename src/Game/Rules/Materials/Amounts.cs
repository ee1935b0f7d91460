using System.Collections.Immutable;
using System.Globalization;

namespace Lampwarren.Game.Rules.Materials;

/// <summary>Reads costs as the rule tables write them: "dirt 10, stone 10".</summary>
internal static class Amounts
{
    /// <summary>In the order in which they are written.</summary>
    public static ImmutableArray<(string Mat, int Count)> Read(string text) =>
    [
        .. from part in text.Split(", ", StringSplitOptions.RemoveEmptyEntries)
           let words = part.Split(' ')
           select (words[0], int.Parse(words[1], CultureInfo.InvariantCulture)),
    ];

    public static Dictionary<string, int> ReadCost(string text)
    {
        var cost = new Dictionary<string, int>();
        foreach (var (mat, count) in Read(text)) cost[mat] = count;
        return cost;
    }
}
