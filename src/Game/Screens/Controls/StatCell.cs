using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A figure with its name; a green edge says that it went up.</summary>
public sealed class StatCell : UiElement
{
    public Image? edge;
    public Label label = null!, value = null!;

    public void Set(string name, string val, bool up)
    {
        label.Text = name;
        value.Text = val;
        if (edge != null) edge.Color = up ? PixelUi.Good : PixelUi.BoxEdge;
    }
}
