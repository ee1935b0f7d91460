using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows a sprite, or an area in a single colour when it has none.</summary>
public sealed partial class Image : Graphic
{
    private Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            if (Object != null) Area.RequestLayout();
        }
    }

    public ImageMode Mode { get; set; }

    /// <summary>Fits the whole sprite into the rectangle instead of stretching it.</summary>
    public bool ShouldKeepAspect { get; set; }

    /// <summary>Makes the borders of a sliced image thinner. With 2, the radius of round corners is halved.</summary>
    public float SlicedBorderDivisor { get; set; } = 1;

    /// <summary>True when something opaque covers the middle of a sliced image, so that only its borders need to be drawn.</summary>
    public bool IsMiddleOccluded { get; set; }

    /// <summary>The visible part of a filled image, from 0 to 1.</summary>
    public float FilledShare { get; set; } = 1;

    protected internal override LengthRequest Measure(Axis axis)
    {
        if (sprite == null || Mode == ImageMode.Sliced) return default;
        var size = (axis == Axis.X ? sprite.Size.X : sprite.Size.Y) * Canvas.DesignPxPerWorldUnit;
        return new LengthRequest(0, size);
    }
}
