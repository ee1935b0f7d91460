using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Bands, rings and lines.
public sealed partial class UiPainter
{
    private const float AlmostFull = MathF.Tau - 0.001f;

    public void Arc(float cx, float cy, float rr, float w, float a0, float a1, Color c) =>
        Arc(cx, cy, rr, w, a0, a1, c, static (c, _, _) => c);

    public void Arc(float cx, float cy, float rr, float w, float a0, float a1, Func<float, Vector2, Color> col) =>
        Arc(cx, cy, rr, w, a0, a1, col, static (col, a, p) => col(a, p));

    /// <summary>A part of a ring around a radius, coloured by the angle and the point on that radius.</summary>
    public void Arc<T>(float cx, float cy, float rr, float w, float a0, float a1, T from, Func<T, float, Vector2, Color> col)
    {
        if (!(rr > 0 && w > 0)) return;
        var span = a1 - a0;
        var steps = Math.Max((int)MathF.Ceiling(MathF.Abs(span) * Segs(rr + w) / MathF.Tau), 4);
        // A full circle ends on the row it began with.
        var rows = MathF.Abs(span) >= AlmostFull ? steps : steps + 1;
        var (half, soft) = (w / 2, Feather / 2);
        var first = vh.Vertices.Length;
        for (var i = 0; i < rows; i++)
        {
            var angle = a0 + span * i / steps;
            var (sin, cos) = MathF.SinCos(angle);
            var c = col(from, angle, new Vector2(cx + cos * rr, cy + sin * rr));
            Row(rr - half - soft, Clear(c));
            Row(rr - half + soft, c);
            Row(rr + half - soft, c);
            Row(rr + half + soft, Clear(c));

            void Row(float r, Color shade) => V(cx + cos * r, cy + sin * r, shade);
        }
        for (var i = 0; i < steps; i++)
            for (var q = 0; q < 3; q++)
            {
                var (here, next) = (first + 4 * i + q, first + 4 * ((i + 1) % rows) + q);
                Tri(here, here + 1, next + 1);
                Tri(here, next + 1, next);
            }
    }

    public void StrokeCircle(float cx, float cy, float rr, float w, Color c) => Arc(cx, cy, rr, w, 0, MathF.Tau, c);

    /// <summary>Lies just outside the radius.</summary>
    public void Ring(float cx, float cy, float r, float w, Color c) => StrokeCircle(cx, cy, r + w / 2 - 1, w, c);

    public void Ring(float cx, float cy, float r, float w, Func<float, Vector2, Color> col) => Arc(cx, cy, r + w / 2 - 1, w, 0, MathF.Tau, col);

    public void Ring<T>(float cx, float cy, float r, float w, T from, Func<T, float, Vector2, Color> col) =>
        Arc(cx, cy, r + w / 2 - 1, w, 0, MathF.Tau, from, col);

    /// <summary>A line through the points; round joints fill the corners, open ends stay square.</summary>
    public void Stroke(ReadOnlySpan<Vector2> pts, float w, Color c, bool closed = false, bool round = true)
    {
        if (pts.Length < 2) return;
        for (var i = 1; i < pts.Length; i++) Line(pts[i - 1], pts[i], w, c);
        if (closed) Line(pts[^1], pts[0], w, c);
        if (!round) return;
        foreach (var joint in closed ? pts : pts[1..^1]) Circle(joint.X, joint.Y, w / 2, c);
    }

    public void Line(Vector2 a, Vector2 b, float w, Color c) => Line(a, b, w, c, c);

    public void Line(Vector2 a, Vector2 b, float w, Color ca, Color cb)
    {
        var way = b - a;
        var length = way.Length();
        if (length < 0.0001f) return;
        var side = w / 2 / length * new Vector2(-way.Y, way.X);
        var first = V(a + side, ca);
        V(b + side, cb);
        V(b - side, cb);
        V(a - side, ca);
        Tri(first, first + 1, first + 2);
        Tri(first, first + 2, first + 3);
    }

    /// <summary>Adds a curve with one control point, without its first point.</summary>
    public static void Quad(List<Vector2> into, Vector2 p0, Vector2 c, Vector2 p1, int n = 8)
    {
        for (var i = 1; i <= n; i++)
        {
            var (t, u) = ((float)i / n, 1 - (float)i / n);
            into.Add(u * u * p0 + 2 * u * t * c + t * t * p1);
        }
    }

    /// <summary>With two control points.</summary>
    public static void Cubic(List<Vector2> into, Vector2 p0, Vector2 c0, Vector2 c1, Vector2 p1, int n = 10)
    {
        for (var i = 1; i <= n; i++)
        {
            var (t, u) = ((float)i / n, 1 - (float)i / n);
            into.Add(u * u * u * p0 + 3 * u * u * t * c0 + 3 * u * t * t * c1 + t * t * t * p1);
        }
    }
}
