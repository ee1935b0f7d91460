using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>How much there is of one material; bright when something here needs it.</summary>
public sealed class MatStripCell : UiElement
{
    public Image edge = null!, fill = null!, icon = null!;
    public Label count = null!;

    public void Set(Sprite? sprite, int have, bool used)
    {
        icon.Sprite = sprite;
        count.Text = have.ToString("N0");
        edge.Color = PixelUi.Hex(used ? 0xF6C9A2 : 0xECDBC9);
        fill.Color = PixelUi.Hex(used ? 0xFFF4E8 : 0xFFF9F2);
    }
}
