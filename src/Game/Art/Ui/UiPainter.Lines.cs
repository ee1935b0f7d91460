using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Lines, curves and parts of rings.
public sealed partial class UiPainter
{
    private const float AlmostFullCircle = MathF.Tau - 0.001f;

    public void Arc(float cx, float cy, float radius, float width, float startAngle, float endAngle, Color color) =>
        Arc(cx, cy, radius, width, startAngle, endAngle, color, static (c, _, _) => c);

    public void Arc(float cx, float cy, float radius, float width, float startAngle, float endAngle, Func<float, Vector2, Color> getColor) =>
        Arc(cx, cy, radius, width, startAngle, endAngle, getColor, static (getColor, angle, p) => getColor(angle, p));

    /// <summary>Draws a part of a ring. The radius ends in the middle of the ring's width. "getColor" gets an angle and the point there.</summary>
    public void Arc<T>(float cx, float cy, float radius, float width, float startAngle, float endAngle, T argument, Func<T, float, Vector2, Color> getColor)
    {
        if (!(radius > 0 && width > 0)) return;
        var span = endAngle - startAngle;
        var sectionCount = Math.Max((int)MathF.Ceiling(MathF.Abs(span) * GetCircleSegmentCount(radius + width) / MathF.Tau), 4);
        // Each section lies between two rows of vertices. In a full circle, the last section ends at the first row.
        var isFullCircle = MathF.Abs(span) >= AlmostFullCircle;
        var rowCount = isFullCircle ? sectionCount : sectionCount + 1;
        var (halfWidth, halfEdge) = (width / 2, SoftEdgeWidth / 2);
        var first = mesh.Vertices.Length;
        for (var i = 0; i < rowCount; i++)
        {
            var angle = startAngle + span * i / sectionCount;
            var (sin, cos) = MathF.SinCos(angle);
            var color = getColor(argument, angle, new Vector2(cx + cos * radius, cy + sin * radius));
            // A row goes across the ring. It is transparent at both ends, which makes the edges of the ring soft.
            AddRowVertex(radius - halfWidth - halfEdge, MakeTransparent(color));
            AddRowVertex(radius - halfWidth + halfEdge, color);
            AddRowVertex(radius + halfWidth - halfEdge, color);
            AddRowVertex(radius + halfWidth + halfEdge, MakeTransparent(color));

            void AddRowVertex(float distance, Color vertexColor) => AddVertex(cx + cos * distance, cy + sin * distance, vertexColor);
        }
        for (var i = 0; i < sectionCount; i++)
        {
            var (row, nextRow) = (first + 4 * i, first + 4 * ((i + 1) % rowCount));
            for (var k = 0; k < 3; k++)
            {
                AddTriangle(row + k, row + k + 1, nextRow + k + 1);
                AddTriangle(row + k, nextRow + k + 1, nextRow + k);
            }
        }
    }

    public void StrokeCircle(float cx, float cy, float radius, float width, Color color) => Arc(cx, cy, radius, width, startAngle: 0, MathF.Tau, color);

    /// <summary>Draws a ring around a circle of this radius. They overlap by one unit, otherwise their soft edges would leave a gap.</summary>
    public void Ring(float cx, float cy, float radius, float width, Color color) => StrokeCircle(cx, cy, radius + width / 2 - 1, width, color);

    public void Ring(float cx, float cy, float radius, float width, Func<float, Vector2, Color> getColor) =>
        Arc(cx, cy, radius + width / 2 - 1, width, startAngle: 0, MathF.Tau, getColor);

    public void Ring<T>(float cx, float cy, float radius, float width, T argument, Func<T, float, Vector2, Color> getColor) =>
        Arc(cx, cy, radius + width / 2 - 1, width, startAngle: 0, MathF.Tau, argument, getColor);

    /// <summary>Draws a line through the points. Joints are round by default, open ends are always flat.</summary>
    public void Stroke(ReadOnlySpan<Vector2> points, float width, Color color, bool isClosed = false, bool hasRoundJoints = true)
    {
        if (points.Length < 2) return;
        for (var i = 1; i < points.Length; i++) Line(points[i - 1], points[i], width, color);
        if (isClosed) Line(points[^1], points[0], width, color);
        if (!hasRoundJoints) return;
        foreach (var joint in isClosed ? points : points[1..^1]) Circle(joint.X, joint.Y, width / 2, color);
    }

    public void Line(Vector2 from, Vector2 to, float width, Color color) => Line(from, to, width, color, color);

    public void Line(Vector2 from, Vector2 to, float width, Color fromColor, Color toColor)
    {
        var along = to - from;
        var length = along.Length();
        if (length < 0.0001f) return;
        var side = width / 2 / length * new Vector2(-along.Y, along.X);
        var first = AddVertex(from + side, fromColor);
        AddVertex(to + side, toColor);
        AddVertex(to - side, toColor);
        AddVertex(from - side, fromColor);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Adds the points of a curve with one control point. The start itself isn't added.</summary>
    public static void Quad(List<Vector2> points, Vector2 start, Vector2 control, Vector2 end, int steps = 8)
    {
        for (var i = 1; i <= steps; i++)
        {
            var (t, u) = ((float)i / steps, 1 - (float)i / steps);
            points.Add(u * u * start + 2 * u * t * control + t * t * end);
        }
    }

    /// <summary>Adds the points of a curve with two control points. The start itself isn't added.</summary>
    public static void Cubic(List<Vector2> points, Vector2 start, Vector2 control1, Vector2 control2, Vector2 end, int steps = 10)
    {
        for (var i = 1; i <= steps; i++)
        {
            var (t, u) = ((float)i / steps, 1 - (float)i / steps);
            points.Add(u * u * u * start + 3 * u * u * t * control1 + 3 * u * t * t * control2 + t * t * t * end);
        }
    }
}
