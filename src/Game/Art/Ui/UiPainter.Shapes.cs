using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Filled shapes. A colour may depend on the point; what it is worked out from comes along, so that no frame leaves garbage.
public sealed partial class UiPainter
{
    private const int MostCornerSteps = 10;

    /// <summary>Filled from the mean of the points.</summary>
    public void Fill(ReadOnlySpan<Vector2> pts, Color c) => Fill(pts, c, Mean(pts));

    public void Fill(ReadOnlySpan<Vector2> pts, Func<Vector2, Color> col) => Fill(pts, col, Mean(pts));

    public void Fill(ReadOnlySpan<Vector2> pts, Color c, Vector2 ctr) => Fill(pts, c, static (c, _) => c, ctr);

    public void Fill(ReadOnlySpan<Vector2> pts, Func<Vector2, Color> col, Vector2 ctr) => Fill(pts, col, static (col, p) => col(p), ctr);

    public void Fill<T>(ReadOnlySpan<Vector2> pts, T from, Func<T, Vector2, Color> col, Vector2 ctr)
    {
        if (pts.Length < 3) return;
        var centre = V(ctr, col(from, ctr));
        foreach (var p in pts) V(p, col(from, p));
        for (var i = 1; i < pts.Length; i++) Tri(centre, centre + i, centre + i + 1);
        Tri(centre, centre + pts.Length, centre + 1);
    }

    public void Rect(float x, float y, float w, float h, Color c)
    {
        var first = V(x, y, c);
        V(x + w, y, c);
        V(x + w, y + h, c);
        V(x, y + h, c);
        Tri(first, first + 1, first + 2);
        Tri(first, first + 2, first + 3);
    }

    /// <summary>The line lies half inside, half outside.</summary>
    public void StrokeRect(float x, float y, float w, float h, float lw, Color c)
    {
        var half = lw / 2;
        Rect(x - half, y - half, w + lw, lw, c);
        Rect(x - half, y + h - half, w + lw, lw, c);
        Rect(x - half, y + half, lw, h - lw, c);
        Rect(x + w - half, y + half, lw, h - lw, c);
    }

    public void Circle(float cx, float cy, float r, Color c)
    {
        if (!(r > 0)) return;
        var (n, half) = (Segs(r), Feather / 2);
        var centre = V(cx, cy, c);
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / n);
            V(cx + cos * (r - half), cy + sin * (r - half), c);
            V(cx + cos * (r + half), cy + sin * (r + half), Clear(c));
        }
        for (var i = 0; i < n; i++)
        {
            var (last, next) = (centre + 1 + 2 * i, centre + 1 + 2 * ((i + 1) % n));
            Tri(centre, last, next);
            Band(last, next);
        }
    }

    public void Ellipse(float cx, float cy, float rx, float ry, float rot, Color c)
    {
        Save();
        Translate(cx, cy);
        Rotate(rot);
        Scale(1, ry / MathF.Max(rx, 0.001f));
        Circle(0, 0, rx, c);
        Restore();
    }

    /// <summary>Clockwise from the right end of the upper edge.</summary>
    public static Vector2[] RoundRectPts(float x, float y, float w, float h, float r)
    {
        var points = new Vector2[4 * (CornerSteps(ref r, w, h) + 1)];
        RoundCorners(points, x, y, w, h, r);
        return points;
    }

    public void RoundRect(float x, float y, float w, float h, float r, Color c) => RoundRect(x, y, w, h, r, c, static (c, _) => c);

    public void RoundRect(float x, float y, float w, float h, float r, Func<Vector2, Color> col) =>
        RoundRect(x, y, w, h, r, col, static (col, p) => col(p));

    public void RoundRect<T>(float x, float y, float w, float h, float r, T from, Func<T, Vector2, Color> col)
    {
        Span<Vector2> points = stackalloc Vector2[4 * (MostCornerSteps + 1)];
        points = points[..(4 * (CornerSteps(ref r, w, h) + 1))];
        RoundCorners(points, x, y, w, h, r);
        Fill(points, from, col, new Vector2(x + w / 2, y + h / 2));
    }

    /// <summary>Fades from the inner to the outer radius.</summary>
    public void Glow(float cx, float cy, float r0, float r1, Color c)
    {
        if (r0 > 0) Circle(cx, cy, r0, c);
        var n = Segs(r1);
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / n);
            V(cx + cos * r0, cy + sin * r0, c);
            V(cx + cos * r1, cy + sin * r1, Clear(c));
        }
        var first = vh.Vertices.Length - 2 * n;
        for (var i = 0; i < n; i++) Band(first + 2 * i, first + 2 * ((i + 1) % n));
    }

    /// <summary>Between two pairs of an inner and an outer corner.</summary>
    private void Band(int last, int next)
    {
        Tri(last, last + 1, next + 1);
        Tri(last, next + 1, next);
    }

    private static int Segs(float r) => (int)Math.Clamp(MathF.Ceiling(r * 6 / 5), 12, 96);

    private static Vector2 Mean(ReadOnlySpan<Vector2> pts)
    {
        var sum = Vector2.Zero;
        foreach (var p in pts) sum += p;
        return sum / Math.Max(pts.Length, 1);
    }

    /// <summary>Fits the radius into the rectangle as well.</summary>
    private static int CornerSteps(ref float r, float w, float h)
    {
        r = MathF.Max(0, MathF.Min(r, MathF.Min(w, h) / 2));
        return (int)Math.Clamp(MathF.Ceiling(r / 2), 3, MostCornerSteps);
    }

    private static void RoundCorners(Span<Vector2> into, float x, float y, float w, float h, float r)
    {
        var steps = into.Length / 4 - 1;
        for (var i = 0; i < into.Length; i++)
        {
            var corner = i / (steps + 1);
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * (corner - 1 + (float)(i % (steps + 1)) / steps));
            into[i] = new Vector2((corner < 2 ? x + w - r : x + r) + r * cos, (corner is 1 or 2 ? y + h - r : y + r) + r * sin);
        }
    }
}
