/*
 * Converts lists, arrays and string sets to JSON arrays and back. ListFormat and ArrayFormat share
 * the static WriteAll and ReadAll, which deal with brackets and nulls and pass the other elements
 * to the format of the element type. IntListFormat and StringSetFormat handle their one element
 * type directly. Each Read starts at the opening bracket and stops at the closing one, so the
 * caller can go on with the next token.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>Writes and reads lists. Nulls are kept, because they may stand for an empty slot.</summary>
internal sealed class ListFormat(Type type) : JsonFormat
{
    private readonly JsonFormat elementFormat = Get(type.GetGenericArguments()[0]);
    private readonly Func<object> create = Collections.GetFactory(type);

    public override void Write(JsonOutput to, object value) => WriteAll(to, (IList)value, elementFormat);

    public override object Read(ref Utf8JsonReader from)
    {
        var list = (IList)create();
        ReadAll(ref from, list, elementFormat);
        return list;
    }

    [MethodImpl(JsonOutput.AlwaysOptimized)]
    public static void WriteAll(JsonOutput to, IList list, JsonFormat element)
    {
        to.Open('[');
        for (var i = 0; i < list.Count; i++)
        {
            to.BeginElement();
            if (list[i] is { } value) element.Write(to, value);
            else to.WriteNull();
        }
        to.Close(']');
    }

    /// <summary>
    /// Appends to the given list, so the caller chooses its type: ListFormat passes the final list,
    /// ArrayFormat a temporary one.
    /// </summary>
    public static void ReadAll(ref Utf8JsonReader from, IList into, JsonFormat element)
    {
        CheckToken(ref from, JsonTokenType.StartArray);
        while (from.Read() && from.TokenType != JsonTokenType.EndArray)
        {
            into.Add(from.TokenType == JsonTokenType.Null ? null : element.Read(ref from));
        }
    }
}

/// <summary>Writes and reads arrays. Their JSON looks like that of lists.</summary>
internal sealed class ArrayFormat(Type type) : JsonFormat
{
    private readonly JsonFormat elementFormat = Get(type.GetElementType()!);

    public override void Write(JsonOutput to, object value) => ListFormat.WriteAll(to, (IList)value, elementFormat);

    public override object Read(ref Utf8JsonReader from)
    {
        // The length is known only at the closing bracket, so the elements are collected first and
        // then copied to an array of exactly that size; [] gives an array of length 0.
        var list = new ArrayList();
        ListFormat.ReadAll(ref from, list, elementFormat);
        var array = Array.CreateInstanceFromArrayType(type, list.Count);
        list.CopyTo(array);
        return array;
    }
}

/// <summary>Allocates no object for each whole number in a list, because a long game's save lists thousands of broken walls.</summary>
internal sealed class IntListFormat : JsonFormat
{
    /// <summary>
    /// The span lies directly on the list's storage, so the list must not gain or lose items until
    /// WriteIntegers returns.
    /// </summary>
    public override void Write(JsonOutput to, object value) => to.WriteIntegers(CollectionsMarshal.AsSpan((List<int>)value));

    public override object Read(ref Utf8JsonReader from)
    {
        CheckToken(ref from, JsonTokenType.StartArray);
        // GetInt32 accepts only whole numbers within the range of int; a null, a text or 1.5
        // throws.
        var list = new List<int>();
        while (from.Read() && from.TokenType != JsonTokenType.EndArray) list.Add(from.GetInt32());
        return list;
    }
}

internal sealed class StringSetFormat : JsonFormat
{
    public override void Write(JsonOutput to, object value)
    {
        to.Open('[');
        foreach (var text in (HashSet<string>)value)
        {
            to.BeginElement();
            to.WriteString(text);
        }
        to.Close(']');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        CheckToken(ref from, JsonTokenType.StartArray);
        var set = new HashSet<string>();
        while (from.Read() && from.TokenType != JsonTokenType.EndArray)
        {
            // GetString returns null for a JSON null, which is skipped. A repeated text is kept
            // once, so ["a", null, "a"] gives one element.
            if (from.GetString() is { } text) set.Add(text);
        }
        return set;
    }
}
