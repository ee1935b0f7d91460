using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Lampwarren.Game.Core.Save;

/// <summary>Computes the CRC-32 checksum of IEEE 802.3.</summary>
public static class Crc32
{
    private const uint Polynomial = 0xEDB88320;

    /// <summary>Number of bytes that are processed at once, which is much faster than one by one.</summary>
    private const int Step = 16;

    /// <summary>
    /// One table of 256 entries for each byte of a step. Entry b of table k is the checksum of byte b, followed by k zero bytes.
    /// </summary>
    private static readonly uint[] Table = CreateTable();

    /// <summary>Returns the checksum of a part of an array, or 0 if the part is empty. It may reach beyond the end of the array.</summary>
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
        // Process whole blocks with eight table look-ups for each half, then the remaining bytes one by one.
        for (; bytes.Length >= Step; bytes = bytes[Step..])
        {
            crc = LookUpEight(table.AsSpan(8 * 256), BinaryPrimitives.ReadUInt64LittleEndian(bytes) ^ crc)
                ^ LookUpEight(table, BinaryPrimitives.ReadUInt64LittleEndian(bytes[8..]));
        }
        foreach (var rest in bytes) crc = table[(byte)(crc ^ rest)] ^ crc >> 8;
        return ~crc;
    }

    /// <summary>Looks up eight bytes at once.</summary>
    /// <param name="table">The tables from the one for the last of these bytes.</param>
    /// <param name="bytes">The bytes, the first one in the lowest bits.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint LookUpEight(ReadOnlySpan<uint> table, ulong bytes) =>
        table[7 * 256 + (byte)bytes] ^ table[6 * 256 + (byte)(bytes >> 8)]
        ^ table[5 * 256 + (byte)(bytes >> 16)] ^ table[4 * 256 + (byte)(bytes >> 24)]
        ^ table[3 * 256 + (byte)(bytes >> 32)] ^ table[2 * 256 + (byte)(bytes >> 40)]
        ^ table[256 + (byte)(bytes >> 48)] ^ table[(byte)(bytes >> 56)];

    private static uint[] CreateTable()
    {
        var table = new uint[Step * 256];
        // The first 256 entries are the checksums of single bytes.
        for (var i = 0; i < 256; i++)
        {
            var value = (uint)i;
            for (var bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? Polynomial ^ value >> 1 : value >> 1;
            table[i] = value;
        }
        // Each further group of 256 entries continues the group before it by a byte of zeros.
        for (var i = 256; i < table.Length; i++) table[i] = table[(byte)table[i - 256]] ^ table[i - 256] >> 8;
        return table;
    }
}
