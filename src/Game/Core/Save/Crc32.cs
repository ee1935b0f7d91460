using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Lampwarren.Game.Core.Save;

/// <summary>The CRC-32 of IEEE 802.3.</summary>
public static class Crc32
{
    private const uint Polynomial = 0xEDB88320;

    /// <summary>Bytes taken in one step.</summary>
    private const int Step = 16;

    /// <summary>A table of 256 for each byte of a step: the k-th also moves its byte past k zero bytes.</summary>
    private static readonly uint[] Table = CreateTable();

    /// <summary>The checksum of a range, cut at the array's end; 0 for an empty one.</summary>
    public static uint Compute(byte[]? bytes, int offset, int count)
    {
        if (bytes == null || count < 1 || offset < 0 || offset >= bytes.Length) return 0;
        return Compute(bytes.AsSpan(offset, Math.Min(count, bytes.Length - offset)));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static uint Compute(ReadOnlySpan<byte> bytes)
    {
        if (bytes.IsEmpty) return 0;
        var table = Table;
        var crc = uint.MaxValue;
        for (; bytes.Length >= Step; bytes = bytes[Step..])
        {
            crc = Eight(table.AsSpan(8 * 256), BinaryPrimitives.ReadUInt64LittleEndian(bytes) ^ crc)
                ^ Eight(table, BinaryPrimitives.ReadUInt64LittleEndian(bytes[8..]));
        }
        foreach (var one in bytes) crc = table[(byte)(crc ^ one)] ^ crc >> 8;
        return ~crc;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Eight(ReadOnlySpan<uint> table, ulong bytes) =>
        table[7 * 256 + (byte)bytes] ^ table[6 * 256 + (byte)(bytes >> 8)]
        ^ table[5 * 256 + (byte)(bytes >> 16)] ^ table[4 * 256 + (byte)(bytes >> 24)]
        ^ table[3 * 256 + (byte)(bytes >> 32)] ^ table[2 * 256 + (byte)(bytes >> 40)]
        ^ table[256 + (byte)(bytes >> 48)] ^ table[(byte)(bytes >> 56)];

    private static uint[] CreateTable()
    {
        var table = new uint[Step * 256];
        for (var i = 0; i < 256; i++)
        {
            var value = (uint)i;
            for (var bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? Polynomial ^ value >> 1 : value >> 1;
            table[i] = value;
        }
        for (var i = 256; i < table.Length; i++) table[i] = table[(byte)table[i - 256]] ^ table[i - 256] >> 8;
        return table;
    }
}
