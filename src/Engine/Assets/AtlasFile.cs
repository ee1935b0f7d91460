using System.IO.Compression;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Lampwarren.Engine.Assets;

/// <summary>
/// An atlas as a file: the list of pictures, then each page as packed red, green, blue, alpha bytes with straight alpha,
/// bottom row first, as many rows as it needs. The same content always gives the same bytes.
/// </summary>
public sealed class AtlasFile(string name, IReadOnlyList<AtlasEntry> entries, IReadOnlyList<AtlasPage> pages)
{
    /// <summary>How wide each page is in pixels, and how high it may be: as those that textures share.</summary>
    public const int PageWidth = Drawing.Pages.Width, PageHeight = Drawing.Pages.Height;

    /// <summary>Bytes in a row of a page.</summary>
    public const int Row = PageWidth * 4;

    private const uint Mark = 0x3254414c;

    public string Name { get; } = name;
    public IReadOnlyList<AtlasEntry> Entries { get; } = entries;

    public IReadOnlyList<AtlasPage> Pages { get; } = pages;

    /// <summary>The pages stay in the file, which is kept open for them, until somebody wants their pixels.</summary>
    public static AtlasFile Read(string path)
    {
        var open = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
        using var file = new FileStream(new SafeFileHandle(open.DangerousGetHandle(), ownsHandle: false), FileAccess.Read);
        using var reader = new BinaryReader(file, Encoding.UTF8);
        if (reader.ReadUInt32() != Mark) throw new InvalidDataException(path + " is no atlas");
        var entries = new AtlasEntry[reader.ReadInt32()];
        for (var i = 0; i < entries.Length; i++)
        {
            entries[i] = new AtlasEntry(
                reader.ReadString(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32())
            {
                Pivot = new Vector2(reader.ReadSingle(), reader.ReadSingle()),
                PixelsPerUnit = reader.ReadSingle(),
                Border = new Vector4(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()),
            };
        }
        var pages = new AtlasPage[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
        {
            int height = reader.ReadInt32(), length = reader.ReadInt32();
            var at = file.Position;
            pages[i] = new AtlasPage(height, () => Unpack(open, at, length));
            file.Position += length;
        }
        return new AtlasFile(Path.GetFileNameWithoutExtension(path), entries, pages);
    }

    public void Write(string path)
    {
        var packed = new byte[Pages.Count][];
        Parallel.For(0, packed.Length, i => packed[i] = Pack(Pages[i]));
        WholeFile.Write(path, writer =>
        {
            writer.Write(Mark);
            writer.Write(Entries.Count);
            foreach (var e in Entries)
            {
                writer.Write(e.Name);
                foreach (var number in (int[])[e.Page, e.X, e.Y, e.Width, e.Height]) writer.Write(number);
                foreach (var number in (float[])[e.Pivot.X, e.Pivot.Y, e.PixelsPerUnit, e.Border.X, e.Border.Y, e.Border.Z, e.Border.W])
                    writer.Write(number);
            }
            writer.Write(packed.Length);
            for (var i = 0; i < packed.Length; i++)
            {
                writer.Write(Pages[i].Height);
                writer.Write(packed[i].Length);
                writer.Write(packed[i]);
            }
        });
    }

    private static byte[] Pack(AtlasPage page)
    {
        using var pixels = page.Open();
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal)) pixels.CopyTo(deflate);
        return packed.ToArray();
    }

    private static DeflateStream Unpack(SafeFileHandle file, long at, int length)
    {
        var packed = new byte[length];
        if (RandomAccess.Read(file, packed, at) < length) throw new EndOfStreamException("an atlas is cut off");
        return new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
    }
}
