/*
 * Saves a dictionary as a JSON object with one member for each entry, and fills a new dictionary
 * from such an object, using the form of the value type for what the entries hold.
 */
using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>A dictionary with texts or whole numbers as keys.</summary>
internal sealed class MapForm(Type type) : JsonForm
{
    private readonly bool numbered = type.GetGenericArguments()[0] == typeof(int);
    private readonly JsonForm element = Of(type.GetGenericArguments()[1]);
    private readonly Func<object> make = Collections.MakerOf(type);

    [MethodImpl(JsonOutput.Hot)]
    public override void Write(JsonOutput to, object value)
    {
        to.Begin('{');
        foreach (DictionaryEntry entry in (IDictionary)value)
        {
            to.Name(numbered ? ((int)entry.Key).ToString(CultureInfo.InvariantCulture) : (string)entry.Key);
            if (entry.Value is { } held) element.Write(to, held);
            else to.Null();
        }
        to.End('}');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        Expect(ref from, JsonTokenType.StartObject);
        var map = (IDictionary)make();
        // Ends at the closing brace, the first token here that isn't a name, since each round
        // consumes one name and its whole value.
        while (from.Read() && from.TokenType == JsonTokenType.PropertyName)
        {
            var text = from.GetString()!;
            // Reverses the key conversion in Write: "-3" becomes the int -3, and a name that isn't
            // a whole number throws.
            object key = numbered ? int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture) : text;
            from.Read();
            map[key] = from.TokenType == JsonTokenType.Null ? null : element.Read(ref from);
        }
        return map;
    }
}
