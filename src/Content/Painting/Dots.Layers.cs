using SkiaSharp;

namespace Lampwarren.Content.Painting;

// Combines images: layers, mirrored halves and pasted pieces.
public sealed partial class Dots
{
    /// <summary>Number of pixels per painter's unit under the canvas's present scale.</summary>
    public float Zoom
    {
        get
        {
            var m = C.TotalMatrix;
            return MathF.Sqrt(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY);
        }
    }

    /// <summary>Paints only over pixels that are already painted. For patches, stripes and bellies.</summary>
    public Dots Inside(Action<Dots> paint)
    {
        var over = Beside(paint);
        return Each(over.Bounds(), (x, y) => over.Full(x, y) && Full(x, y) ? over[x, y].WithAlpha(255) : null);
    }

    /// <summary>
    /// Paints a limb or body on a layer of its own, shades it, and puts it on top. Pixels next to the layer get darker, so that it
    /// stands out from what is behind it.
    /// </summary>
    /// <param name="seam">How much darker these pixels get, 0 to 1.</param>
    public Dots Layer(Action<Dots> paint, int depth = 2, float seam = .6f)
    {
        var over = Beside(paint);
        if (depth > 0) over.Shade((int)MathF.Round(depth * Zoom));
        return Each(Around(over.Bounds()), (x, y) => over.Full(x, y) ? over[x, y]
            : Full(x, y) && over.Touches(x, y) ? Palette.Mix(this[x, y], Palette.Ink, seam)
            : null);
    }

    /// <summary>Paints with the origin moved to (x, y), and rotated and scaled there.</summary>
    public Dots Placed(float x, float y, float degrees, Action<Dots> paint, float sx = 1, float sy = 1)
    {
        C.Save();
        C.Translate(x, y);
        C.RotateDegrees(degrees);
        C.Scale(sx, sy);
        paint(this);
        C.Restore();
        return this;
    }

    /// <summary>Paints the same shapes twice: as they are, and mirrored at the vertical axis.</summary>
    public Dots Twin(Action<Dots> paint)
    {
        paint(this);
        return Placed(0, 0, 0, paint, -1);
    }

    /// <summary>Swaps left and right for everything that is painted afterwards. Shading still comes from the upper left.</summary>
    public Dots Mirror(float width, bool on = true)
    {
        if (!on) return this;
        C.Translate(width, 0);
        C.Scale(-1, 1);
        return this;
    }

    /// <summary>Copies the left half to the right half, so that a front view is symmetrical to the pixel.</summary>
    public Dots Even()
    {
        for (var y = 0; y < H; y++)
            for (var x = 0; x < W / 2; x++)
                dots[y * W + W - 1 - x] = dots[y * W + x];
        return this;
    }

    /// <summary>Draws another image on this one, pixel on pixel, with its upper left corner at pixel (x, y).</summary>
    public Dots Lay(Dots other, int x, int y)
    {
        for (var j = Math.Max(0, -y); j < Math.Min(other.H, H - y); j++)
        {
            for (var i = Math.Max(0, -x); i < Math.Min(other.W, W - x); i++)
            {
                var top = other.dots[j * other.W + i];
                if (top >> 24 == 0) continue;
                ref var under = ref dots[(y + j) * W + x + i];
                under = top >> 24 == 255 || under >> 24 == 0 ? top : Code(Palette.Over(Colour(top), Colour(under)));
            }
        }
        return this;
    }

    /// <summary>Draws a piece with its pivot at (x, y) in painter's units, pixel on pixel.</summary>
    public Dots Stamp(Picture piece, float x, float y)
    {
        var at = C.TotalMatrix.MapPoint(x, y);
        return Lay(piece.Art, (int)MathF.Round(at.X - piece.X * piece.Scale), (int)MathF.Round(at.Y - piece.Y * piece.Scale));
    }

    /// <summary>Returns a part of the image as a new image.</summary>
    public Dots Cut(int x, int y, int w, int h) => new Dots(w, h).Lay(this, -x, -y);

    /// <summary>Returns the smallest box that contains all painted pixels, or one pixel if nothing is painted.</summary>
    public SKRectI Bounds()
    {
        var (left, top, right, bottom) = (W, H, 0, 0);
        for (var y = 0; y < H; y++)
        {
            for (var x = 0; x < W; x++)
            {
                if (dots[y * W + x] >> 24 == 0) continue;
                left = Math.Min(left, x);
                top = Math.Min(top, y);
                right = Math.Max(right, x + 1);
                bottom = y + 1;
            }
        }
        return right == 0 ? new SKRectI(0, 0, 1, 1) : new SKRectI(left, top, right, bottom);
    }

    private static SKRectI Around(SKRectI box) => new(box.Left - 1, box.Top - 1, box.Right + 1, box.Bottom + 1);

    /// <summary>Paints on a new image of the same size and with the same canvas transformation.</summary>
    private Dots Beside(Action<Dots> paint)
    {
        var other = new Dots(W, H);
        other.C.SetMatrix(C.TotalMatrix);
        paint(other);
        return other;
    }
}
