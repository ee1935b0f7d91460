using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Sight;

// The saved form: for each chunk a Base64 text of 128 bytes, one bit for each cell, lowest bit first.
public sealed partial class FieldSight
{
    /// <summary>Writes the chunks that changed since the last write.</summary>
    public void WriteTo(IDictionary<int, string> target)
    {
        foreach (var (cx, cy) in unsavedChunks) target[WorldGrid.ChunkKey(cx, cy)] = EncodeSeenCells(seenCells[WorldGrid.Slot(cx, cy)]!);
        unsavedChunks.Clear();
    }

    private static string EncodeSeenCells(byte[] cells)
    {
        Span<byte> bits = stackalloc byte[Chunk * Chunk / 8];
        bits.Clear();
        for (var i = 0; i < cells.Length; i++)
            if (cells[i] != 0) bits[i >> 3] |= (byte)(1 << (i & 7));
        return Convert.ToBase64String(bits);
    }

    /// <summary>Reads one bit for each cell: 1 if the player has seen it. If the text is damaged, no cell counts as seen.</summary>
    private static byte[] DecodeSeenCells(string? text)
    {
        var cells = new byte[Chunk * Chunk];
        byte[] bits;
        try
        {
            bits = Convert.FromBase64String(text ?? "");
        }
        catch (FormatException)
        {
            return cells;
        }
        for (var i = 0; i < cells.Length && i < bits.Length * 8; i++) cells[i] = (byte)(bits[i / 8] >> (i % 8) & 1);
        return cells;
    }
}
