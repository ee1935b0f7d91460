using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>
/// A pixel-art image. Painters draw vector shapes on it without smoothing, then shade and outline it as a whole. All sprites of the
/// game are painted with it. The y axis points down.
/// </summary>
public sealed partial class Dots
{
    private readonly uint[] dots;
    private SKCanvas? canvas;

    public Dots(int width, int height)
    {
        (Width, Height) = (width, height);
        dots = GC.AllocateArray<uint>(width * height, true);
    }

    /// <summary>Creates an empty image. Shapes on it are measured in units too, not in pixels.</summary>
    public static Dots CreateScaled(float widthUnits, float heightUnits, float pixelsPerUnit = 1)
    {
        var d = new Dots((int)MathF.Ceiling(widthUnits * pixelsPerUnit), (int)MathF.Ceiling(heightUnits * pixelsPerUnit));
        d.Canvas.Scale(pixelsPerUnit);
        return d;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The canvas that shapes are painted on. Transform or clip it to change whatever is painted next.</summary>
    public SKCanvas Canvas
    {
        get
        {
            if (canvas != null) return canvas;
            using var bitmap = new SKBitmap();
            var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            // The last argument keeps the pixels in memory as long as Skia may write to them.
            bitmap.InstallPixels(info, Marshal.UnsafeAddrOfPinnedArrayElement(dots, 0), info.RowBytes, static (_, _) => { }, dots);
            return canvas = new SKCanvas(bitmap);
        }
    }

    /// <summary>The pixels as red, green, blue and alpha bytes, top row first.</summary>
    public ReadOnlySpan<byte> Bytes => MemoryMarshal.AsBytes(dots.AsSpan());

    /// <summary>A single pixel; the canvas's transformation doesn't apply. Outside of the image, pixels are transparent and can't be set.</summary>
    public SKColor this[int x, int y]
    {
        get => Contains(x, y) ? ToColour(dots[y * Width + x]) : SKColors.Empty;
        set
        {
            if (Contains(x, y)) dots[y * Width + x] = ToPixel(value);
        }
    }

    /// <summary>Returns whether the pixel is painted, even if only faintly.</summary>
    public bool IsPainted(int x, int y) => Contains(x, y) && GetAlpha(dots[y * Width + x]) != 0;

    /// <summary>Returns a copy that a canvas can draw rotated, scaled or blended. <see cref="Paste"/> can't do that.</summary>
    public SKImage ToImage() => SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), Bytes, Width * 4);

    public Dots Copy()
    {
        var copy = new Dots(Width, Height);
        dots.CopyTo(copy.dots, 0);
        return copy;
    }

    /// <summary>Calls a function for each pixel and sets the colour that it returns. Null leaves the pixel as it is.</summary>
    public Dots SetPixels(Func<int, int, SKColor?> colour) => SetPixels(new SKRectI(0, 0, Width, Height), colour);

    private Dots SetPixels(SKRectI box, Func<int, int, SKColor?> colour)
    {
        for (var y = Math.Max(box.Top, 0); y < Math.Min(box.Bottom, Height); y++)
            for (var x = Math.Max(box.Left, 0); x < Math.Min(box.Right, Width); x++)
                if (colour(x, y) is { } c) dots[y * Width + x] = ToPixel(c);
        return this;
    }

    private bool Contains(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    private static uint GetAlpha(uint dot) => dot >> 24;

    private static uint ToPixel(SKColor c) => (uint)(c.Alpha << 24 | c.Blue << 16 | c.Green << 8 | c.Red);

    private static SKColor ToColour(uint dot) => new((byte)dot, (byte)(dot >> 8), (byte)(dot >> 16), (byte)(dot >> 24));
}
