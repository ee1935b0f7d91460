/*
 * Turns boxed values of single types into JSON output and reads them back, with one class for each
 * type. A caller must pick the class that matches the value's type exactly, because the casts in
 * Write only unbox and don't convert. Each Read takes the token that the reader is on and throws
 * if it can't become that type.
 */
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

internal sealed class IntForm : JsonForm
{
    public override void Write(JsonOutput to, object value) => to.Integer((int)value);

    public override object Read(ref Utf8JsonReader from) => from.GetInt32();
}

internal sealed class LongForm : JsonForm
{
    public override void Write(JsonOutput to, object value) => to.Integer((long)value);

    public override object Read(ref Utf8JsonReader from) => from.GetInt64();
}

internal sealed class BoolForm : JsonForm
{
    public override void Write(JsonOutput to, object value) => to.Bool((bool)value);

    public override object Read(ref Utf8JsonReader from) => from.GetBoolean();
}

/// <summary>JSON has no word for infinity or "not a number": such a value never reaches the file.</summary>
internal sealed class FloatForm : JsonForm
{
    public override bool Keeps(object value) => float.IsFinite((float)value);

    /// <summary>
    /// Checks Keeps again, so that a direct call with NaN writes 0 and the JSON stays valid.
    /// </summary>
    public override void Write(JsonOutput to, object value) => to.Real(Keeps(value) ? (float)value : 0);

    public override object Read(ref Utf8JsonReader from)
    {
        var value = from.GetSingle();
        return float.IsFinite(value) ? value : throw new JsonException("A number is too large.");
    }
}

internal sealed class DoubleForm : JsonForm
{
    public override bool Keeps(object value) => double.IsFinite((double)value);

    public override void Write(JsonOutput to, object value) => to.Real(Keeps(value) ? (double)value : 0);

    public override object Read(ref Utf8JsonReader from)
    {
        var value = from.GetDouble();
        // Even double has a limit: 1e999 can be read as infinity, which Write would later turn
        // into 0.
        return double.IsFinite(value) ? value : throw new JsonException("A number is too large.");
    }
}

internal sealed class StringForm : JsonForm
{
    public override void Write(JsonOutput to, object value) => to.String((string)value);

    /// <summary>
    /// A JSON null gives a null reference here, since the ! only quiets the compiler.
    /// </summary>
    public override object Read(ref Utf8JsonReader from) => from.GetString()!;
}

internal sealed class DateForm : JsonForm
{
    public override void Write(JsonOutput to, object value) => to.Date(AsUtc((DateTime)value));

    public override object Read(ref Utf8JsonReader from) => AsUtc(from.GetDateTime());

    /// <summary>
    /// Both directions use this, so a UTC value keeps its clock time however often it is saved.
    /// ToUniversalTime alone would treat Unspecified as local time and shift it by the computer's
    /// offset.
    /// </summary>
    private static DateTime AsUtc(DateTime value) => value.Kind == DateTimeKind.Unspecified
        ? DateTime.SpecifyKind(value, DateTimeKind.Utc)
        : value.ToUniversalTime();
}

internal sealed class BigIntegerForm : JsonForm
{
    /// <summary>
    /// The number is stored as a JSON string whose text BigIntegerConverter defines, so writing and
    /// reading must change together.
    /// </summary>
    public override void Write(JsonOutput to, object value) => to.String(BigIntegerConverter.Write((BigInteger)value));

    public override object Read(ref Utf8JsonReader from) => BigIntegerConverter.Read(ref from);
}
