using System.Buffers;

namespace Lampwarren.Engine.Drawing;

/// <summary>Triangles with coloured vertices. A mesh that is cleared and refilled reuses its arrays.</summary>
public sealed class Mesh(string name = "")
{
    private Vertex[] vertices = [];
    private int[] indices = [];
    private int vertexCount, indexCount;
    private Rect bounds;
    private bool hasBounds;

    public string Name { get; set; } = name;

    /// <summary>The vertices can be changed in place. Call <see cref="MarkChanged"/> after moving them.</summary>
    public Span<Vertex> Vertices => vertices.AsSpan(0, vertexCount);

    /// <summary>Three indices of vertices for each triangle.</summary>
    public Span<int> Indices => indices.AsSpan(0, indexCount);

    public Rect Bounds
    {
        get
        {
            if (!hasBounds) bounds = FindBounds();
            hasBounds = true;
            return bounds;
        }
    }

    /// <summary>Creates a square with a side of 1 around the origin. Its texture coordinates go from 0 to 1.</summary>
    public static Mesh CreateUnitQuad(string name = "quad")
    {
        var mesh = new Mesh(name);
        mesh.AddQuad(new Rect(-0.5f, -0.5f, 1, 1), Color.White);
        return mesh;
    }

    public void Clear()
    {
        vertexCount = indexCount = 0;
        hasBounds = false;
    }

    public void MarkChanged() => hasBounds = false;

    /// <summary>Adds a vertex and returns its index.</summary>
    public int AddVertex(Vector2 position, Color color, Vector2 uv = default)
    {
        if (vertexCount == vertices.Length) Enlarge(ref vertices, Math.Max(vertexCount * 2, 16));
        vertices[vertexCount] = new Vertex(position, color, uv);
        hasBounds = false;
        return vertexCount++;
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (indexCount + 3 > indices.Length) Enlarge(ref indices, Math.Max(indices.Length * 2, 48));
        indices[indexCount++] = a;
        indices[indexCount++] = b;
        indices[indexCount++] = c;
    }

    public void AddQuad(Rect area, Color color)
    {
        var first = AddVertex(area.Min, color);
        AddVertex(new Vector2(area.Right, area.Bottom), color, new Vector2(1, 0));
        AddVertex(area.Max, color, Vector2.One);
        AddVertex(new Vector2(area.Left, area.Top), color, new Vector2(0, 1));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first, first + 2, first + 3);
    }

    private Rect FindBounds()
    {
        if (vertexCount == 0) return default;
        Vector2 min = vertices[0].Position, max = min;
        foreach (ref readonly var vertex in Vertices)
        {
            min = Vector2.Min(min, vertex.Position);
            max = Vector2.Max(max, vertex.Position);
        }
        return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
    }

    /// <summary>Replaces the array by a larger one. The old one goes back to the pool for other meshes.</summary>
    private static void Enlarge<T>(ref T[] array, int minLength)
    {
        var larger = ArrayPool<T>.Shared.Rent(minLength);
        array.CopyTo(larger, 0);
        if (array.Length > 0) ArrayPool<T>.Shared.Return(array);
        array = larger;
    }
}
