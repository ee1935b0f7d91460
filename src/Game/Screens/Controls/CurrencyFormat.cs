using System.Globalization;
using System.Numerics;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Writes large amounts in a short form.</summary>
public static class CurrencyFormat
{
    private static readonly string[] FixedSuffixes = ["", "K", "M", "B", "T"];

    /// <summary>Returns at most three digits and a suffix. The rest is cut off, not rounded: 12345 becomes "12.3K".</summary>
    public static string ToShort(BigInteger value)
    {
        if (value.Sign < 0) return "-" + ToShort(-value);
        var digits = value.ToString(CultureInfo.InvariantCulture);
        if (digits.Length < 4) return digits;
        // Show the first three digits: 1234567 becomes "1.23M", with one whole digit ("1") and the decimals "23".
        var (wholeDigits, thousandsPower) = ((digits.Length - 1) % 3 + 1, (digits.Length - 1) / 3);
        var decimals = digits[wholeDigits..3].TrimEnd('0');
        return digits[..wholeDigits] + (decimals.Length > 0 ? "." + decimals : "") + GetSuffix(thousandsPower);
    }

    /// <summary>Returns the suffix for a power of 1000: K, M, B or T, then two letters from "aa" to "zz", and finally the exponent of ten.</summary>
    private static string GetSuffix(int thousandsPower)
    {
        if (thousandsPower < FixedSuffixes.Length) return FixedSuffixes[thousandsPower];
        var pair = thousandsPower - FixedSuffixes.Length;
        return pair < 26 * 26
            ? string.Create(CultureInfo.InvariantCulture, $"{(char)('a' + pair / 26)}{(char)('a' + pair % 26)}")
            : string.Create(CultureInfo.InvariantCulture, $"e{thousandsPower * 3}");
    }
}
