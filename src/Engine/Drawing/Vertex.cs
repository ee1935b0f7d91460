using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>A corner of a triangle, in the layout that the shaders read.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector2 Position;

    /// <summary>Texture coordinates, from 0 to 1 across the drawn texture.</summary>
    public Vector2 Uv;

    public Color Color;

    /// <summary>By default the position within the whole sprite or the mesh's texture, from 0 to 1. Shaders read it as "uv2".</summary>
    public Vector2 SpriteUv;

    /// <summary>Colour painted over the shape. Its alpha is the strength of the effect.</summary>
    public Pixel Overlay;

    /// <summary>How the shader reads the texture: the layer of its shared page, its sharpness and its blending, packed by the draw list.</summary>
    internal uint SamplingSettings;

    public Vertex(Vector2 position, Color color, Vector2 uv = default)
    {
        Position = position;
        Color = color;
        Uv = SpriteUv = uv;
    }
}
