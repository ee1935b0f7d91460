using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>Amount of a material that the player has. The cell is brighter when a skill in the list needs the material.</summary>
public sealed class MatStripCell : UiElement
{
    public Image edge = null!, fill = null!, icon = null!;
    public Label count = null!;

    public void Set(Sprite? sprite, int have, bool isNeeded)
    {
        icon.Sprite = sprite;
        count.Text = have.ToString("N0");
        edge.Color = PixelUi.Hex(isNeeded ? 0xF6C9A2 : 0xECDBC9);
        fill.Color = PixelUi.Hex(isNeeded ? 0xFFF4E8 : 0xFFF9F2);
    }
}
