using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>A cell in the list of ingots that the furnace can make. A tap chooses the ingot.</summary>
public sealed class IngotCell : TappableElement
{
    private const float NameFontSize = 19;
    private const float NameMaxWidth = 98;

    public Image icon = null!;
    public Label nameText = null!;
    public SceneObject selected = null!;
    public SceneObject locked = null!;
    public Label lvText = null!;

    /// <param name="needLv">Furnace level from which the ingot can be made.</param>
    public void Set(Sprite? sprite, string name, bool isSelected, bool isLocked, int needLv, Action? onTapped)
    {
        (icon.Sprite, icon.IsEnabled) = (sprite, sprite != null);
        PixelUi.SetTextAndShrinkToFit(nameText, name, NameFontSize, NameMaxWidth);
        nameText.Object.IsActive = !isLocked;
        selected.IsActive = isSelected && !isLocked;
        locked.IsActive = isLocked;
        lvText.Text = "Lv." + needLv.ToString(CultureInfo.CurrentCulture);
        onTap = onTapped;
    }
}
