using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Gear;

/// <summary>A piece of gear, or room for one.</summary>
public sealed class GearCell : TapPiece
{
    private static readonly Color Faded = new(0.55f, 0.5f, 0.45f, 0.22f);

    public Image edge = null!, fill = null!, selected = null!, icon = null!, newMark = null!;
    public UiRect dash = null!;
    public Label kindText = null!;

    public void Set(Sprite? sprite, bool isSelected, Action tap)
    {
        Show(full: true, sprite, Color.White, tap);
        selected.Object.IsActive = isSelected;
        kindText.Object.IsActive = false;
    }

    /// <param name="ghost">What belongs here.</param>
    /// <param name="kind">And its name.</param>
    public void SetEmpty(Sprite? ghost, string? kind, Action? tap)
    {
        Show(full: false, ghost, Faded, tap);
        selected.Object.IsActive = newMark.Object.IsActive = false;
        kindText.Object.IsActive = !string.IsNullOrEmpty(kind);
        if (kind != null) kindText.Text = kind;
    }

    /// <summary>New options wait to be chosen.</summary>
    public void SetNew(bool on) => newMark.Object.IsActive = on;

    private void Show(bool full, Sprite? sprite, Color tint, Action? tap)
    {
        edge.IsEnabled = full;
        fill.Object.IsActive = full;
        dash.Object.IsActive = !full;
        (icon.Sprite, icon.Color, icon.IsEnabled) = (sprite, tint, sprite != null);
        onTap = tap;
    }
}
