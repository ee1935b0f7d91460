using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Draws an outline around the graphic on the same object.</summary>
public sealed class Outline : UiElement
{
    public float WidthPx { get; set; } = 2;

    public Color Color { get; set; } = Color.Black;
}
