using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Shop;

/// <summary>A permanent benefit of a bought pack, with a stamp that says that it is active.</summary>
public sealed class PackFeatRow : UiElement
{
    public UiRect inner = null!, stamp = null!;
    public FadeGroup group = null!;
    public Image icon = null!;
    public Label nameText = null!, descText = null!, stampText = null!;

    public void Set(Sprite? sprite, string name, string desc, string stampLabel)
    {
        icon.Sprite = sprite;
        icon.Object.IsActive = sprite != null;
        (nameText.Text, descText.Text, stampText.Text) = (name, desc, stampLabel);
    }
}
