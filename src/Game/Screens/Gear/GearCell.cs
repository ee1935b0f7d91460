using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

public sealed class GearCell : TappableElement
{
    private static readonly Color EmptyCellTint = new(0.55f, 0.5f, 0.45f, 0.22f);

    public Image edge = null!, fill = null!, selected = null!, icon = null!, newMark = null!;

    /// <summary>The dashed background, which is shown while the cell is empty.</summary>
    public UiRect dash = null!;

    public Label kindText = null!;

    public void Set(Sprite? sprite, bool isSelected, Action tap)
    {
        ShowContent(hasPiece: true, sprite, Color.White, tap);
        selected.Object.IsActive = isSelected;
        kindText.Object.IsActive = false;
    }

    /// <param name="placeholder">Faded sprite of the kind of gear that belongs here, or null.</param>
    /// <param name="kind">Name of that kind, or null.</param>
    public void SetEmpty(Sprite? placeholder, string? kind, Action? tap)
    {
        ShowContent(hasPiece: false, placeholder, EmptyCellTint, tap);
        selected.Object.IsActive = newMark.Object.IsActive = false;
        kindText.Object.IsActive = !string.IsNullOrEmpty(kind);
        if (kind != null) kindText.Text = kind;
    }

    /// <summary>Shows or hides the dot for new options, which the player still has to accept or refuse.</summary>
    public void SetNew(bool hasNewOptions) => newMark.Object.IsActive = hasNewOptions;

    private void ShowContent(bool hasPiece, Sprite? sprite, Color tint, Action? tap)
    {
        edge.IsEnabled = hasPiece;
        fill.Object.IsActive = hasPiece;
        dash.Object.IsActive = !hasPiece;
        (icon.Sprite, icon.Color, icon.IsEnabled) = (sprite, tint, sprite != null);
        onTap = tap;
    }
}
