using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A value with its name. The edge is green if the caller reports that the value has increased.</summary>
public sealed class StatCell : UiElement
{
    public Image? edge;
    public Label label = null!, value = null!;

    public void Set(string name, string valueText, bool hasIncreased)
    {
        label.Text = name;
        value.Text = valueText;
        if (edge != null) edge.Color = hasIncreased ? PixelUi.Good : PixelUi.BoxEdge;
    }
}
