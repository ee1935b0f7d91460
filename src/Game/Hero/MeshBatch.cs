using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>A mesh of shapes with coloured corners that is built again in each frame. Positions and widths are in world units.</summary>
internal sealed class MeshBatch
{
    private const float MaxRadiansPerArcSegment = 0.06f;

    private readonly Mesh mesh;

    public MeshBatch(string name, SceneObject parent, Material material, int order)
    {
        mesh = new Mesh(name);
        var view = new SceneObject(name, parent).Add<MeshView>(v => (v.Mesh, v.Material, v.DrawOrder) = (mesh, material, order));
        // The vertices are in world coordinates already.
        view.Object.WorldPosition = Vector2.Zero;
    }

    public void Begin() => mesh.Clear();

    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color col)
    {
        var first = mesh.AddVertex(a, col);
        mesh.AddVertex(b, col);
        mesh.AddVertex(c, col);
        mesh.AddVertex(d, col);
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }

    public void Line(Vector2 p0, Vector2 p1, float width, Color col)
    {
        var along = p1 - p0;
        if (width <= 0 || along.LengthSquared() < 1e-8f) return;
        var side = GetNormal(along) * (width / 2);
        Quad(p0 - side, p0 + side, p1 + side, p1 - side, col);
    }

    /// <summary>Draws a band through these points, without gaps at its bends.</summary>
    public void Strip(List<Point> points) => Strip(CollectionsMarshal.AsSpan(points));

    /// <summary>Draws a part of an ellipse. Angles in radians go clockwise from its right end. A negative <paramref name="rx"/> mirrors it.</summary>
    /// <param name="segmentCount">Number of straight pieces. With 0, there are enough of them to look round.</param>
    public void Arc(Vector2 center, float rx, float ry, float startAngle, float endAngle, float width, Color col, int segmentCount)
    {
        if (startAngle >= endAngle || width <= 0) return;
        if (segmentCount <= 0) segmentCount = Math.Max((int)MathF.Ceiling((endAngle - startAngle) / MaxRadiansPerArcSegment), 2);
        Span<Point> points = stackalloc Point[segmentCount + 1];
        for (var i = 0; i <= segmentCount; i++)
        {
            // The angle grows clockwise, so y is negated.
            var (sin, cos) = MathF.SinCos(startAngle + (endAngle - startAngle) * i / segmentCount);
            points[i] = new Point(center + new Vector2(cos * rx, -sin * ry), width, col);
        }
        Strip(points);
    }

    private void Strip(ReadOnlySpan<Point> points)
    {
        if (points.Length < 2) return;
        for (var i = 0; i < points.Length; i++)
        {
            var point = points[i];
            // Cut the band at right angles to the line from the previous point to the next, so that the two pieces that meet here share an edge.
            var (previous, next) = (points[Math.Max(i - 1, 0)].Position, points[Math.Min(i + 1, points.Length - 1)].Position);
            var along = next - previous;
            var side = (along.LengthSquared() > 1e-10f ? GetNormal(along) : Vector2.UnitY) * (point.Width / 2);
            var corner = mesh.AddVertex(point.Position - side, point.Color);
            mesh.AddVertex(point.Position + side, point.Color);
            if (i == 0) continue;
            // Connect the two corners at this point with the two at the previous one.
            mesh.AddTriangle(corner - 2, corner - 1, corner + 1);
            mesh.AddTriangle(corner - 2, corner + 1, corner);
        }
    }

    private static Vector2 GetNormal(Vector2 along) => Vector2.Normalize(new Vector2(-along.Y, along.X));

    public readonly record struct Point(Vector2 Position, float Width, Color Color);
}
