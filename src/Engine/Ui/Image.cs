using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows a sprite, or a plain area without one.</summary>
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
            if (Object != null) Area.AskLayout();
        }
    }

    public ImageMode Mode { get; set; }

    /// <summary>Fits the whole picture into the rectangle instead of stretching it.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>Sliced borders are drawn this many times finer: 2 halves the radius of round corners.</summary>
    public float BorderDivisor { get; set; } = 1;

    /// <summary>Something opaque covers all that lies between the borders of a sliced picture: nothing needs to be drawn there.</summary>
    public bool Hollow { get; set; }

    /// <summary>How much a filled picture shows, 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    protected internal override Wish Measure(Axis axis)
    {
        if (sprite == null || Mode == ImageMode.Sliced) return default;
        var size = (axis == Axis.X ? sprite.Size.X : sprite.Size.Y) * Canvas.UnitSize;
        return new Wish(0, size);
    }
}
