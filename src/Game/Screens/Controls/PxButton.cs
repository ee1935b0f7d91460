/*
 * Colours a button and sets its text and action. Set passes the style on to SetStyle, which
 * recolours those parts that aren't null, while SetSub changes only the second line of text.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A button in one of five colour styles, for new screens. All present screens use <see cref="FlatButton"/> instead.</summary>
public sealed class PxButton : TappableElement
{
    public Image? fill, edge, bevel;
    public Label? label, sub;
    public Outline? warmOutline;
    public Style style;
    /// <summary>
    /// Read only while SetStyle runs, so a change shows after the next call of SetStyle or Set.
    /// </summary>
    public bool flat;

    public enum Style { Orange, Green, Off, Cream, Warm }

    public void Set(string text, Style newStyle, Action? tap, bool enabled = true)
    {
        if (label != null) label.Text = text;
        // Replaces the previous action, so repeated refreshes don't add up.
        onTap = tap;
        // A disabled button stores Off, not the requested style: after Set with Green and enabled
        // false, style is Off.
        SetStyle(enabled ? newStyle : Style.Off);
        Button.IsInteractable = enabled;
    }

    /// <summary>
    /// Changes only the looks. The action and whether the button reacts stay as they are.
    /// </summary>
    public void SetStyle(Style newStyle)
    {
        style = newStyle;
        var (face, rim, text) = GetColors(newStyle, flat);
        if (fill != null) fill.Color = face;
        if (edge != null) edge.Color = rim;
        if (bevel != null) bevel.IsEnabled = newStyle != Style.Off && !flat;
        if (warmOutline != null) warmOutline.IsEnabled = newStyle == Style.Warm;
        if (label != null) label.Color = text;
        if (sub != null) sub.Color = text.WithAlpha(0.85f);
    }

    public void SetSub(string? text)
    {
        if (sub == null) return;
        sub.Object.IsActive = !string.IsNullOrEmpty(text);
        sub.Text = text ?? "";
    }

    /// <summary>
    /// Warm looks the same with and without isFlat. Orange has no case of its own and gets the
    /// default colours.
    /// </summary>
    private static (Color Fill, Color Edge, Color Text) GetColors(Style s, bool isFlat) => s switch
    {
        Style.Green => (isFlat ? FlatPopupStyle.Success : PixelUi.Green, PixelUi.GreenEdge, PixelUi.BtnText),
        Style.Off => (isFlat ? FlatPopupStyle.Disabled : PixelUi.Off, PixelUi.OffEdge, isFlat ? FlatPopupStyle.Muted : PixelUi.OffText),
        Style.Cream => (isFlat ? FlatPopupStyle.Neutral : PixelUi.BoxLight, PixelUi.BoxEdge, PixelUi.Ink),
        Style.Warm => (FlatPopupStyle.Warm, FlatPopupStyle.WarmBorder, PixelUi.Ink),
        _ => (isFlat ? FlatPopupStyle.Primary : PixelUi.Orange, PixelUi.OrangeEdge, PixelUi.BtnText),
    };
}
