/*
 * Writes a dictionary as a JSON object and reads it back through the non-generic IDictionary, with
 * the key conversion, value format and factory settled once from the type when the instance is
 * built.
 */
using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>Writes and reads dictionaries whose keys are texts or whole numbers.</summary>
internal sealed class DictionaryFormat(Type type) : JsonFormat
{
    private readonly bool hasNumbersAsKeys = type.GetGenericArguments()[0] == typeof(int);
    private readonly JsonFormat valueFormat = Get(type.GetGenericArguments()[1]);
    private readonly Func<object> create = Collections.GetFactory(type);

    [MethodImpl(JsonOutput.AlwaysOptimized)]
    public override void Write(JsonOutput to, object value)
    {
        to.Open('{');
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            // JSON names are texts, so the int key 12 is written as "12" and parsed back in Read.
            to.BeginMember(hasNumbersAsKeys ? ((int)entry.Key).ToString(CultureInfo.InvariantCulture) : (string)entry.Key);
            if (entry.Value is { } item) valueFormat.Write(to, item);
            else to.WriteNull();
        }
        to.Close('}');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        CheckToken(ref from, JsonTokenType.StartObject);
        var map = (IDictionary)create();
        while (from.Read() && from.TokenType == JsonTokenType.PropertyName)
        {
            var text = from.GetString()!;
            object key = hasNumbersAsKeys ? int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture) : text;
            from.Read();
            // The indexer lets a repeated name replace the earlier value, where Add would throw.
            // Nulls are handled here, because a format's Read expects a value that isn't null.
            map[key] = from.TokenType == JsonTokenType.Null ? null : valueFormat.Read(ref from);
        }
        return map;
    }
}
