using SkiaSharp;

namespace Lampwarren.Content.Painting;

// The shapes that everything is made of. All follow the canvas and give the picture back, so that they can be chained.
public sealed partial class Dots
{
    /// <summary>An oval that keeps round corners even when it is only a few dots wide.</summary>
    public Dots Oval(float cx, float cy, float rx, float ry, SKColor c, float degrees = 0)
    {
        var corners = Math.Max(24, (int)MathF.Max(rx, ry) & ~3);
        var (tiltSin, tiltCos) = MathF.SinCos(degrees * MathF.PI / 180);
        Span<float> xy = stackalloc float[corners * 2];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / corners);
            xy[2 * i] = cx + rx * cos * tiltCos - ry * sin * tiltSin;
            xy[2 * i + 1] = cy + rx * cos * tiltSin + ry * sin * tiltCos;
        }
        return Poly(c, xy);
    }

    public Dots Rect(float x, float y, float w, float h, SKColor c)
    {
        using var paint = Fill(c);
        C.DrawRect(x, y, w, h, paint);
        return this;
    }

    /// <summary>Any outline, written like the path of an SVG file.</summary>
    public Dots Path(SKColor c, string outline)
    {
        using var path = SKPath.ParseSvgPathData(outline) ?? throw new FormatException("not a path: " + outline);
        using var paint = Fill(c);
        C.DrawPath(path, paint);
        return this;
    }

    public Dots Poly(SKColor c, params ReadOnlySpan<float> xy)
    {
        using var path = Corners(xy, true);
        using var paint = Fill(c);
        C.DrawPath(path, paint);
        return this;
    }

    /// <summary>A line through the points with round ends and joints.</summary>
    public Dots Line(SKColor c, float width, params ReadOnlySpan<float> xy)
    {
        using var path = Corners(xy, false);
        using var paint = Fill(c);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        C.DrawPath(path, paint);
        return this;
    }

    /// <summary>A star or burst with the given number of points, the first one up.</summary>
    public Dots Star(float cx, float cy, float outer, SKColor c, int points = 5, float inner = .45f, float degrees = 0)
    {
        Span<float> xy = stackalloc float[points * 4];
        for (var i = 0; i < points * 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points + degrees * MathF.PI / 180);
            var r = i % 2 == 0 ? outer : outer * inner;
            (xy[2 * i], xy[2 * i + 1]) = (cx + r * sin, cy - r * cos);
        }
        return Poly(c, xy);
    }

    /// <summary>A thin circle.</summary>
    public Dots Ring(float cx, float cy, float r, SKColor c, float width = 1)
    {
        Span<float> xy = stackalloc float[34];
        for (var i = 0; i < 17; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            (xy[2 * i], xy[2 * i + 1]) = (cx + r * cos, cy + r * sin);
        }
        return Line(c, width, xy);
    }

    /// <summary>Takes a shape out of what is painted so far: a hood's opening, a ring's middle.</summary>
    public Dots Hole(string outline)
    {
        using var path = SKPath.ParseSvgPathData(outline) ?? throw new FormatException("not a path: " + outline);
        using var clear = Fill(SKColors.Black);
        clear.BlendMode = SKBlendMode.Clear;
        C.DrawPath(path, clear);
        return this;
    }

    /// <summary>Dots given as text, one letter a dot, a row for each line or slash; letters without a colour stay clear.</summary>
    public Dots Bits(int x, int y, string rows, params ReadOnlySpan<(char Letter, SKColor Colour)> colours)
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

    private static SKPaint Fill(SKColor c) => new() { Color = c, IsAntialias = false };

    private static SKPath Corners(ReadOnlySpan<float> xy, bool closed)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(xy[0], xy[1]);
        for (var i = 2; i < xy.Length; i += 2) path.LineTo(xy[i], xy[i + 1]);
        if (closed) path.Close();
        return path.Detach();
    }
}
