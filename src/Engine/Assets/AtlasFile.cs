using System.IO.Compression;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Lampwarren.Engine.Assets;

/// <summary>
/// The file format of an atlas: a list of sprites, followed by the compressed pixels of each page. A pixel has four bytes (red,
/// green, blue and alpha, not premultiplied), and the bottom row comes first. The same content always produces the same file.
/// </summary>
public sealed class AtlasFile(string name, IReadOnlyList<AtlasEntry> entries, IReadOnlyList<AtlasPage> pages)
{
    /// <summary>Width and maximum height of a page in pixels. They match the pages that textures share on the graphics card.</summary>
    public const int PageWidth = Drawing.SharedPages.Width, PageHeight = Drawing.SharedPages.Height;

    public const int RowBytes = PageWidth * 4;

    private const uint FileSignature = 0x3254414c;

    public string Name { get; } = name;
    public IReadOnlyList<AtlasEntry> Entries { get; } = entries;

    public IReadOnlyList<AtlasPage> Pages { get; } = pages;

    /// <summary>Reads the list of sprites. The file stays open, and the pixels of a page are read only when they are needed.</summary>
    public static AtlasFile Read(string path)
    {
        var handle = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
        // The pages use this handle later to read their pixels. So the stream below, which ends with this method, must not close it.
        using var file = new FileStream(new SafeFileHandle(handle.DangerousGetHandle(), ownsHandle: false), FileAccess.Read);
        using var reader = new BinaryReader(file, Encoding.UTF8);
        if (reader.ReadUInt32() != FileSignature) throw new InvalidDataException(path + " is no atlas");
        var entries = new AtlasEntry[reader.ReadInt32()];
        for (var i = 0; i < entries.Length; i++)
        {
            entries[i] = new AtlasEntry(Name: reader.ReadString(), Page: reader.ReadInt32(),
                X: reader.ReadInt32(), Y: reader.ReadInt32(), Width: reader.ReadInt32(), Height: reader.ReadInt32())
            {
                PivotPx = new Vector2(reader.ReadSingle(), reader.ReadSingle()),
                PixelsPerUnit = reader.ReadSingle(),
                BorderWidthsPx = new Vector4(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()),
            };
        }
        var pages = new AtlasPage[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
        {
            int height = reader.ReadInt32(), length = reader.ReadInt32();
            var position = file.Position;
            pages[i] = new AtlasPage(height, () => Decompress(handle, position, length));
            file.Position += length;
        }
        return new AtlasFile(Path.GetFileNameWithoutExtension(path), entries, pages);
    }

    public void Write(string path)
    {
        var packed = new byte[Pages.Count][];
        Parallel.For(0, packed.Length, i => packed[i] = Compress(Pages[i]));
        AtomicFile.Write(path, writer =>
        {
            writer.Write(FileSignature);
            writer.Write(Entries.Count);
            foreach (var e in Entries)
            {
                writer.Write(e.Name);
                foreach (var number in (int[])[e.Page, e.X, e.Y, e.Width, e.Height]) writer.Write(number);
                foreach (var number in (float[])[e.PivotPx.X, e.PivotPx.Y, e.PixelsPerUnit, e.BorderWidthsPx.X, e.BorderWidthsPx.Y,
                    e.BorderWidthsPx.Z, e.BorderWidthsPx.W])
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

    private static byte[] Compress(AtlasPage page)
    {
        using var pixels = page.OpenPixels();
        using var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal)) pixels.CopyTo(deflate);
        return packed.ToArray();
    }

    private static DeflateStream Decompress(SafeFileHandle file, long position, int length)
    {
        var packed = new byte[length];
        if (RandomAccess.Read(file, packed, position) < length) throw new EndOfStreamException("an atlas is cut off");
        return new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
    }
}
