using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Lampwarren.Game.Core.Save;

/// <summary>Computes the CRC-32 checksum of IEEE 802.3.</summary>
public static class Crc32
{
    private const uint Polynomial = 0xEDB88320;

    private const int BlockSize = 16;

    /// <summary>One table of 256 entries for each byte of a block. Entry b of table k is the checksum of the byte b and k zeros after it.</summary>
    private static readonly uint[] Table = CreateTable();

    /// <summary>Returns the checksum of a part of an array, or 0 if the part is empty. Bytes beyond the end of the array are ignored.</summary>
    public static uint Compute(byte[]? bytes, int offset, int count)
    {
        if (bytes == null || count < 1 || offset < 0 || offset >= bytes.Length) return 0;
        return Compute(bytes.AsSpan(offset, Math.Min(count, bytes.Length - offset)));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static uint Compute(ReadOnlySpan<byte> bytes)
    {
        // This is the usual CRC-32, but for speed it reads blocks of 16 bytes. The loop at the end is the simple way, byte by byte.
        // The checksum of a block is the combination (XOR) of what each of its bytes contributes. That depends on the byte and on how many bytes come
        // after it. A table for each position contains the results, so that 16 bytes take only 16 look-ups.
        var table = Table;
        var crc = uint.MaxValue;
        for (; bytes.Length >= BlockSize; bytes = bytes[BlockSize..])
        {
            // The checksum so far has four bytes. Combine them with the first four of the block, as the last loop does with one.
            var firstEight = BinaryPrimitives.ReadUInt64LittleEndian(bytes) ^ crc;
            var lastEight = BinaryPrimitives.ReadUInt64LittleEndian(bytes[8..]);
            // Table k is for a byte with k bytes after it in the block: table 15 for the first byte, and table 0 for the last one.
            crc = LookUpEightBytes(table.AsSpan(8 * 256), firstEight) ^ LookUpEightBytes(table, lastEight);
        }
        // The remaining bytes are too few for a block.
        foreach (var rest in bytes) crc = table[(byte)(crc ^ rest)] ^ (crc >> 8);
        return ~crc;
    }

    /// <summary>Returns what eight bytes of a block contribute to its checksum.</summary>
    /// <param name="table">The eight tables for these bytes. The first table is for the last byte.</param>
    /// <param name="bytes">The eight bytes. The first one is in the lowest bits.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint LookUpEightBytes(ReadOnlySpan<uint> table, ulong bytes) =>
        table[7 * 256 + (byte)bytes] ^ table[6 * 256 + (byte)(bytes >> 8)]
        ^ table[5 * 256 + (byte)(bytes >> 16)] ^ table[4 * 256 + (byte)(bytes >> 24)]
        ^ table[3 * 256 + (byte)(bytes >> 32)] ^ table[2 * 256 + (byte)(bytes >> 40)]
        ^ table[256 + (byte)(bytes >> 48)] ^ table[(byte)(bytes >> 56)];

    private static uint[] CreateTable()
    {
        var table = new uint[BlockSize * 256];
        for (var i = 0; i < 256; i++)
        {
            var value = (uint)i;
            for (var bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? Polynomial ^ (value >> 1) : value >> 1;
            table[i] = value;
        }
        // Each further table is calculated from the one before it.
        for (var i = 256; i < table.Length; i++) table[i] = table[(byte)table[i - 256]] ^ (table[i - 256] >> 8);
        return table;
    }
}
