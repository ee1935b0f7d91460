using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Gives the graphic on the same object a shadow: the same shape once more, behind it.</summary>
public sealed class Shadow : UiElement
{
    /// <summary>Position of the shadow relative to the graphic, in design pixels, y up.</summary>
    public Vector2 Offset { get; set; } = new(0, -4);

    public Color Color { get; set; } = Color.Black.WithAlpha(0.3f);
}
