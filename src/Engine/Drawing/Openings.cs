using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Where a camera can see what lies below an order; everywhere else something opaque covers it, so that drawing it would
/// be wasted. Whoever paints the cover tells the openings anew each frame, rather too large than too small.
/// </summary>
public sealed class Openings
{
    private const int Sides = 24;
    private static readonly Vector2[] Circle = MakeCircle();
    private readonly List<(Vector2 Center, Vector2 Radii)> shapes = [];

    /// <summary>Off, everything is drawn everywhere.</summary>
    public bool On { get; set; }

    /// <summary>What has this order or a higher one isn't covered.</summary>
    public int Order { get; set; }

    public void Clear() => shapes.Clear();

    /// <summary>In world units.</summary>
    public void AddCircle(Vector2 center, float radius) => shapes.Add((center, new Vector2(radius)));

    public void AddRect(Rect area) => shapes.Add((area.Center, -area.Size / 2));

    /// <summary>Whether any of this part of the world may be seen through them.</summary>
    internal bool Show(in Rect bounds)
    {
        var (center, half) = (bounds.Center, bounds.Size / 2);
        foreach (ref readonly var shape in CollectionsMarshal.AsSpan(shapes))
        {
            var away = Vector2.Abs(shape.Center - center) - half - Vector2.Abs(shape.Radii);
            if (away.X < 0 && away.Y < 0) return true;
        }
        return false;
    }

    internal void Draw(DrawList list)
    {
        Span<Vertex> corners = stackalloc Vertex[Sides];
        Span<int> triangles = stackalloc int[(Sides - 2) * 3];
        for (var i = 0; i < Sides - 2; i++) (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, i + 1, i + 2);
        // Even without any the device must hear of it.
        list.Rectangle(default, Matrix3x2.Identity, Color.White);
        foreach (var (center, radii) in shapes)
        {
            if (radii.X < 0)
            {
                list.Rectangle(Rect.Around(center, -2 * radii), Matrix3x2.Identity, Color.White);
                continue;
            }
            for (var i = 0; i < Sides; i++) corners[i] = new Vertex(center + Circle[i] * radii, Color.White);
            list.Triangles(corners, triangles, Matrix3x2.Identity, Color.White);
        }
    }

    // Around the circle, not within it.
    private static Vector2[] MakeCircle()
    {
        var points = new Vector2[Sides];
        var reach = 1 / MathF.Cos(MathF.PI / Sides);
        for (var i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            points[i] = new Vector2(cos, sin) * reach;
        }
        return points;
    }
}
