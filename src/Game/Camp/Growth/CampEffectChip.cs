using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>An effect of the camp, such as faster healing, with its value.</summary>
public sealed class CampEffectChip : UiElement
{
    public Image icon = null!;
    public Label nameText = null!, valueText = null!;

    public void Set(Sprite? sprite, string name, string value)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        nameText.Text = name;
        valueText.Text = value;
    }
}
