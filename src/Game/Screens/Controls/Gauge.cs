using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Shows a share of something, with a few words on it.</summary>
public sealed class Gauge : UiElement
{
    public Image fill = null!, shine = null!;
    public Label text = null!;

    public void Set(float share, string words = "")
    {
        share = Math.Clamp(share, 0, 1);
        fill.Object.IsActive = share > 0;
        fill.Area.AnchorMax = new Vector2(share, 1);
        // The lit line ends before the round corners do.
        shine.Object.IsActive = shine.Area.Width > 0;
        text.Text = words;
    }
}
