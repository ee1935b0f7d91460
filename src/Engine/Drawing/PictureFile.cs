using SkiaSharp;

namespace Lampwarren.Engine.Drawing;

/// <summary>Reads and writes picture files; alpha stays straight, and the rows are turned so that row 0 is the bottom.</summary>
public static class PictureFile
{
    public static Texture Read(string path, bool smooth = true, bool apart = false)
    {
        using var stream = File.OpenRead(path);
        return Read(stream, Path.GetFileNameWithoutExtension(path), smooth, apart);
    }

    public static unsafe Texture Read(Stream stream, string name, bool smooth = true, bool apart = false)
    {
        using var codec = SKCodec.Create(stream) ?? throw new InvalidDataException(name + " is no picture");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var texture = new Texture(info.Width, info.Height, name) { Smooth = smooth, Apart = apart };
        fixed (byte* bytes = texture.Bytes)
        {
            var result = codec.GetPixels(info, (nint)bytes);
            if (result != SKCodecResult.Success) throw new InvalidDataException($"{name}: {result}");
        }
        TurnRows(texture.Bytes, info.RowBytes);
        // The pages would see to that.
        if (apart) Renderer.SpreadEdges(texture.Pixels, info.Width, info.Height);
        return texture;
    }

    public static void WritePng(Texture texture, string path) => Write(texture, path, SKEncodedImageFormat.Png, 100);

    public static void WriteJpeg(Texture texture, string path, int quality = 92) =>
        Write(texture, path, SKEncodedImageFormat.Jpeg, quality);

    private static unsafe void Write(Texture texture, string path, SKEncodedImageFormat format, int quality)
    {
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var rows = texture.Bytes.ToArray();
        TurnRows(rows, info.RowBytes);
        fixed (byte* bytes = rows)
        {
            using var pixmap = new SKPixmap(info, (nint)bytes);
            using var file = File.Create(path);
            if (!pixmap.Encode(file, format, quality)) throw new IOException("can't write " + path);
        }
    }

    private static void TurnRows(Span<byte> bytes, int rowBytes)
    {
        Span<byte> row = new byte[rowBytes];
        for (int low = 0, high = bytes.Length - rowBytes; low < high; low += rowBytes, high -= rowBytes)
        {
            var a = bytes.Slice(low, rowBytes);
            var b = bytes.Slice(high, rowBytes);
            a.CopyTo(row);
            b.CopyTo(a);
            row.CopyTo(b);
        }
    }
}
