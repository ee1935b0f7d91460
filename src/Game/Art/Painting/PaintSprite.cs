using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

/// <summary>A sprite that was just painted. Changes still take effect in this frame. In the next frame the object is reused.</summary>
public sealed class PaintSprite
{
    internal PaintSprite()
    {
    }

    public Sprite Sprite { get; set; } = null!;

    /// <summary>Position of the sprite's pivot in world units.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Scales the sprite around its pivot.</summary>
    public Vector2 Scale { get; set; }

    /// <summary>Rotation around the pivot in radians, anticlockwise.</summary>
    public float RotationRadians { get; set; }

    public bool IsFlippedHorizontally { get; set; }

    public Color Color { get; set; }

    /// <summary>A colour that replaces the sprite's own colours. Its alpha is the strength, 0 to 1.</summary>
    public Color OverlayColor { get; set; }

    /// <summary>Null uses the painter's own material.</summary>
    public Material? Material { get; set; }

    internal void Draw(DrawList list, Color tint)
    {
        var (sin, cos) = MathF.SinCos(RotationRadians);
        var scaleX = IsFlippedHorizontally ? -Scale.X : Scale.X;
        // The list applies its overlay colour to everything that it draws, so reset it after this sprite.
        list.OverlayColor = OverlayColor;
        var transform = new Matrix3x2(cos * scaleX, sin * scaleX, -sin * Scale.Y, cos * Scale.Y, Position.X, Position.Y);
        list.DrawSprite(Sprite, transform, Color * tint);
        list.OverlayColor = default;
    }
}
