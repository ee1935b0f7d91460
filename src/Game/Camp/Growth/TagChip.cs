/*
 * Shows a short text, and one overload also colours the chip. The background and the edge are
 * optional and skipped when absent, but the label is required.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A short text on a coloured background.</summary>
public sealed class TagChip : UiElement
{
    public Image? fill, edge;
    public Label label = null!;

    public void Set(string text) => label.Text = text;

    public void Set(string text, Color fillColor, Color edgeColor, Color textColor)
    {
        Set(text);
        fill?.Color = fillColor;
        edge?.Color = edgeColor;
        label.Color = textColor;
    }
}
