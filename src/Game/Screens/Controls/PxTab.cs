using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A tab in a box of its own, or a segment of a bar.</summary>
public sealed class PxTab : TapPiece
{
    public Image? fill, edge, bevel;
    public Label? label;
    public bool selected, flatWhenSelected, segmented;

    public void Set(string? text, bool on, Action? tap)
    {
        if (text != null && label != null) label.Text = text;
        onTap = tap;
        SetSelected(on);
    }

    public void SetSelected(bool on)
    {
        selected = on;
        if (label != null) label.Color = on ? PixelUi.Ink : PixelUi.TabText;
        if (segmented)
        {
            if (fill != null) fill.Color = on ? FlatPopupStyle.Paper : FlatPopupStyle.Neutral;
            if (edge != null) edge.IsEnabled = false;
            if (bevel != null) bevel.IsEnabled = false;
            return;
        }
        if (fill != null) fill.Color = on ? PixelUi.BoxFill : PixelUi.TabFill;
        if (edge != null) edge.Color = on ? PixelUi.Accent : PixelUi.BoxEdge;
        if (!flatWhenSelected || bevel == null) return;
        bevel.IsEnabled = !on;
        bevel.Color = PixelUi.ShallowBevel;
    }
}
