using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A tab with a box of its own, or one segment of a bar, for new screens. All present screens use <see cref="FlatTab"/> instead.</summary>
public sealed class PxTab : TappableElement
{
    public Image? fill, edge, bevel;
    public Label? label;
    public bool selected, flatWhenSelected, segmented;

    public void Set(string? text, bool isSelected, Action? tap)
    {
        if (text != null && label != null) label.Text = text;
        onTap = tap;
        SetSelected(isSelected);
    }

    public void SetSelected(bool isSelected)
    {
        selected = isSelected;
        if (label != null) label.Color = isSelected ? PixelUi.Ink : PixelUi.TabText;
        // A segment is a tab that touches its neighbours and shares a frame with them. Only its fill shows whether it is selected.
        if (segmented)
        {
            ShowSelectionByFill();
            return;
        }
        if (fill != null) fill.Color = isSelected ? PixelUi.BoxFill : PixelUi.TabFill;
        if (edge != null) edge.Color = isSelected ? PixelUi.Accent : PixelUi.BoxEdge;
        // A bevel makes a tab look raised. With flatWhenSelected, it is hidden on the selected tab.
        if (!flatWhenSelected || bevel == null) return;
        bevel.IsEnabled = !isSelected;
        bevel.Color = PixelUi.ShallowBevel;
    }

    private void ShowSelectionByFill()
    {
        if (fill != null) fill.Color = selected ? FlatPopupStyle.Paper : FlatPopupStyle.Neutral;
        if (edge != null) edge.IsEnabled = false;
        if (bevel != null) bevel.IsEnabled = false;
    }
}
