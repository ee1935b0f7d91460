using System.Globalization;

namespace Lampwarren.Game.Core.Tables;

/// <summary>A loaded data table: rows as they were authored, and the index that <see cref="Load"/> builds.</summary>
public abstract class TableBase
{
    /// <summary>Builds the index from the rows.</summary>
    public abstract void Load();

    /// <summary>The whole number in a text, 0 when it holds none.</summary>
    public static BigInteger ToBigInteger(string? text) =>
        BigInteger.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static List<BigInteger> ToBigIntegerList(List<string>? texts) => texts?.ConvertAll(ToBigInteger) ?? [];
}
