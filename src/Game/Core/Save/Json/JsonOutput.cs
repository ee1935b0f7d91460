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
    public const MethodImplOptions AlwaysOptimized = MethodImplOptions.AggressiveOptimization;

    private const int MaxNumberOrDateLength = 128;
    private const int MaxIntLength = 11;

    private readonly List<(int Start, int End)> partsWithoutChecksum = [];
    private byte[] buffer = new byte[16 * 1024];
    private int writtenLength;
    /// <summary>Number of objects and arrays around the next value.</summary>
    private int depth;
    /// <summary>True when the current object or array has no element yet.</summary>
    private bool isContainerEmpty = true;

    /// <summary>A line break and the indentation of the next line.</summary>
    private ReadOnlySpan<byte> LineBreak => "\n                                        "u8[..(1 + 2 * depth)];

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, writtenLength);

    public int Length => writtenLength;

    public void Clear()
    {
        partsWithoutChecksum.Clear();
        writtenLength = depth = 0;
        isContainerEmpty = true;
    }

    /// <summary>Leaves a part of the text out of the checksum: everything that was written after this position.</summary>
    public void LeaveOutOfChecksumFrom(int start) => partsWithoutChecksum.Add((start, writtenLength));

    public int GetChecksum()
    {
        // The checksum shows whether the player has made progress. So it leaves out what changes without any, such as the time of the save.
        // HashCode is fast, but returns other values after each start of the game. So never store the checksum.
        var checksum = new HashCode();
        var from = 0;
        foreach (var (start, end) in partsWithoutChecksum)
        {
            checksum.AddBytes(buffer.AsSpan(from, start - from));
            from = end;
        }
        checksum.AddBytes(buffer.AsSpan(from, writtenLength - from));
        return checksum.ToHashCode();
    }

    /// <summary>Begins an object or array.</summary>
    public void Open(char bracket)
    {
        WriteChar(bracket);
        depth++;
        isContainerEmpty = true;
    }

    /// <summary>Ends an object or array.</summary>
    [MethodImpl(AlwaysOptimized)]
    public void Close(char bracket)
    {
        depth--;
        if (!isContainerEmpty) WriteLineBreak();
        isContainerEmpty = false;
        WriteChar(bracket);
    }

    /// <summary>Begins the next element of an array, or the next member of an object.</summary>
    [MethodImpl(AlwaysOptimized)]
    public void BeginElement()
    {
        if (!isContainerEmpty) WriteChar(',');
        isContainerEmpty = false;
        WriteLineBreak();
    }

    /// <summary>Begins a member of an object.</summary>
    [MethodImpl(AlwaysOptimized)]
    public void BeginMember(ReadOnlySpan<byte> quotedNameAndColon)
    {
        BeginElement();
        quotedNameAndColon.CopyTo(GetFreeSpace(quotedNameAndColon.Length));
        writtenLength += quotedNameAndColon.Length;
    }

    [MethodImpl(AlwaysOptimized)]
    public void BeginMember(string name)
    {
        BeginElement();
        WriteString(name);
        WriteChar(':');
        WriteChar(' ');
    }

    public void WriteNull() => WriteAscii("null");

    public void WriteBool(bool value) => WriteAscii(value ? "true" : "false");

    [MethodImpl(AlwaysOptimized)]
    public void WriteInteger(long value)
    {
        Utf8Formatter.TryFormat(value, GetFreeSpace(MaxNumberOrDateLength), out var n);
        writtenLength += n;
    }

    /// <summary>Writes an array of numbers. This is faster than writing each number by itself.</summary>
    [MethodImpl(AlwaysOptimized)]
    public void WriteIntegers(ReadOnlySpan<int> values)
    {
        Open('[');
        var line = LineBreak;
        var target = GetFreeSpace(values.Length * (1 + line.Length + MaxIntLength));
        var written = 0;
        foreach (var value in values)
        {
            if (written > 0) target[written++] = (byte)',';
            line.CopyTo(target[written..]);
            written += line.Length;
            Utf8Formatter.TryFormat(value, target[written..], out var digits);
            written += digits;
        }
        writtenLength += written;
        isContainerEmpty = values.IsEmpty;
        Close(']');
    }

    public void WriteReal<T>(T value) where T : IUtf8SpanFormattable
    {
        var target = GetFreeSpace(MaxNumberOrDateLength);
        value.TryFormat(target, out var n, default, CultureInfo.InvariantCulture);
        writtenLength += n;
        if (!target[..n].ContainsAny((byte)'.', (byte)'E')) WriteAscii(".0");
    }

    public void WriteDate(DateTime value)
    {
        value.TryFormat(GetFreeSpace(MaxNumberOrDateLength), out var n, "'\"'yyyy-MM-dd'T'HH:mm:ss.FFFFFFF'Z\"'", CultureInfo.InvariantCulture);
        writtenLength += n;
    }

    [MethodImpl(AlwaysOptimized)]
    public void WriteString(string value)
    {
        WriteChar('"');
        // Most texts consist of plain ASCII characters, which are copied quickly. The second loop writes the rest, beginning with
        // the first character that isn't plain.
        var target = GetFreeSpace(value.Length);
        var plain = 0;
        for (; plain < value.Length && IsPlain(value[plain]); plain++) target[plain] = (byte)value[plain];
        writtenLength += plain;
        for (var i = plain; i < value.Length; i++)
        {
            if (IsPlain(value[i])) WriteChar(value[i]);
            else if (value[i] < 128) WriteEscaped(value[i]);
            else i = WriteNonAsciiAndGetLastIndex(value, i);
        }
        WriteChar('"');
    }

    private static bool IsPlain(char c) => c is >= ' ' and < (char)127 and not '"' and not '\\';

    private void WriteEscaped(char c)
    {
        // This is only called for characters that a JSON text can't contain as they are: quotes, backslashes and control characters.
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
    private int WriteNonAsciiAndGetLastIndex(string value, int start)
    {
        var end = start + 1;
        while (end < value.Length && value[end] >= 128) end++;
        var run = value.AsSpan(start, end - start);
        writtenLength += Encoding.UTF8.GetBytes(run, GetFreeSpace(Encoding.UTF8.GetMaxByteCount(run.Length)));
        return end - 1;
    }

    private void WriteAscii(string text)
    {
        var target = GetFreeSpace(text.Length);
        for (var i = 0; i < text.Length; i++) target[i] = (byte)text[i];
        writtenLength += text.Length;
    }

    private void WriteChar(char c)
    {
        GetFreeSpace(1)[0] = (byte)c;
        writtenLength++;
    }

    private void WriteLineBreak()
    {
        var line = LineBreak;
        line.CopyTo(GetFreeSpace(line.Length));
        writtenLength += line.Length;
    }

    /// <summary>Returns the free rest of the buffer, which has room for at least this many bytes. The caller raises <see cref="writtenLength"/>.</summary>
    private Span<byte> GetFreeSpace(int count)
    {
        if (buffer.Length - writtenLength < count) Array.Resize(ref buffer, Math.Max(buffer.Length * 2, writtenLength + count));
        return buffer.AsSpan(writtenLength);
    }
}
