using System.Globalization;

namespace Lampwarren.Game.Core.Tables;

public abstract class TableBase
{
    /// <summary>Prepares the table for look-ups after its rows were read.</summary>
    public abstract void Load();

    /// <summary>Returns the whole number in a text, or 0 if the text isn't one.</summary>
    public static BigInteger ToBigInteger(string? text) =>
        BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static List<BigInteger> ToBigIntegerList(List<string>? texts) => texts?.ConvertAll(ToBigInteger) ?? [];
}
