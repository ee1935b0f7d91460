/*
 * Converts single values between boxed C# objects and JSON, one class for each type. Write unboxes
 * with a cast, so the value must have exactly the type of its class: a boxed int given to
 * LongFormat throws InvalidCastException. Read expects the reader to stand on the value's token
 * already. Real numbers come back finite, and dates come back in UTC.
 */
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

internal sealed class IntFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteInteger((int)value);

    /// <summary>
    /// Throws FormatException for a fraction or a number beyond the int range, so nothing is
    /// rounded or cut off.
    /// </summary>
    public override object Read(ref Utf8JsonReader from) => from.GetInt32();
}

internal sealed class LongFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteInteger((long)value);

    public override object Read(ref Utf8JsonReader from) => from.GetInt64();
}

internal sealed class BoolFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteBool((bool)value);

    public override object Read(ref Utf8JsonReader from) => from.GetBoolean();
}

/// <summary>JSON can't express infinity and "not a number", so such values are never written.</summary>
internal sealed class FloatFormat : JsonFormat
{
    public override bool CanWrite(object value) => float.IsFinite((float)value);

    /// <summary>
    /// The 0 replaces infinity or NaN if a caller writes without asking CanWrite first.
    /// </summary>
    public override void Write(JsonOutput to, object value) => to.WriteReal(CanWrite(value) ? (float)value : 0);

    public override object Read(ref Utf8JsonReader from)
    {
        var value = from.GetSingle();
        // GetSingle can turn a number beyond the float range, such as 1e39, into infinity instead
        // of failing.
        return float.IsFinite(value) ? value : throw new JsonException("A number is too large.");
    }
}

internal sealed class DoubleFormat : JsonFormat
{
    public override bool CanWrite(object value) => double.IsFinite((double)value);

    public override void Write(JsonOutput to, object value) => to.WriteReal(CanWrite(value) ? (double)value : 0);

    public override object Read(ref Utf8JsonReader from)
    {
        var value = from.GetDouble();
        return double.IsFinite(value) ? value : throw new JsonException("A number is too large.");
    }
}

internal sealed class StringFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteString((string)value);

    public override object Read(ref Utf8JsonReader from) => from.GetString()!;
}

internal sealed class DateFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteDate(AsUtc((DateTime)value));

    public override object Read(ref Utf8JsonReader from) => AsUtc(from.GetDateTime());

    /// <summary>
    /// Text without an offset arrives as Unspecified and only gets the UTC label: 12:00 stays
    /// 12:00. Text with +09:00 arrives as local time, and 12:00 becomes 03:00 UTC.
    /// </summary>
    private static DateTime AsUtc(DateTime value) => value.Kind == DateTimeKind.Unspecified
        ? DateTime.SpecifyKind(value, DateTimeKind.Utc)
        : value.ToUniversalTime();
}

internal sealed class BigIntegerFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value) => to.WriteString(BigIntegerConverter.Write((BigInteger)value));

    public override object Read(ref Utf8JsonReader from) => BigIntegerConverter.Read(ref from);
}
