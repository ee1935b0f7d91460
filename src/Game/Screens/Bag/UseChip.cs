using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>One thing that a material is used for, with its icon.</summary>
public sealed class UseChip : UiElement
{
    public Image icon = null!;
    public Label label = null!;

    public void Set(Sprite? sprite, string text)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        label.Text = text;
    }
}
