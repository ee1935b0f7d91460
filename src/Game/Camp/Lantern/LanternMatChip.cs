/*
 * Fills one chip of the recipe row: Set writes the icon, the count and the tap action, and chooses
 * between two sets of colours by comparing the amounts.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>One material of a lantern's recipe, with the amount that the player has and the amount that is needed.</summary>
public sealed class LanternMatChip : TappableElement
{
    private const float CountFontSize = 20;
    /// <summary>
    /// A chip is 140 wide and its text is inset by 42 and 6, which leaves 92, so a text of this
    /// width has 6 to spare.
    /// </summary>
    private const float MaxCountTextWidth = 86;

    private static readonly Color MissingEdge = FlatPopupStyle.Line, MissingFill = FlatPopupStyle.Paper, MissingText = Hex(0xD9483A),
        EnoughEdge = Hex(0xA9CF9C), EnoughFill = Hex(0xF1FAEA), EnoughText = Hex(0x3F7A33);

    public Image edge = null!, fill = null!, icon = null!;
    public Label countText = null!;

    public void Set(Sprite? sprite, int have, int need, Action onTapped)
    {
        icon.Sprite = sprite;
        // The colours below depend on have < need, so 3/3 counts as enough and 2/3 as missing.
        SetTextAndShrinkToFit(countText, $"{have}/{need}", CountFontSize, MaxCountTextWidth);
        (edge.Color, fill.Color, countText.Color) = have < need ? (MissingEdge, MissingFill, MissingText) : (EnoughEdge, EnoughFill, EnoughText);
        onTap = onTapped;
    }
}
