using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Holes in a dark layer that covers the world, for example around lights. To save time, covered things are drawn only inside the holes.
/// The component that draws the darkness must set the holes in each frame. They may be too large, but never too small.
/// </summary>
public sealed class HolesInDarkness
{
    private const int CircleCornerCount = 24;
    private static readonly Vector2[] CornersAroundUnitCircle = MakeCircle();
    private readonly List<(Vector2 Center, Vector2 HalfSize, bool IsRectangle)> shapes = [];

    /// <summary>True when things below the darkness are drawn only inside the holes. Otherwise they are drawn everywhere.</summary>
    public bool IsEnabled { get; set; }

    /// <summary>Drawing order of the darkness. It hides only things with a lower order.</summary>
    public int DarknessDrawOrder { get; set; }

    public void Clear() => shapes.Clear();

    /// <summary>Adds a round hole, in world units.</summary>
    public void AddCircle(Vector2 center, float radius) => shapes.Add((center, new Vector2(radius), IsRectangle: false));

    public void AddRect(Rect area) => shapes.Add((area.Center, area.Size / 2, IsRectangle: true));

    internal bool MayOverlap(in Rect bounds)
    {
        var (center, halfSize) = (bounds.Center, bounds.Size / 2);
        foreach (ref readonly var shape in CollectionsMarshal.AsSpan(shapes))
        {
            var gap = Vector2.Abs(shape.Center - center) - halfSize - shape.HalfSize;
            if (gap.X < 0 && gap.Y < 0) return true;
        }
        return false;
    }

    internal void Draw(DrawList list)
    {
        // What the darkness covers needn't be drawn. So the renderer first stores the shapes of the holes, and then draws the world only inside them.
        Span<Vertex> corners = stackalloc Vertex[CircleCornerCount];
        Span<int> triangles = stackalloc int[(CircleCornerCount - 2) * 3];
        // Always draw at least an empty rectangle. The renderer removes the holes of the last frame only when there is something to draw here.
        list.DrawRectangle(area: default, Matrix3x2.Identity, Color.White);
        // A circle is drawn as a fan of triangles that all begin at its first corner.
        for (var i = 0; i < CircleCornerCount - 2; i++) (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, i + 1, i + 2);
        foreach (var (center, halfSize, isRectangle) in shapes)
        {
            if (isRectangle)
            {
                list.DrawRectangle(Rect.Around(center, 2 * halfSize), Matrix3x2.Identity, Color.White);
                continue;
            }
            for (var i = 0; i < CircleCornerCount; i++) corners[i] = new Vertex(center + CornersAroundUnitCircle[i] * halfSize, Color.White);
            list.DrawTriangles(corners, triangles, Matrix3x2.Identity, Color.White);
        }
    }

    private static Vector2[] MakeCircle()
    {
        var points = new Vector2[CircleCornerCount];
        // The polygon surrounds the circle, because a hole must not be too small.
        var radius = 1 / MathF.Cos(MathF.PI / CircleCornerCount);
        for (var i = 0; i < CircleCornerCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / CircleCornerCount);
            points[i] = new Vector2(cos, sin) * radius;
        }
        return points;
    }
}
