using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>
/// A small picture painted from vector shapes without smoothing, one dot at a time, then shaded and outlined as a whole.
/// Every picture of the game is made of these dots; in the field one dot is two design pixels. Rows run downwards.
/// </summary>
public sealed partial class Dots
{
    private readonly uint[] dots;
    private SKCanvas? canvas;

    public Dots(int width, int height)
    {
        (W, H) = (width, height);
        dots = GC.AllocateArray<uint>(width * height, true);
    }

    /// <summary>An empty picture for shapes given in w × h units, painted with k dots to the unit.</summary>
    public static Dots Sized(float w, float h, float k = 1)
    {
        var d = new Dots((int)MathF.Ceiling(w * k), (int)MathF.Ceiling(h * k));
        d.C.Scale(k);
        return d;
    }

    public int W { get; }
    public int H { get; }

    /// <summary>For moving, turning, scaling and clipping what is painted next.</summary>
    public SKCanvas C
    {
        get
        {
            if (canvas != null) return canvas;
            using var bitmap = new SKBitmap();
            var info = new SKImageInfo(W, H, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            // The context keeps the dots alive for as long as the native side may write to them.
            bitmap.InstallPixels(info, Marshal.UnsafeAddrOfPinnedArrayElement(dots, 0), info.RowBytes, static (_, _) => { }, dots);
            return canvas = new SKCanvas(bitmap);
        }
    }

    /// <summary>The dots as red, green, blue, alpha bytes, top row first.</summary>
    public ReadOnlySpan<byte> Bytes => MemoryMarshal.AsBytes(dots.AsSpan());

    /// <summary>One dot, untouched by what the canvas does. Outside the picture all is clear and nothing is kept.</summary>
    public SKColor this[int x, int y]
    {
        get => Holds(x, y) ? Colour(dots[y * W + x]) : SKColors.Empty;
        set
        {
            if (Holds(x, y)) dots[y * W + x] = Code(value);
        }
    }

    /// <summary>Whether there is paint at a place.</summary>
    public bool Full(int x, int y) => Holds(x, y) && dots[y * W + x] >> 24 != 0;

    /// <summary>For drawing on a canvas in ways that <see cref="Lay"/> can't: turned, scaled, blended.</summary>
    public SKImage ToImage() =>
        SKImage.FromPixelCopy(new SKImageInfo(W, H, SKColorType.Rgba8888, SKAlphaType.Unpremul), Bytes, W * 4);

    /// <summary>An untouched copy.</summary>
    public Dots Copy()
    {
        var copy = new Dots(W, H);
        dots.CopyTo(copy.dots, 0);
        return copy;
    }

    /// <summary>Colours dot by dot; no colour leaves a dot as it is.</summary>
    public Dots Each(Func<int, int, SKColor?> colour) => Each(new SKRectI(0, 0, W, H), colour);

    private Dots Each(SKRectI box, Func<int, int, SKColor?> colour)
    {
        for (var y = Math.Max(box.Top, 0); y < Math.Min(box.Bottom, H); y++)
            for (var x = Math.Max(box.Left, 0); x < Math.Min(box.Right, W); x++)
                if (colour(x, y) is { } c) dots[y * W + x] = Code(c);
        return this;
    }

    private bool Holds(int x, int y) => (uint)x < (uint)W && (uint)y < (uint)H;

    private static uint Code(SKColor c) => (uint)(c.Alpha << 24 | c.Blue << 16 | c.Green << 8 | c.Red);

    private static SKColor Colour(uint dot) => new((byte)dot, (byte)(dot >> 8), (byte)(dot >> 16), (byte)(dot >> 24));
}
