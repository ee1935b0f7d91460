using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>A cell of a bag: an item, an empty place or a locked one.</summary>
public sealed class BagCell : TapPiece
{
    public static readonly (Color Fill, Color Edge) Locked = (PixelUi.Hex(0xF3EBE2), PixelUi.Hex(0xE8DCCF));

    public Image edge = null!, fill = null!, selected = null!, lockMark = null!, icon = null!;
    public UiRect dash = null!;
    public Label countText = null!, tagText = null!;

    public void SetItem(Sprite? sprite, int count, (Color Fill, Color Edge) tint, bool isSelected, string? tag, Action? tap)
    {
        Show(item: true, empty: false, locked: false);
        (fill.Color, edge.Color) = tint;
        SetSelected(isSelected);
        icon.Sprite = sprite;
        icon.IsEnabled = sprite != null;
        Write(countText, count > 0 ? count.ToString(CultureInfo.InvariantCulture) : null);
        Write(tagText, tag);
        onTap = tap;
    }

    public void SetSelected(bool on) => selected.Object.IsActive = on;

    public void SetEmpty()
    {
        Show(item: false, empty: true, locked: false);
        onTap = null;
    }

    public void SetLocked(Action? tap)
    {
        Show(item: false, empty: false, locked: true);
        onTap = tap;
    }

    private static void Write(Label label, string? text)
    {
        label.Object.IsActive = !string.IsNullOrEmpty(text);
        if (text != null) label.Text = text;
    }

    private void Show(bool item, bool empty, bool locked)
    {
        edge.IsEnabled = !empty;
        fill.Object.IsActive = !empty;
        dash.Object.IsActive = empty;
        lockMark.Object.IsActive = locked;
        icon.Object.IsActive = item;
        if (locked) (fill.Color, edge.Color) = Locked;
        if (item) return;
        SetSelected(false);
        countText.Object.IsActive = tagText.Object.IsActive = false;
    }
}
