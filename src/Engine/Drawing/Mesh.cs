using System.Buffers;

namespace Lampwarren.Engine.Drawing;

/// <summary>Triangles with coloured corners. Cleared and refilled as often as wanted: it keeps its arrays.</summary>
public sealed class Mesh(string name = "")
{
    private Vertex[] vertices = [];
    private int[] indices = [];
    private int vertexCount, indexCount;
    private Rect bounds;
    private bool measured;

    public string Name { get; set; } = name;

    /// <summary>Writable; call <see cref="Changed"/> after moving corners.</summary>
    public Span<Vertex> Vertices => vertices.AsSpan(0, vertexCount);

    /// <summary>Three for each triangle.</summary>
    public Span<int> Indices => indices.AsSpan(0, indexCount);

    public Rect Bounds
    {
        get
        {
            if (measured) return bounds;
            measured = true;
            if (vertexCount == 0) return bounds = default;
            Vector2 min = vertices[0].Position, max = min;
            foreach (ref readonly var vertex in Vertices)
            {
                min = Vector2.Min(min, vertex.Position);
                max = Vector2.Max(max, vertex.Position);
            }
            return bounds = Rect.FromEdges(min.X, min.Y, max.X, max.Y);
        }
    }

    /// <summary>A unit square around the origin, its texture coordinates from 0 to 1.</summary>
    public static Mesh UnitQuad(string name = "quad")
    {
        var mesh = new Mesh(name);
        mesh.Quad(new Rect(-0.5f, -0.5f, 1, 1), Color.White);
        return mesh;
    }

    public void Clear()
    {
        vertexCount = indexCount = 0;
        measured = false;
    }

    public void Changed() => measured = false;

    /// <summary>Returns the number of the corner.</summary>
    public int Add(Vector2 position, Color color, Vector2 uv = default)
    {
        if (vertexCount == vertices.Length) MakeRoom(ref vertices, Math.Max(vertexCount * 2, 16));
        vertices[vertexCount] = new Vertex(position, color, uv);
        measured = false;
        return vertexCount++;
    }

    public void Triangle(int a, int b, int c)
    {
        if (indexCount + 3 > indices.Length) MakeRoom(ref indices, Math.Max(indices.Length * 2, 48));
        indices[indexCount++] = a;
        indices[indexCount++] = b;
        indices[indexCount++] = c;
    }

    public void Quad(Rect area, Color color)
    {
        var first = Add(area.Min, color);
        Add(new Vector2(area.Right, area.Bottom), color, new Vector2(1, 0));
        Add(area.Max, color, Vector2.One);
        Add(new Vector2(area.Left, area.Top), color, new Vector2(0, 1));
        Triangle(first, first + 1, first + 2);
        Triangle(first, first + 2, first + 3);
    }

    /// <summary>What became too small serves the next mesh that grows.</summary>
    private static void MakeRoom<T>(ref T[] array, int least)
    {
        var more = ArrayPool<T>.Shared.Rent(least);
        array.CopyTo(more, 0);
        if (array.Length > 0) ArrayPool<T>.Shared.Return(array);
        array = more;
    }
}
