using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>One ingot to choose.</summary>
public sealed class IngotCell : TapPiece
{
    private const float NameSize = 19, NameRoom = 98;

    public Image icon = null!;
    public Label nameText = null!;
    public SceneObject selected = null!;
    public SceneObject locked = null!;
    public Label lvText = null!;

    /// <param name="needLv">The furnace level that opens it.</param>
    public void Set(Sprite? sprite, string name, bool isSelected, bool isLocked, int needLv, Action? tap)
    {
        (icon.Sprite, icon.IsEnabled) = (sprite, sprite != null);
        PixelUi.FitText(nameText, name, NameSize, NameRoom);
        nameText.Object.IsActive = !isLocked;
        selected.IsActive = isSelected && !isLocked;
        locked.IsActive = isLocked;
        lvText.Text = "Lv." + needLv.ToString(CultureInfo.CurrentCulture);
        onTap = tap;
    }
}
