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

    /// <summary>The count of the item. For a potion in a quick slot, also the number of this slot.</summary>
    public Label countText = null!, tagText = null!;

    private enum Content { Item, Nothing, Lock }

    public void SetItem(Sprite? sprite, int count, (Color Fill, Color Edge) tint, bool isSelected, string? tag, Action? tap)
    {
        ShowParts(Content.Item);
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
        ShowParts(Content.Nothing);
        onTap = null;
    }

    public void SetLocked(Action? tap)
    {
        ShowParts(Content.Lock);
        onTap = tap;
    }

    private static void SetOptionalText(Label label, string? text)
    {
        label.Object.IsActive = !string.IsNullOrEmpty(text);
        if (text != null) label.Text = text;
    }

    private void ShowParts(Content content)
    {
        edge.IsEnabled = fill.Object.IsActive = content != Content.Nothing;
        var dashedEdge = dash.Object;
        dashedEdge.IsActive = content == Content.Nothing;
        lockMark.Object.IsActive = content == Content.Lock;
        icon.Object.IsActive = content == Content.Item;
        if (content == Content.Lock) (fill.Color, edge.Color) = LockedColors;
        if (content == Content.Item) return; // Only items can be selected, and have a count or a tag.
        SetSelected(false);
        countText.Object.IsActive = tagText.Object.IsActive = false;
    }
}
