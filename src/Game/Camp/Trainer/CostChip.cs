/*
 * Shows how much of a material is needed and colours the number by what the player has.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>A material that the next level of a skill costs.</summary>
public sealed class CostChip : UiElement
{
    private static readonly Color EnoughColor = PixelUi.Hex(0x4E923F), MissingColor = PixelUi.Hex(0xD9483A);

    public Image icon = null!;
    public Label count = null!;

    public void Set(Sprite? sprite, int need, int have)
    {
        icon.Sprite = sprite;
        count.Text = need.ToString("N0");
        // Having exactly the needed amount is enough: for a need of 50, 50 is green and 49 red.
        count.Color = have < need ? MissingColor : EnoughColor;
    }
}
