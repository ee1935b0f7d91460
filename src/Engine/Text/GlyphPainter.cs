using Lampwarren.Engine.Drawing;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>Paints the images of glyphs, one at a time. The font's hinting isn't used, so that each letter fits exactly into its outline.</summary>
internal sealed class GlyphPainter
{
    // How much thicker large bold letters are than in their font, in ems.
    private const float ThickeningInEms = 1 / 36f;

    // Paints white letters. They get their colour when they are drawn on the screen.
    private readonly SKPaint brush = new()
    {
        IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
    };

    // The glyph that was painted last. The bitmap grows when a glyph needs more space.
    private SKBitmap bitmap;
    private SKCanvas canvas;

    public GlyphPainter()
    {
        bitmap = new SKBitmap(new SKImageInfo(128, 128, SKColorType.Alpha8));
        canvas = new SKCanvas(bitmap);
    }

    /// <summary>Paints the glyph. Returns the painted area in pixels relative to the glyph's origin on the baseline, y up.</summary>
    public Rect PaintAndGetAreaFromOriginPx(in GlyphKey key)
    {
        var size = key.SizePx;
        using var path = key.Glyph.Face.GetOutline(key.Glyph.Id, size);
        if (path == null || path.IsEmpty) return default;
        // Half of a stroke is inside of the letter's edge, so it must be twice as wide as the outline. Large bold letters get a thin stroke, too.
        var stroke = key.OutlineWidthPx * 2 + (key.IsExtraBold ? size * ThickeningInEms : 0);
        // The letter may begin between two pixels. This is its distance from the left pixel.
        var shift = key.ShiftRightPx;
        var bounds = path.TightBounds;
        // The area includes a clear border of one pixel.
        var left = (int)MathF.Floor(bounds.Left - stroke / 2 + shift) - 1;
        var top = (int)MathF.Floor(bounds.Top - stroke / 2) - 1;
        var right = (int)MathF.Ceiling(bounds.Right + stroke / 2 + shift) + 1;
        var bottom = (int)MathF.Ceiling(bounds.Bottom + stroke / 2) + 1;
        EnsureBitmapSize(right - left, bottom - top);
        canvas.Clear(SKColors.Transparent);
        canvas.Save();
        canvas.Translate(shift - left, -top);
        brush.Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        brush.StrokeWidth = stroke;
        canvas.DrawPath(path, brush);
        canvas.Restore();
        // Until here, y pointed down. In the result, it points up.
        return new Rect(left, -bottom, right - left, bottom - top);
    }

    /// <summary>Copies the last painted glyph to a texture.</summary>
    public void CopyTo(Texture texture, int x, int y, int width, int height)
    {
        var from = bitmap.GetPixelSpan();
        // The rows of a texture begin at the bottom, those of the bitmap at the top.
        for (var row = 0; row < height; row++)
        {
            var line = from.Slice((height - 1 - row) * bitmap.RowBytes, width);
            var to = texture.Pixels.Slice((y + row) * texture.Width + x, width);
            for (var i = 0; i < width; i++) to[i] = new Pixel(255, 255, 255, line[i]);
        }
        texture.MarkChanged(x, y, width, height);
    }

    private void EnsureBitmapSize(int width, int height)
    {
        if (width <= bitmap.Width && height <= bitmap.Height) return;
        width = Math.Max(width, bitmap.Width * 2);
        height = Math.Max(height, bitmap.Height * 2);
        canvas.Dispose();
        bitmap.Dispose();
        bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8));
        canvas = new SKCanvas(bitmap);
    }
}
