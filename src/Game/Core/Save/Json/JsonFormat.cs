using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>Writes and reads the values of one type as JSON.</summary>
internal abstract class JsonFormat
{
    private static readonly Dictionary<Type, JsonFormat> Formats = new()
    {
        [typeof(int)] = new IntFormat(),
        [typeof(long)] = new LongFormat(),
        [typeof(bool)] = new BoolFormat(),
        [typeof(float)] = new FloatFormat(),
        [typeof(double)] = new DoubleFormat(),
        [typeof(string)] = new StringFormat(),
        [typeof(DateTime)] = new DateFormat(),
        [typeof(BigInteger)] = new BigIntegerFormat(),
        [typeof(List<int>)] = new IntListFormat(),
        [typeof(HashSet<string>)] = new StringSetFormat(),
    };

    [UnconditionalSuppressMessage("Trimming", "IL2067", Justification = "All saved types are classes of this assembly, which is never trimmed.")]
    public static JsonFormat Get(Type type)
    {
        if (Formats.TryGetValue(type, out var format)) return format;
        if (type.IsArray) format = new ArrayFormat(type);
        else if (typeof(IDictionary).IsAssignableFrom(type)) format = new DictionaryFormat(type);
        else if (typeof(IList).IsAssignableFrom(type)) format = new ListFormat(type);
        else format = new RecordFormat(type);
        return Formats[type] = format;
    }

    /// <summary>Returns false for values that JSON can't express. They aren't written, so their fields keep the initial value when loaded.</summary>
    public virtual bool CanWrite(object value) => true;

    public abstract void Write(JsonOutput to, object value);

    /// <summary>Reads a value that isn't null. The reader is at the value's first token, and must be at its last one afterwards.</summary>
    public abstract object Read(ref Utf8JsonReader from);

    protected static void CheckToken(ref Utf8JsonReader from, JsonTokenType token)
    {
        if (from.TokenType != token) throw new JsonException($"{token} expected, {from.TokenType} found.");
    }
}
