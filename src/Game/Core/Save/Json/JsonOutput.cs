using System.Buffers.Text;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// Writes indented JSON into a buffer that is used again for the next save. A long game's save contains tens of thousands of numbers and is
/// written while the game runs. A general JSON writer would take three times as long.
/// </summary>
internal sealed class JsonOutput
{
    /// <summary>
    /// For methods that run thousands of times in each save. They are fully optimised at their first use. Otherwise the first saves of a long
    /// game would take several frames.
    /// </summary>
    public const MethodImplOptions Hot = MethodImplOptions.AggressiveOptimization;

    /// <summary>Upper limit for the text of one number or date, in bytes.</summary>
    private const int MaxValueLength = 128;
    private const int MaxIntLength = 11;

    /// <summary>The parts of the text that contain <see cref="MinorAttribute">minor</see> fields.</summary>
    private readonly List<(int Start, int End)> minorParts = [];
    private byte[] buffer = new byte[16 * 1024];
    private int length;
    /// <summary>Number of objects and arrays around the next value.</summary>
    private int depth;
    /// <summary>True when the current object or array has no element yet.</summary>
    private bool isEmpty = true;

    /// <summary>A line break and the indentation of the next line.</summary>
    private ReadOnlySpan<byte> LineBreak => "\n                                        "u8[..(1 + 2 * depth)];

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, length);

    public int Length => length;

    public void Clear()
    {
        minorParts.Clear();
        length = depth = 0;
        isEmpty = true;
    }

    /// <summary>Excludes the text from this position to its current end from the checksum.</summary>
    public void MarkAsMinor(int start) => minorParts.Add((start, length));

    /// <summary>
    /// Returns a checksum of the text without its minor parts. It is only valid in this run of the game, because .NET chooses another one
    /// for each process.
    /// </summary>
    public int GetSum()
    {
        var sum = new HashCode();
        var from = 0;
        foreach (var (start, end) in minorParts)
        {
            sum.AddBytes(buffer.AsSpan(from, start - from));
            from = end;
        }
        sum.AddBytes(buffer.AsSpan(from, length - from));
        return sum.ToHashCode();
    }

    /// <summary>Begins an object or array.</summary>
    public void Open(char bracket)
    {
        WriteChar(bracket);
        depth++;
        isEmpty = true;
    }

    /// <summary>Ends an object or array.</summary>
    [MethodImpl(Hot)]
    public void Close(char bracket)
    {
        depth--;
        if (!isEmpty) WriteLineBreak();
        isEmpty = false;
        WriteChar(bracket);
    }

    /// <summary>Begins the next element of an array, or the next member of an object.</summary>
    [MethodImpl(Hot)]
    public void BeginElement()
    {
        if (!isEmpty) WriteChar(',');
        isEmpty = false;
        WriteLineBreak();
    }

    /// <summary>Begins a member of an object.</summary>
    /// <param name="text">The member's name with quotes and colon.</param>
    [MethodImpl(Hot)]
    public void BeginMember(ReadOnlySpan<byte> text)
    {
        BeginElement();
        text.CopyTo(Reserve(text.Length));
        length += text.Length;
    }

    [MethodImpl(Hot)]
    public void BeginMember(string name)
    {
        BeginElement();
        WriteString(name);
        WriteChar(':');
        WriteChar(' ');
    }

    public void WriteNull() => WriteAscii("null");

    public void WriteBool(bool value) => WriteAscii(value ? "true" : "false");

    [MethodImpl(Hot)]
    public void WriteInteger(long value)
    {
        Utf8Formatter.TryFormat(value, Reserve(MaxValueLength), out var n);
        length += n;
    }

    /// <summary>Writes an array of numbers. This is faster than writing each number by itself.</summary>
    [MethodImpl(Hot)]
    public void WriteIntegers(ReadOnlySpan<int> values)
    {
        Open('[');
        var line = LineBreak;
        var free = Reserve(values.Length * (1 + line.Length + MaxIntLength));
        var written = 0;
        foreach (var value in values)
        {
            if (written > 0) free[written++] = (byte)',';
            line.CopyTo(free[written..]);
            written += line.Length;
            Utf8Formatter.TryFormat(value, free[written..], out var digits);
            written += digits;
        }
        length += written;
        isEmpty = values.IsEmpty;
        Close(']');
    }

    public void WriteReal<T>(T value) where T : IUtf8SpanFormattable
    {
        var free = Reserve(MaxValueLength);
        value.TryFormat(free, out var n, default, CultureInfo.InvariantCulture);
        length += n;
        if (!free[..n].ContainsAny((byte)'.', (byte)'E')) WriteAscii(".0");
    }

    public void WriteDate(DateTime value)
    {
        value.TryFormat(Reserve(MaxValueLength), out var n, "'\"'yyyy-MM-dd'T'HH:mm:ss.FFFFFFF'Z\"'", CultureInfo.InvariantCulture);
        length += n;
    }

    [MethodImpl(Hot)]
    public void WriteString(string value)
    {
        WriteChar('"');
        var free = Reserve(value.Length);
        var plain = 0;
        for (; plain < value.Length && IsPlain(value[plain]); plain++) free[plain] = (byte)value[plain];
        length += plain;
        for (var i = plain; i < value.Length; i++)
        {
            if (IsPlain(value[i])) WriteChar(value[i]);
            else if (value[i] < 128) WriteEscaped(value[i]);
            else i = WriteNonAscii(value, i);
        }
        WriteChar('"');
    }

    private static bool IsPlain(char c) => c is >= ' ' and < (char)127 and not '"' and not '\\';

    private void WriteEscaped(char c)
    {
        if (c is '"' or '\\')
        {
            WriteChar('\\');
            WriteChar(c);
        }
        else
        {
            WriteAscii("\\u" + ((int)c).ToString("x4", CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Writes successive characters that aren't ASCII. Returns the index of the last one.</summary>
    private int WriteNonAscii(string value, int start)
    {
        var end = start + 1;
        while (end < value.Length && value[end] >= 128) end++;
        var run = value.AsSpan(start, end - start);
        length += Encoding.UTF8.GetBytes(run, Reserve(Encoding.UTF8.GetMaxByteCount(run.Length)));
        return end - 1;
    }

    private void WriteAscii(string text)
    {
        var free = Reserve(text.Length);
        for (var i = 0; i < text.Length; i++) free[i] = (byte)text[i];
        length += text.Length;
    }

    private void WriteChar(char c)
    {
        Reserve(1)[0] = (byte)c;
        length++;
    }

    private void WriteLineBreak()
    {
        var line = LineBreak;
        line.CopyTo(Reserve(line.Length));
        length += line.Length;
    }

    /// <summary>Returns the free rest of the buffer, which has room for at least this many bytes.</summary>
    private Span<byte> Reserve(int count)
    {
        if (buffer.Length - length < count) Array.Resize(ref buffer, Math.Max(buffer.Length * 2, length + count));
        return buffer.AsSpan(length);
    }
}
