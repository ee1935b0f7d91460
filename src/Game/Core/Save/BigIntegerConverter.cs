using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save;

/// <summary>Big integers stand in the save as decimal texts.</summary>
public static class BigIntegerConverter
{
    public static string Write(BigInteger value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>Takes a text as well as a bare number; whatever isn't a whole number gives 0.</summary>
    public static BigInteger Read(ref Utf8JsonReader from)
    {
        var text = from.TokenType switch
        {
            JsonTokenType.String => from.GetString(),
            JsonTokenType.Number => Encoding.ASCII.GetString(from.ValueSpan),
            _ => null,
        };
        from.Skip();
        return BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;
    }
}
