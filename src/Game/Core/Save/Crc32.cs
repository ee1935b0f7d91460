using System.Buffers.Binary;

namespace Lampwarren.Game.Core.Save;

/// <summary>The CRC-32 of IEEE 802.3.</summary>
public static class Crc32
{
    private const uint Polynomial = 0xEDB88320;

    /// <summary>Eight tables of 256: the k-th also moves its byte past k zero bytes, so eight bytes go in one step.</summary>
    private static readonly uint[] Table = CreateTable();

    /// <summary>The checksum of a range, cut at the array's end; 0 for an empty one.</summary>
    public static uint Compute(byte[]? bytes, int offset, int count)
    {
        if (bytes == null || count < 1 || offset < 0 || offset >= bytes.Length) return 0;
        return Compute(bytes.AsSpan(offset, Math.Min(count, bytes.Length - offset)));
    }

    internal static uint Compute(ReadOnlySpan<byte> bytes)
    {
        if (bytes.IsEmpty) return 0;
        var table = Table;
        var crc = uint.MaxValue;
        for (; bytes.Length >= 8; bytes = bytes[8..])
        {
            var low = BinaryPrimitives.ReadUInt32LittleEndian(bytes) ^ crc;
            var high = BinaryPrimitives.ReadUInt32LittleEndian(bytes[4..]);
            crc = table[7 * 256 + (int)(low & 255)] ^ table[6 * 256 + (int)(low >> 8 & 255)]
                ^ table[5 * 256 + (int)(low >> 16 & 255)] ^ table[4 * 256 + (int)(low >> 24)]
                ^ table[3 * 256 + (int)(high & 255)] ^ table[2 * 256 + (int)(high >> 8 & 255)]
                ^ table[256 + (int)(high >> 16 & 255)] ^ table[(int)(high >> 24)];
        }
        foreach (var one in bytes) crc = table[(int)((crc ^ one) & 255)] ^ crc >> 8;
        return ~crc;
    }

    private static uint[] CreateTable()
    {
        var table = new uint[8 * 256];
        for (var i = 0; i < table.Length; i++)
        {
            var value = i < 256 ? (uint)i : table[i - 256];
            if (i < 256)
            {
                for (var bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? Polynomial ^ value >> 1 : value >> 1;
            }
            else
            {
                value = table[(int)(value & 255)] ^ value >> 8;
            }
            table[i] = value;
        }
        return table;
    }
}
