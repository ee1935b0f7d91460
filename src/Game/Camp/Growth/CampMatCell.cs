/*
 * Shows one material of the next level's cost. Set compares the owned amount with the needed one,
 * and this single result picks the colours of the count, the edge and the background, so the three
 * agree.
 */
using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Growth;

/// <summary>A material that the next camp level costs, with the amount that the player has and needs.</summary>
public sealed class CampMatCell : UiElement
{
    public const float NameFontSize = 20;

    /// <summary>
    /// Fits the narrowest cell that CampPopup lays out: with four columns a cell is 137.5 wide, and
    /// the padding of 6 on both sides leaves 125.5.
    /// </summary>
    private const float NameMaxWidth = 124;

    private static readonly Color EnoughColor = Hex(0x4E923F), MissingColor = Hex(0xD9483A),
        EnoughEdge = Hex(0xBFE0AE), EnoughFill = Hex(0xF6FBF2), Edge = Hex(0xECDBC9);

    public Image edge = null!, fill = null!, icon = null!;
    public Label nameText = null!, countText = null!;

    public void Set(Sprite? sprite, string name, int have, int need)
    {
        icon.Object.IsActive = sprite != null;
        icon.Sprite = sprite;
        SetTextAndShrinkToFit(nameText, name, NameFontSize, NameMaxWidth);
        countText.Text = string.Format(CultureInfo.CurrentCulture, "{0:N0} / {1:N0}", have, need);
        // Owning exactly the needed amount is enough, so 20 / 20 is green.
        var enough = have >= need;
        countText.Color = enough ? EnoughColor : MissingColor;
        edge.Color = enough ? EnoughEdge : Edge;
        fill.Color = enough ? EnoughFill : Color.White;
    }
}
