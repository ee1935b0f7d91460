using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Something visible in a rectangle of a canvas. An object has at most one. Later siblings cover earlier ones.</summary>
public abstract class Graphic : UiElement
{
    /// <summary>The colours of the graphic are multiplied by this one.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>The shader settings, or null for plain drawing.</summary>
    public Material? Material { get; set; }

    /// <summary>When true, taps don't reach what is behind the graphic, even where the graphic is transparent.</summary>
    public bool CanCatchTaps { get; set; }

    /// <summary>The area that the graphic may cover, relative to its pivot. The graphic isn't drawn when this area can't be seen.</summary>
    protected internal virtual Rect Bounds => Area.LocalRect;

    /// <summary>True when the height depends on the width, as for wrapped text.</summary>
    protected internal virtual bool HasWidthDependentHeight => false;

    /// <summary>Returns the size that the graphic asks for in a layout.</summary>
    protected internal virtual LengthRequest Measure(Axis axis) => default;

    /// <summary>Draws the graphic. <paramref name="place"/> converts positions relative to its pivot to positions on the canvas.</summary>
    protected internal abstract void Draw(DrawList list, in Matrix3x2 place, Color color);
}
