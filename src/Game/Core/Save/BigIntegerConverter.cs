using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save;

/// <summary>Converts big integers to the decimal texts that the save contains, and back.</summary>
public static class BigIntegerConverter
{
    public static string Write(BigInteger value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>Reads a number with or without quotes. Returns 0 for anything that isn't a whole number.</summary>
    public static BigInteger Read(ref Utf8JsonReader from)
    {
        var text = from.TokenType switch
        {
            JsonTokenType.String => from.GetString(),
            JsonTokenType.Number => Encoding.ASCII.GetString(from.ValueSpan),
            _ => null,
        };
        // If the value is an array or object instead of a number, leave it out as a whole. After a plain value, this does nothing.
        from.Skip();
        return BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;
    }
}
