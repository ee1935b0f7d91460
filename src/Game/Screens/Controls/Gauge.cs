using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A bar that shows a share from 0 to 1, with a short text on it.</summary>
public sealed class Gauge : UiElement
{
    public Image fill = null!, shine = null!;
    public Label text = null!;

    public void Set(float share, string label = "")
    {
        share = Math.Clamp(share, 0, 1);
        fill.Object.IsActive = share > 0;
        fill.Area.AnchorMax = new Vector2(share, 1);
        // The highlight ("shine") keeps a margin to both ends of the fill. If the fill is shorter than the two margins, hide the highlight.
        shine.Object.IsActive = shine.Area.Width > 0;
        text.Text = label;
    }
}
