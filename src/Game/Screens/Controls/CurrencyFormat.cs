using System.Globalization;
using System.Numerics;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Large amounts in a few letters.</summary>
public static class CurrencyFormat
{
    private static readonly string[] FixedSuffixes = ["", "K", "M", "B", "T"];

    /// <summary>Three digits at most, cut and never rounded: 12345 is "12.3K".</summary>
    public static string ToShort(BigInteger value)
    {
        if (value.Sign < 0) return "-" + ToShort(-value);
        var s = value.ToString(CultureInfo.InvariantCulture);
        if (s.Length < 4) return s;
        var (lead, group) = ((s.Length - 1) % 3 + 1, (s.Length - 1) / 3);
        var rest = s[lead..3].TrimEnd('0');
        return s[..lead] + (rest.Length > 0 ? "." + rest : "") + Suffix(group);
    }

    private static string Suffix(int group)
    {
        if (group < FixedSuffixes.Length) return FixedSuffixes[group];
        var d = group - FixedSuffixes.Length;
        return d < 26 * 26
            ? string.Create(CultureInfo.InvariantCulture, $"{(char)('a' + d / 26)}{(char)('a' + d % 26)}")
            : string.Create(CultureInfo.InvariantCulture, $"e{group * 3}");
    }
}
