using SkiaSharp;

namespace Lampwarren.Content.Painting;

// Basic shapes. All of them follow the canvas's transformation and return the image, so that calls can be chained.
public sealed partial class Dots
{
    /// <summary>An ellipse that still looks round when it is only a few pixels wide.</summary>
    public Dots Oval(float cx, float cy, float rx, float ry, SKColor colour, float degrees = 0)
    {
        // The ellipse is a polygon. A multiple of four corners makes it symmetrical. They are shifted by half a step,
        // so that each end of the ellipse is a short edge instead of a pointed corner.
        var corners = Math.Max(24, (int)MathF.Max(rx, ry) / 4 * 4);
        var (tiltSin, tiltCos) = MathF.SinCos(degrees * MathF.PI / 180);
        Span<float> xy = stackalloc float[corners * 2];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / corners);
            xy[2 * i] = cx + rx * cos * tiltCos - ry * sin * tiltSin;
            xy[2 * i + 1] = cy + rx * cos * tiltSin + ry * sin * tiltCos;
        }
        return Polygon(colour, xy);
    }

    public Dots Rect(float x, float y, float w, float h, SKColor colour)
    {
        using var paint = CreatePaint(colour);
        Canvas.DrawRect(x, y, w, h, paint);
        return this;
    }

    /// <summary>Fills a shape that is written like the path of an SVG file.</summary>
    public Dots Path(SKColor colour, string outline)
    {
        using var path = SKPath.ParseSvgPathData(outline) ?? throw new FormatException("not a path: " + outline);
        using var paint = CreatePaint(colour);
        Canvas.DrawPath(path, paint);
        return this;
    }

    public Dots Polygon(SKColor colour, params ReadOnlySpan<float> xy)
    {
        using var path = CreatePath(xy, closed: true);
        using var paint = CreatePaint(colour);
        Canvas.DrawPath(path, paint);
        return this;
    }

    /// <summary>A line through the given points, with round ends and joints.</summary>
    public Dots Line(SKColor colour, float width, params ReadOnlySpan<float> xy)
    {
        using var path = CreatePath(xy, closed: false);
        using var paint = CreatePaint(colour);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        Canvas.DrawPath(path, paint);
        return this;
    }

    /// <summary>A star with the given number of points. The first one points up.</summary>
    public Dots Star(float cx, float cy, float radius, SKColor colour, int points = 5, float innerShare = .45f, float degrees = 0)
    {
        Span<float> xy = stackalloc float[points * 4];
        for (var i = 0; i < points * 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points + degrees * MathF.PI / 180);
            var r = i % 2 == 0 ? radius : radius * innerShare;
            (xy[2 * i], xy[2 * i + 1]) = (cx + r * sin, cy - r * cos);
        }
        return Polygon(colour, xy);
    }

    public Dots Ring(float cx, float cy, float r, SKColor colour, float width = 1)
    {
        // The circle is a polygon. The line ends at the corner with which it begins.
        const int corners = 16;
        Span<float> xy = stackalloc float[2 * (corners + 1)];
        for (var i = 0; i <= corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            (xy[2 * i], xy[2 * i + 1]) = (cx + r * cos, cy + r * sin);
        }
        return Line(colour, width, xy);
    }

    /// <summary>Makes a shape transparent again, for example the opening of a hood.</summary>
    public Dots CutHole(string outline)
    {
        using var path = SKPath.ParseSvgPathData(outline) ?? throw new FormatException("not a path: " + outline);
        using var clear = CreatePaint(SKColors.Black);
        clear.BlendMode = SKBlendMode.Clear;
        Canvas.DrawPath(path, clear);
        return this;
    }

    /// <summary>
    /// Sets pixels from text: one letter is one pixel, and a slash or line break begins the next row. Letters without a colour leave
    /// their pixel as it is.
    /// </summary>
    public Dots SetPixelsFromText(int x, int y, string rows, params ReadOnlySpan<(char Letter, SKColor Colour)> colours)
    {
        var left = x;
        foreach (var letter in rows)
        {
            if (letter is '/' or '\n') (x, y) = (left, y + 1);
            else
            {
                foreach (var c in colours)
                    if (c.Letter == letter) this[x, y] = c.Colour;
                x++;
            }
        }
        return this;
    }

    private static SKPaint CreatePaint(SKColor c) => new() { Color = c, IsAntialias = false };

    private static SKPath CreatePath(ReadOnlySpan<float> xy, bool closed)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(xy[0], xy[1]);
        for (var i = 2; i < xy.Length; i += 2) path.LineTo(xy[i], xy[i + 1]);
        if (closed) path.Close();
        return path.Detach();
    }
}
