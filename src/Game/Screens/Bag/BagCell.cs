using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Bag;

/// <summary>A cell of a bag. It contains an item, is empty, or is locked.</summary>
public sealed class BagCell : TappableElement
{
    public static readonly (Color Fill, Color Edge) LockedColors = (PixelUi.Hex(0xF3EBE2), PixelUi.Hex(0xE8DCCF));

    public Image edge = null!, fill = null!, selected = null!, lockMark = null!, icon = null!;

    /// <summary>The dashed background, which is shown while the cell is empty.</summary>
    public UiRect dash = null!;

    /// <summary>The count at the lower right, and a short tag at the upper left.</summary>
    public Label countText = null!, tagText = null!;

    public void SetItem(Sprite? sprite, int count, (Color Fill, Color Edge) tint, bool isSelected, string? tag, Action? tap)
    {
        ShowParts(hasItem: true, isEmpty: false, isLocked: false);
        (fill.Color, edge.Color) = tint;
        SetSelected(isSelected);
        icon.Sprite = sprite;
        icon.IsEnabled = sprite != null;
        SetOptionalText(countText, count > 0 ? count.ToString(CultureInfo.InvariantCulture) : null);
        SetOptionalText(tagText, tag);
        onTap = tap;
    }

    public void SetSelected(bool isSelected) => selected.Object.IsActive = isSelected;

    public void SetEmpty()
    {
        ShowParts(hasItem: false, isEmpty: true, isLocked: false);
        onTap = null;
    }

    public void SetLocked(Action? tap)
    {
        ShowParts(hasItem: false, isEmpty: false, isLocked: true);
        onTap = tap;
    }

    private static void SetOptionalText(Label label, string? text)
    {
        label.Object.IsActive = !string.IsNullOrEmpty(text);
        if (text != null) label.Text = text;
    }

    private void ShowParts(bool hasItem, bool isEmpty, bool isLocked)
    {
        edge.IsEnabled = !isEmpty;
        fill.Object.IsActive = !isEmpty;
        dash.Object.IsActive = isEmpty;
        lockMark.Object.IsActive = isLocked;
        icon.Object.IsActive = hasItem;
        if (isLocked) (fill.Color, edge.Color) = LockedColors;
        if (hasItem) return;
        SetSelected(false);
        countText.Object.IsActive = tagText.Object.IsActive = false;
    }
}
