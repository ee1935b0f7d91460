using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

/// <summary>A sprite that was just painted. What is changed here still shows in this frame; the next forgets it.</summary>
public sealed class PaintSprite
{
    internal PaintSprite()
    {
    }

    public Sprite Sprite { get; set; } = null!;

    /// <summary>Of the sprite's pivot, in world units.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Around the pivot.</summary>
    public Vector2 Scale { get; set; }

    /// <summary>In radians, anticlockwise.</summary>
    public float Rotation { get; set; }

    public bool FlipX { get; set; }

    public Color Color { get; set; }

    /// <summary>Painted over the shape; its alpha is the strength.</summary>
    public Color Fill { get; set; }

    /// <summary>Null is the painter's own.</summary>
    public Material? Material { get; set; }

    internal void Draw(DrawList list, Color tint)
    {
        var (sin, cos) = MathF.SinCos(Rotation);
        var across = FlipX ? -Scale.X : Scale.X;
        list.Fill = Fill;
        var place = new Matrix3x2(cos * across, sin * across, -sin * Scale.Y, cos * Scale.Y, Position.X, Position.Y);
        list.Sprite(Sprite, place, Color * tint);
        list.Fill = default;
    }
}
