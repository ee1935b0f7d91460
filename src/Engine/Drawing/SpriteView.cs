using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Shows a sprite at its object.</summary>
public sealed class SpriteView : Drawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>Mirrored around the pivot.</summary>
    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    /// <summary>Size in units of a picture whose borders keep their width; null shows the sprite as it is.</summary>
    public Vector2? SlicedSize { get; set; }

    /// <summary>Painted over the picture's shape; its alpha is the strength: flashes, silhouettes, afterimages.</summary>
    public Color Fill { get; set; }

    /// <summary>Nothing below this height of the world is shown.</summary>
    public float? GroundLine { get; set; }

    public override Rect LocalBounds => Sprite?.Bounds ?? default;

    protected internal override void Draw(DrawList list, int part)
    {
    }
}
