using System.Text;
using System.Text.Json;
using Lampwarren.Game.Core.Save.Json;

namespace Lampwarren.Game.Core.Save;

/// <summary>The save tree as JSON text.</summary>
public static class UserDataJson
{
    public static string Serialize(object value)
    {
        var output = new JsonOutput();
        Write(value, output);
        return Encoding.UTF8.GetString(output.Written);
    }

    /// <summary>Null for an empty text or the word null; throws on a malformed one.</summary>
    public static T? Deserialize<T>(string json) where T : class
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(json));
        reader.Read();
        var value = reader.TokenType == JsonTokenType.Null ? null : (T)JsonForm.Of(typeof(T)).Read(ref reader);
        // Fails when anything but white space follows.
        reader.Read();
        return value;
    }

    internal static void Write(object value, JsonOutput output) => JsonForm.Of(value.GetType()).Write(output, value);
}
