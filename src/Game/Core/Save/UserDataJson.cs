using System.Text;
using System.Text.Json;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Game.Core.Save;

/// <summary>Converts the save to JSON text and back.</summary>
public static class UserDataJson
{
    public static string Serialize(object value)
    {
        var output = new JsonOutput();
        Write(value, output);
        return Encoding.UTF8.GetString(output.Written);
    }

    /// <summary>Returns null for an empty text and for the word "null". Throws if the text is malformed.</summary>
    public static T? Deserialize<T>(string json) where T : class
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(json));
        reader.Read();
        var value = reader.TokenType == JsonTokenType.Null ? null : (T)JsonFormat.Get(typeof(T)).Read(ref reader);
        // Throws if anything but white space follows.
        reader.Read();
        return value;
    }

    internal static void Write(object value, JsonOutput output) => JsonFormat.Get(value.GetType()).Write(output, value);
}
