/*
 * Holds the forms whose JSON is an array. ListForm's static WriteAll and ReadAll carry the loop
 * for both lists and arrays, and hand each element that isn't null to the element type's form,
 * which was looked up when the outer form was built. IntListForm and StringSetForm handle their
 * elements themselves. Every Read leaves the reader on the closing bracket, as JsonForm.Read asks.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>A list; its nulls are kept, since they may hold a place.</summary>
internal sealed class ListForm(Type type) : JsonForm
{
    private readonly JsonForm element = Of(type.GetGenericArguments()[0]);
    private readonly Func<object> make = Collections.MakerOf(type);

    public override void Write(JsonOutput to, object value) => WriteAll(to, (IList)value, element);

    public override object Read(ref Utf8JsonReader from)
    {
        var list = (IList)make();
        ReadAll(ref from, list, element);
        return list;
    }

    [MethodImpl(JsonOutput.Hot)]
    public static void WriteAll(JsonOutput to, IList list, JsonForm element)
    {
        to.Begin('[');
        for (var i = 0; i < list.Count; i++)
        {
            to.Next();
            // Forms are only given real values, so null is written here. ReadAll adds it back as
            // null, so in a, null, b the last item keeps index 2.
            if (list[i] is { } value) element.Write(to, value);
            else to.Null();
        }
        to.End(']');
    }

    public static void ReadAll(ref Utf8JsonReader from, IList into, JsonForm element)
    {
        Expect(ref from, JsonTokenType.StartArray);
        while (from.Read() && from.TokenType != JsonTokenType.EndArray)
        {
            into.Add(from.TokenType == JsonTokenType.Null ? null : element.Read(ref from));
        }
    }
}

internal sealed class ArrayForm(Type type) : JsonForm
{
    private readonly JsonForm element = Of(type.GetElementType()!);

    public override void Write(JsonOutput to, object value) => ListForm.WriteAll(to, (IList)value, element);

    public override object Read(ref Utf8JsonReader from)
    {
        // An array needs its length when it is created, but the text shows it only at its end, so
        // a growing list comes first.
        var list = new ArrayList();
        ListForm.ReadAll(ref from, list, element);
        // Takes the array type itself, such as float[], not the element type.
        var array = Array.CreateInstanceFromArrayType(type, list.Count);
        list.CopyTo(array);
        return array;
    }
}

/// <summary>Whole numbers without a box for each: the cave's broken cells are most of a long game's save.</summary>
internal sealed class IntListForm : JsonForm
{
    public override void Write(JsonOutput to, object value) =>
        to.Integers(CollectionsMarshal.AsSpan((List<int>)value));

    public override object Read(ref Utf8JsonReader from)
    {
        Expect(ref from, JsonTokenType.StartArray);
        var list = new List<int>();
        while (from.Read() && from.TokenType != JsonTokenType.EndArray) list.Add(from.GetInt32());
        return list;
    }
}

/// <summary>
/// Items are written in the set's own order, so two sets with equal content may give different
/// texts.
/// </summary>
internal sealed class StringSetForm : JsonForm
{
    public override void Write(JsonOutput to, object value)
    {
        to.Begin('[');
        foreach (var text in (HashSet<string>)value)
        {
            to.Next();
            to.String(text);
        }
        to.End(']');
    }

    public override object Read(ref Utf8JsonReader from)
    {
        Expect(ref from, JsonTokenType.StartArray);
        var set = new HashSet<string>();
        while (from.Read() && from.TokenType != JsonTokenType.EndArray)
        {
            // A JSON null comes back from GetString as null and is dropped, and Add ignores a text
            // that is already there.
            if (from.GetString() is { } text) set.Add(text);
        }
        return set;
    }
}
