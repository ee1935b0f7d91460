using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>A corner of a triangle, as it goes to the shaders.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector2 Position;

    /// <summary>0 to 1 across the texture that is drawn.</summary>
    public Vector2 Uv;

    public Color Color;

    /// <summary>For shaders that need a place of their own; unless it is set, from 0 to 1 across the sprite or the mesh's texture.</summary>
    public Vector2 Uv2;

    /// <summary>Painted over the picture's shape; its alpha is the strength.</summary>
    public Pixel Fill;

    /// <summary>Which page the picture lies on, and how it is read; the draw list writes it.</summary>
    internal uint Picture;

    public Vertex(Vector2 position, Color color, Vector2 uv = default)
    {
        Position = position;
        Color = color;
        Uv = Uv2 = uv;
    }
}
