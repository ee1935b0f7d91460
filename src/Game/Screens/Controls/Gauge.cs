using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Shows a share of something, with a few words on it.</summary>
public sealed class Gauge : UiElement
{
    public Image fill = null!;
    public Label text = null!;

    public void Set(float share, string words = "")
    {
        share = Math.Clamp(share, 0, 1);
        fill.Object.Active = share > 0;
        fill.Area.AnchorMax = new Vector2(share, 1);
        text.Text = words;
    }
}
