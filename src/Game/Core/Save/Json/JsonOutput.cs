using System.Buffers;
using System.Buffers.Text;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// Writes indented JSON into one buffer that is kept from save to save. The tree of a long game has tens of thousands
/// of numbers and is written while the game runs, so this takes a third of the time of a general writer.
/// </summary>
internal sealed class JsonOutput
{
    private const int Indent = 2;
    /// <summary>Longer than any number or date with its line break and indentation.</summary>
    private const int Room = 128;
    private const int LongestInt = 11;

    private static readonly SearchValues<char> Escaped =
        SearchValues.Create([.. Enumerable.Range(0, 32).Select(c => (char)c), '"', '\\']);

    private byte[] buffer = new byte[16 * 1024];
    private int length;
    private int depth;
    private bool empty = true;

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, length);

    public void Clear()
    {
        length = depth = 0;
        empty = true;
    }

    public void Begin(char bracket)
    {
        Put(bracket);
        depth++;
        empty = true;
    }

    public void End(char bracket)
    {
        depth--;
        if (!empty) NewLine();
        empty = false;
        Put(bracket);
    }

    /// <summary>Starts the next element of an array, or the next member of an object.</summary>
    public void Next()
    {
        if (!empty) Put(',');
        empty = false;
        NewLine();
    }

    /// <summary>A member's name, ready with quotes and colon.</summary>
    public void Name(ReadOnlySpan<byte> text)
    {
        Next();
        text.CopyTo(Free(text.Length));
        length += text.Length;
    }

    public void Name(string key)
    {
        Next();
        String(key);
        Put(':');
        Put(' ');
    }

    public void Null() => Ascii("null");

    public void Bool(bool value) => Ascii(value ? "true" : "false");

    public void Integer(long value)
    {
        Utf8Formatter.TryFormat(value, Free(Room), out var n);
        length += n;
    }

    /// <summary>A whole array at once; compiled to its best at once too, since a long game's first save has it all.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Integers(ReadOnlySpan<int> values)
    {
        Begin('[');
        Span<byte> between = stackalloc byte[2 + depth * Indent];
        between.Fill((byte)' ');
        between[0] = (byte)',';
        between[1] = (byte)'\n';
        var free = Free(values.Length * (between.Length + LongestInt));
        var n = 0;
        foreach (var value in values)
        {
            var before = n == 0 ? between[1..] : between;
            before.CopyTo(free[n..]);
            n += before.Length;
            value.TryFormat(free[n..], out var digits, default, CultureInfo.InvariantCulture);
            n += digits;
        }
        length += n;
        empty = values.IsEmpty;
        End(']');
    }

    public void Real<T>(T value) where T : IUtf8SpanFormattable
    {
        var free = Free(Room);
        value.TryFormat(free, out var n, default, CultureInfo.InvariantCulture);
        length += n;
        if (!free[..n].ContainsAny((byte)'.', (byte)'E')) Ascii(".0");
    }

    public void Date(DateTime value)
    {
        value.TryFormat(Free(Room), out var n, "'\"'yyyy-MM-dd'T'HH:mm:ss.FFFFFFF'Z\"'", CultureInfo.InvariantCulture);
        length += n;
    }

    public void String(string value)
    {
        Put('"');
        var rest = value.AsSpan();
        for (var at = rest.IndexOfAny(Escaped); at >= 0; at = rest.IndexOfAny(Escaped))
        {
            Utf8(rest[..at]);
            Escape(rest[at]);
            rest = rest[(at + 1)..];
        }
        Utf8(rest);
        Put('"');
    }

    private void Escape(char c)
    {
        if (c is '"' or '\\')
        {
            Put('\\');
            Put(c);
        }
        else
        {
            Ascii("\\u" + ((int)c).ToString("x4", CultureInfo.InvariantCulture));
        }
    }

    private void Utf8(ReadOnlySpan<char> text) =>
        length += Encoding.UTF8.GetBytes(text, Free(Encoding.UTF8.GetMaxByteCount(text.Length)));

    private void Ascii(string text)
    {
        var free = Free(text.Length);
        for (var i = 0; i < text.Length; i++) free[i] = (byte)text[i];
        length += text.Length;
    }

    private void Put(char c)
    {
        Free(1)[0] = (byte)c;
        length++;
    }

    private void NewLine()
    {
        var spaces = depth * Indent;
        var free = Free(spaces + 1);
        free[0] = (byte)'\n';
        free.Slice(1, spaces).Fill((byte)' ');
        length += spaces + 1;
    }

    private Span<byte> Free(int count)
    {
        if (buffer.Length - length < count) Array.Resize(ref buffer, Math.Max(buffer.Length * 2, length + count));
        return buffer.AsSpan(length);
    }
}
