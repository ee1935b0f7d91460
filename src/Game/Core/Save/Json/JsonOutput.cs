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
    /// <summary>
    /// For what runs thousands of times in a save: compiled to its best at first use, since a long game's first saves
    /// would cost several frames otherwise.
    /// </summary>
    public const MethodImplOptions Hot = MethodImplOptions.AggressiveOptimization;

    /// <summary>Longer than any number or date.</summary>
    private const int Room = 128;
    private const int LongestInt = 11;

    private readonly List<(int Start, int End)> passing = [];
    private byte[] buffer = new byte[16 * 1024];
    private int length;
    private int depth;
    /// <summary>The open object or array has no element yet.</summary>
    private bool empty = true;

    /// <summary>A line break with the indentation of the present depth.</summary>
    private ReadOnlySpan<byte> Line => "\n                                        "u8[..(1 + 2 * depth)];

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, length);

    public int Length => length;

    public void Clear()
    {
        passing.Clear();
        length = depth = 0;
        empty = true;
    }

    /// <summary>What was written since then passes, and is left out of the <see cref="Sum"/>.</summary>
    public void Passes(int start) => passing.Add((start, length));

    /// <summary>The same, in this process, for texts that differ only in what passes.</summary>
    public int Sum()
    {
        var sum = new HashCode();
        var from = 0;
        foreach (var (start, end) in passing)
        {
            sum.AddBytes(buffer.AsSpan(from, start - from));
            from = end;
        }
        sum.AddBytes(buffer.AsSpan(from, length - from));
        return sum.ToHashCode();
    }

    public void Begin(char bracket)
    {
        Put(bracket);
        depth++;
        empty = true;
    }

    [MethodImpl(Hot)]
    public void End(char bracket)
    {
        depth--;
        if (!empty) NewLine();
        empty = false;
        Put(bracket);
    }

    /// <summary>Starts the next element of an array, or the next member of an object.</summary>
    [MethodImpl(Hot)]
    public void Next()
    {
        if (!empty) Put(',');
        empty = false;
        NewLine();
    }

    /// <summary>A member's name, ready with quotes and colon.</summary>
    [MethodImpl(Hot)]
    public void Name(ReadOnlySpan<byte> text)
    {
        Next();
        text.CopyTo(Free(text.Length));
        length += text.Length;
    }

    [MethodImpl(Hot)]
    public void Name(string key)
    {
        Next();
        String(key);
        Put(':');
        Put(' ');
    }

    public void Null() => Ascii("null");

    public void Bool(bool value) => Ascii(value ? "true" : "false");

    [MethodImpl(Hot)]
    public void Integer(long value)
    {
        Utf8Formatter.TryFormat(value, Free(Room), out var n);
        length += n;
    }

    /// <summary>A whole array at once.</summary>
    [MethodImpl(Hot)]
    public void Integers(ReadOnlySpan<int> values)
    {
        Begin('[');
        var line = Line;
        var free = Free(values.Length * (1 + line.Length + LongestInt));
        var n = 0;
        foreach (var value in values)
        {
            if (n > 0) free[n++] = (byte)',';
            line.CopyTo(free[n..]);
            n += line.Length;
            Utf8Formatter.TryFormat(value, free[n..], out var digits);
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

    [MethodImpl(Hot)]
    public void String(string value)
    {
        Put('"');
        var free = Free(value.Length);
        var plain = 0;
        for (; plain < value.Length && IsPlain(value[plain]); plain++) free[plain] = (byte)value[plain];
        length += plain;
        for (var i = plain; i < value.Length; i++)
        {
            if (IsPlain(value[i])) Put(value[i]);
            else if (value[i] < 128) Escape(value[i]);
            else i = Foreign(value, i);
        }
        Put('"');
    }

    private static bool IsPlain(char c) => c is >= ' ' and < (char)127 and not '"' and not '\\';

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

    /// <summary>Writes a run of letters beyond ASCII and returns the place of its last.</summary>
    private int Foreign(string value, int start)
    {
        var end = start + 1;
        while (end < value.Length && value[end] >= 128) end++;
        var run = value.AsSpan(start, end - start);
        length += Encoding.UTF8.GetBytes(run, Free(Encoding.UTF8.GetMaxByteCount(run.Length)));
        return end - 1;
    }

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
        var line = Line;
        line.CopyTo(Free(line.Length));
        length += line.Length;
    }

    private Span<byte> Free(int count)
    {
        if (buffer.Length - length < count) Array.Resize(ref buffer, Math.Max(buffer.Length * 2, length + count));
        return buffer.AsSpan(length);
    }
}
