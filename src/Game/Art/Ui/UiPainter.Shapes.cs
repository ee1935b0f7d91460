using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Filled shapes. "getColor" returns the colour of a point. It is called with "argument", so that it can be a static lambda, which allocates
// no memory in each frame.
public sealed partial class UiPainter
{
    private const int MaxSegmentsPerCorner = 10;

    /// <summary>Fills a polygon. All of its corners must be visible from the centre, which is the mean of the points by default.</summary>
    public void Fill(ReadOnlySpan<Vector2> points, Color color) => Fill(points, color, GetMean(points));

    public void Fill(ReadOnlySpan<Vector2> points, Func<Vector2, Color> getColor) => Fill(points, getColor, GetMean(points));

    public void Fill(ReadOnlySpan<Vector2> points, Color color, Vector2 centre) => Fill(points, color, static (c, _) => c, centre);

    public void Fill(ReadOnlySpan<Vector2> points, Func<Vector2, Color> getColor, Vector2 centre) =>
        Fill(points, getColor, static (getColor, p) => getColor(p), centre);

    public void Fill<T>(ReadOnlySpan<Vector2> points, T argument, Func<T, Vector2, Color> getColor, Vector2 centre)
    {
        if (points.Length < 3) return;
        var first = AddVertex(centre, getColor(argument, centre));
        foreach (var p in points) AddVertex(p, getColor(argument, p));
        for (var i = 1; i < points.Length; i++) AddTriangle(first, first + i, first + i + 1);
        AddTriangle(first, first + points.Length, first + 1);
    }

    public void Rect(float x, float y, float w, float h, Color color)
    {
        var first = AddVertex(x, y, color);
        AddVertex(x + w, y, color);
        AddVertex(x + w, y + h, color);
        AddVertex(x, y + h, color);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Draws the outline of a rectangle. Half of the line is inside, half outside.</summary>
    public void StrokeRect(float x, float y, float w, float h, float lineWidth, Color color)
    {
        var half = lineWidth / 2;
        Rect(x - half, y - half, w + lineWidth, lineWidth, color);
        Rect(x - half, y + h - half, w + lineWidth, lineWidth, color);
        Rect(x - half, y + half, lineWidth, h - lineWidth, color);
        Rect(x + w - half, y + half, lineWidth, h - lineWidth, color);
    }

    public void Circle(float cx, float cy, float radius, Color color)
    {
        if (!(radius > 0)) return;
        var (segments, halfEdge) = (GetCircleSegmentCount(radius), SoftEdgeWidth / 2);
        var centre = AddVertex(cx, cy, color);
        // An inner ring of vertices and a transparent outer one. The colour fades out between them.
        for (var i = 0; i < segments; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / segments);
            AddVertex(cx + cos * (radius - halfEdge), cy + sin * (radius - halfEdge), color);
            AddVertex(cx + cos * (radius + halfEdge), cy + sin * (radius + halfEdge), MakeTransparent(color));
        }
        for (var i = 0; i < segments; i++)
        {
            var (here, next) = (centre + 1 + 2 * i, centre + 1 + 2 * ((i + 1) % segments));
            AddTriangle(centre, here, next);
            AddRingSection(here, next);
        }
    }

    public void Ellipse(float cx, float cy, float rx, float ry, float rotation, Color color)
    {
        Save();
        Translate(cx, cy);
        Rotate(rotation);
        Scale(1, ry / MathF.Max(rx, 0.001f));
        Circle(0, 0, rx, color);
        Restore();
    }

    /// <summary>Returns the outline of a rectangle with round corners, clockwise from the right end of its upper edge.</summary>
    public static Vector2[] RoundRectPts(float x, float y, float w, float h, float radius)
    {
        radius = LimitCornerRadius(radius, w, h);
        var points = new Vector2[GetRoundRectPointCount(radius)];
        WriteRoundRectPoints(points, x, y, w, h, radius);
        return points;
    }

    public void RoundRect(float x, float y, float w, float h, float radius, Color color) => RoundRect(x, y, w, h, radius, color, static (c, _) => c);

    public void RoundRect(float x, float y, float w, float h, float radius, Func<Vector2, Color> getColor) =>
        RoundRect(x, y, w, h, radius, getColor, static (getColor, p) => getColor(p));

    public void RoundRect<T>(float x, float y, float w, float h, float radius, T argument, Func<T, Vector2, Color> getColor)
    {
        radius = LimitCornerRadius(radius, w, h);
        Span<Vector2> points = stackalloc Vector2[4 * (MaxSegmentsPerCorner + 1)];
        points = points[..GetRoundRectPointCount(radius)];
        WriteRoundRectPoints(points, x, y, w, h, radius);
        Fill(points, argument, getColor, new Vector2(x + w / 2, y + h / 2));
    }

    /// <summary>Draws a disc that fades out between the inner and the outer radius.</summary>
    public void Glow(float cx, float cy, float innerRadius, float outerRadius, Color color)
    {
        if (innerRadius > 0) Circle(cx, cy, innerRadius, color);
        var segments = GetCircleSegmentCount(outerRadius);
        // Around the disc, add two vertices for each segment: one at the inner radius, and a transparent one at the outer radius.
        for (var i = 0; i < segments; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / segments);
            AddVertex(cx + cos * innerRadius, cy + sin * innerRadius, color);
            AddVertex(cx + cos * outerRadius, cy + sin * outerRadius, MakeTransparent(color));
        }
        var first = mesh.Vertices.Length - 2 * segments;
        for (var i = 0; i < segments; i++) AddRingSection(first + 2 * i, first + 2 * ((i + 1) % segments));
    }

    /// <summary>Fills the area between two pairs of vertices. Each pair is an inner vertex and the outer one that follows it.</summary>
    private void AddRingSection(int innerVertex, int nextInnerVertex)
    {
        AddTriangle(innerVertex, innerVertex + 1, nextInnerVertex + 1);
        AddTriangle(innerVertex, nextInnerVertex + 1, nextInnerVertex);
    }

    private static int GetCircleSegmentCount(float radius) => (int)Math.Clamp(MathF.Ceiling(radius * 6 / 5), 12, 96);

    private static Vector2 GetMean(ReadOnlySpan<Vector2> points)
    {
        var sum = Vector2.Zero;
        foreach (var p in points) sum += p;
        return sum / Math.Max(points.Length, 1);
    }

    /// <summary>Returns the radius, or the largest one that fits into the rectangle.</summary>
    private static float LimitCornerRadius(float radius, float w, float h) => MathF.Max(0, MathF.Min(radius, MathF.Min(w, h) / 2));

    private static int GetRoundRectPointCount(float radius) => 4 * ((int)Math.Clamp(MathF.Ceiling(radius / 2), 3, MaxSegmentsPerCorner) + 1);

    private static void WriteRoundRectPoints(Span<Vector2> points, float x, float y, float w, float h, float radius)
    {
        // Y points down. Each corner is a quarter of a circle. They follow each other clockwise, and the first one, at the upper right, begins
        // with the angle −90°.
        var steps = points.Length / 4 - 1;
        var pointCount = 0;
        for (var corner = 0; corner < 4; corner++)
        {
            var (isRight, isLower) = (corner < 2, corner is 1 or 2);
            var arcCentreX = isRight ? x + w - radius : x + radius;
            var arcCentreY = isLower ? y + h - radius : y + radius;
            for (var step = 0; step <= steps; step++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 * (corner - 1 + (float)step / steps));
                points[pointCount++] = new Vector2(arcCentreX + radius * cos, arcCentreY + radius * sin);
            }
        }
    }
}
