using SkiaSharp;

namespace Lampwarren.Content.Painting;

// Combines images: layers, mirrored halves and pasted pieces.
public sealed partial class Dots
{
    /// <summary>Number of pixels per unit of the painter's coordinates. It changes when the canvas is scaled.</summary>
    public float Zoom
    {
        get
        {
            var m = Canvas.TotalMatrix;
            return MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY);
        }
    }

    /// <summary>Paints shapes, but changes only pixels that are already painted. Use it for patches, stripes and bellies.</summary>
    public Dots PaintOnPainted(Action<Dots> paint)
    {
        var over = PaintOnNewImage(paint);
        return SetPixels(over.GetPaintedBounds(), (x, y) => over.IsPainted(x, y) && IsPainted(x, y) ? over[x, y].WithAlpha(255) : null);
    }

    /// <summary>
    /// Paints a limb or body on a layer of its own, shades it, and puts it on top. Pixels next to the layer get darker, so that it
    /// stands out from what is behind it.
    /// </summary>
    /// <param name="shadeWidth">Width of the lit and the shaded edge of the layer, in units. 0 leaves the layer flat.</param>
    /// <param name="edgeDarkness">How much darker the pixels next to the layer get, 0 to 1.</param>
    public Dots PaintLayer(Action<Dots> paint, int shadeWidth = 2, float edgeDarkness = .6f)
    {
        var over = PaintOnNewImage(paint);
        if (shadeWidth > 0) over.Shade(width: (int)MathF.Round(shadeWidth * Zoom));
        return SetPixels(EnlargeByOnePixel(over.GetPaintedBounds()), (x, y) => over.IsPainted(x, y) ? over[x, y]
            : IsPainted(x, y) && over.HasPaintedNeighbour(x, y) ? Palette.Mix(this[x, y], Palette.Ink, edgeDarkness)
            : null);
    }

    /// <summary>Paints with the origin moved to (x, y), and rotated and scaled there.</summary>
    public Dots PaintAt(float x, float y, float degrees, Action<Dots> paint, float scaleX = 1, float scaleY = 1)
    {
        Canvas.Save();
        Canvas.Translate(x, y);
        Canvas.RotateDegrees(degrees);
        Canvas.Scale(scaleX, scaleY);
        paint(this);
        Canvas.Restore();
        return this;
    }

    /// <summary>Paints the same shapes twice: as they are, and mirrored at the vertical axis.</summary>
    public Dots PaintMirrorPair(Action<Dots> paint)
    {
        paint(this);
        return PaintAt(0, 0, degrees: 0, paint, scaleX: -1);
    }

    /// <summary>Swaps left and right for everything that is painted afterwards. The light still comes from the upper left.</summary>
    public Dots MirrorFromNowOn(float canvasWidth, bool isNeeded = true)
    {
        if (!isNeeded) return this;
        Canvas.Translate(canvasWidth, 0);
        Canvas.Scale(-1, 1);
        return this;
    }

    /// <summary>Copies the left half to the right half, so that a front view is symmetrical to the pixel.</summary>
    public Dots MirrorLeftHalf()
    {
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width / 2; x++)
                dots[y * Width + Width - 1 - x] = dots[y * Width + x];
        return this;
    }

    /// <summary>Draws another image on this one without scaling it. Its upper left corner is placed at pixel (x, y).</summary>
    public Dots Paste(Dots other, int x, int y)
    {
        for (var j = Math.Max(0, -y); j < Math.Min(other.Height, Height - y); j++)
        {
            for (var i = Math.Max(0, -x); i < Math.Min(other.Width, Width - x); i++)
            {
                var top = other.dots[j * other.Width + i];
                if (GetAlpha(top) == 0) continue;
                ref var under = ref dots[(y + j) * Width + x + i];
                var hidesPixelBelow = GetAlpha(top) == 255 || GetAlpha(under) == 0;
                under = hidesPixelBelow ? top : ToPixel(Palette.BlendOver(ToColour(top), ToColour(under)));
            }
        }
        return this;
    }

    /// <summary>Draws a finished picture without scaling it. Its pivot is placed at (x, y) in the painter's coordinates.</summary>
    public Dots PasteAtPivot(Picture piece, float x, float y)
    {
        var at = Canvas.TotalMatrix.MapPoint(x, y);
        return Paste(piece.Art, (int)MathF.Round(at.X - piece.PivotX * piece.Scale), (int)MathF.Round(at.Y - piece.PivotY * piece.Scale));
    }

    public Dots Crop(int x, int y, int w, int h) => new Dots(w, h).Paste(this, -x, -y);

    /// <summary>Returns the smallest box that contains all painted pixels, or one pixel if nothing is painted.</summary>
    public SKRectI GetPaintedBounds()
    {
        var (left, top, right, bottom) = (Width, Height, 0, 0);
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                if (GetAlpha(dots[y * Width + x]) == 0) continue;
                left = Math.Min(left, x);
                top = Math.Min(top, y);
                right = Math.Max(right, x + 1);
                bottom = y + 1;
            }
        }
        return right == 0 ? new SKRectI(0, 0, 1, 1) : new SKRectI(left, top, right, bottom);
    }

    private static SKRectI EnlargeByOnePixel(SKRectI box) => new(box.Left - 1, box.Top - 1, box.Right + 1, box.Bottom + 1);

    /// <summary>Paints on a new image of the same size and with the same canvas transformation.</summary>
    private Dots PaintOnNewImage(Action<Dots> paint)
    {
        var other = new Dots(Width, Height);
        other.Canvas.SetMatrix(Canvas.TotalMatrix);
        paint(other);
        return other;
    }
}
