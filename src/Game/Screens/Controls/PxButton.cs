using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A button whose colours follow one of five styles.</summary>
public sealed class PxButton : TapPiece
{
    public Image? fill, edge, bevel;
    public Label? label, sub;
    public Outline? warmOutline;
    public Style style;
    public bool flat;

    public enum Style { Orange, Green, Off, Cream, Warm }

    public void Set(string text, Style s, Action? tap, bool enabled = true)
    {
        if (label != null) label.Text = text;
        onTap = tap;
        SetStyle(enabled ? s : Style.Off);
        Button.IsInteractable = enabled;
    }

    public void SetStyle(Style s)
    {
        style = s;
        var (face, rim, text) = Look(s, flat);
        if (fill != null) fill.Color = face;
        if (edge != null) edge.Color = rim;
        if (bevel != null) bevel.IsEnabled = s != Style.Off && !flat;
        if (warmOutline != null) warmOutline.IsEnabled = s == Style.Warm;
        if (label != null) label.Color = text;
        if (sub != null) sub.Color = text.WithAlpha(0.85f);
    }

    public void SetSub(string? text)
    {
        if (sub == null) return;
        sub.Object.IsActive = !string.IsNullOrEmpty(text);
        sub.Text = text ?? "";
    }

    private static (Color Fill, Color Edge, Color Text) Look(Style s, bool flat) => s switch
    {
        Style.Green => (flat ? FlatPopupStyle.Success : PixelUi.Green, PixelUi.GreenEdge, PixelUi.BtnText),
        Style.Off => (flat ? FlatPopupStyle.Disabled : PixelUi.Off, PixelUi.OffEdge, flat ? FlatPopupStyle.Muted : PixelUi.OffText),
        Style.Cream => (flat ? FlatPopupStyle.Neutral : PixelUi.BoxLight, PixelUi.BoxEdge, PixelUi.Ink),
        Style.Warm => (FlatPopupStyle.Warm, FlatPopupStyle.WarmBorder, PixelUi.Ink),
        _ => (flat ? FlatPopupStyle.Primary : PixelUi.Orange, PixelUi.OrangeEdge, PixelUi.BtnText),
    };
}
