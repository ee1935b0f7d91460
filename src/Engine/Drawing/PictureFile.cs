using SkiaSharp;

namespace Lampwarren.Engine.Drawing;

/// <summary>Reads and writes image files. Alpha isn't premultiplied.</summary>
public static class PictureFile
{
    public static Texture Read(string path, bool isSmooth = true, bool isKeptOffSharedPages = false)
    {
        using var stream = File.OpenRead(path);
        return Read(stream, Path.GetFileNameWithoutExtension(path), isSmooth, isKeptOffSharedPages);
    }

    public static unsafe Texture Read(Stream stream, string name, bool isSmooth = true, bool isKeptOffSharedPages = false)
    {
        using var codec = SKCodec.Create(stream) ?? throw new InvalidDataException(name + " is no picture");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var texture = new Texture(info.Width, info.Height, name) { IsSmooth = isSmooth, IsKeptOffSharedPages = isKeptOffSharedPages };
        fixed (byte* bytes = texture.Bytes)
        {
            var result = codec.GetPixels(info, (nint)bytes);
            if (result != SKCodecResult.Success) throw new InvalidDataException($"{name}: {result}");
        }
        // The first row of a picture file is the top one, that of a texture is the lowest.
        ReverseRows(texture.Bytes, info.RowBytes);
        // Give transparent pixels the colours of their neighbours, because smooth sampling would otherwise draw a dark rim. For textures on
        // the shared pages this happens during the upload.
        if (isKeptOffSharedPages) Renderer.SpreadColorsIntoTransparentPixels(texture.Pixels, info.Width, info.Height);
        return texture;
    }

    public static void WritePng(Texture texture, string path) => Write(texture, path, SKEncodedImageFormat.Png, quality: 100);

    public static void WriteJpeg(Texture texture, string path, int quality = 92) => Write(texture, path, SKEncodedImageFormat.Jpeg, quality);

    private static unsafe void Write(Texture texture, string path, SKEncodedImageFormat format, int quality)
    {
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = texture.Bytes.ToArray();
        // A texture begins with its lowest row, an image file with its highest one.
        ReverseRows(pixels, info.RowBytes);
        fixed (byte* bytes = pixels)
        {
            using var pixmap = new SKPixmap(info, (nint)bytes);
            using var file = File.Create(path);
            if (!pixmap.Encode(file, format, quality)) throw new IOException("can't write " + path);
        }
    }

    private static void ReverseRows(Span<byte> bytes, int rowBytes)
    {
        Span<byte> buffer = new byte[rowBytes];
        for (int low = 0, high = bytes.Length - rowBytes; low < high; low += rowBytes, high -= rowBytes)
        {
            var lowRow = bytes.Slice(low, rowBytes);
            var highRow = bytes.Slice(high, rowBytes);
            lowRow.CopyTo(buffer);
            highRow.CopyTo(lowRow);
            buffer.CopyTo(highRow);
        }
    }
}
