using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>Shapes with coloured corners in one mesh, built anew in each frame. Places and widths are world units.</summary>
internal sealed class MeshBatch
{
    private const float MaxAngleStep = 0.06f;

    private readonly Mesh mesh;

    public MeshBatch(string name, SceneObject parent, Material material, int order)
    {
        mesh = new Mesh(name);
        var view = new SceneObject(name, parent).Add<MeshView>(v => (v.Mesh, v.Material, v.Order) = (mesh, material, order));
        // The corners have places of their own.
        view.Object.WorldPosition = Vector2.Zero;
    }

    public void Begin() => mesh.Clear();

    public void Quad(Vector2 a, Vector2 b, Vector2 d, Vector2 e, Color col)
    {
        var first = mesh.AddVertex(a, col);
        mesh.AddVertex(b, col);
        mesh.AddVertex(d, col);
        mesh.AddVertex(e, col);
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

    /// <summary>A band through these points, without gaps at its bends.</summary>
    public void Strip(List<Point> points) => Strip(CollectionsMarshal.AsSpan(points));

    /// <summary>A part of an ellipse, clockwise from its right end; a negative <paramref name="rx"/> mirrors it.</summary>
    /// <param name="center">Of the ellipse.</param>
    /// <param name="rx">Half its width.</param>
    /// <param name="ry">Half its height.</param>
    /// <param name="startAngle">Where it starts, in radians.</param>
    /// <param name="endAngle">Where it ends.</param>
    /// <param name="width">Of the line.</param>
    /// <param name="col">Of the line.</param>
    /// <param name="segmentCount">Straight pieces; 0 takes as many as it needs to look round.</param>
    public void Arc(Vector2 center, float rx, float ry, float startAngle, float endAngle, float width, Color col, int segmentCount)
    {
        if (startAngle >= endAngle || width <= 0) return;
        if (segmentCount <= 0) segmentCount = Math.Max((int)MathF.Ceiling((endAngle - startAngle) / MaxAngleStep), 2);
        Span<Point> points = stackalloc Point[segmentCount + 1];
        for (var i = 0; i <= segmentCount; i++)
        {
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
            var along = points[Math.Min(i + 1, points.Length - 1)].At - points[Math.Max(i - 1, 0)].At;
            var side = (along.LengthSquared() > 1e-10f ? GetNormal(along) : Vector2.UnitY) * (point.Width / 2);
            var corner = mesh.AddVertex(point.At - side, point.Color);
            mesh.AddVertex(point.At + side, point.Color);
            if (i == 0) continue;
            mesh.AddTriangle(corner - 2, corner - 1, corner + 1);
            mesh.AddTriangle(corner - 2, corner + 1, corner);
        }
    }

    private static Vector2 GetNormal(Vector2 along) => Vector2.Normalize(new Vector2(-along.Y, along.X));

    public readonly record struct Point(Vector2 At, float Width, Color Color);
}
