/*
 * Shows one item, or an empty or locked place. Kit.Slot assigns the parts, which Set and SetEmpty
 * need. Both share SetAppearance and then write the badge, tier mark and opacity themselves, so
 * that a reused slot keeps nothing visible from its previous state.
 */
using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A slot for one item, tinted by the item's tier.</summary>
public sealed class ItemSlot : TappableElement
{
    public Image fill = null!, edge = null!, icon = null!;
    public SceneObject countBadge = null!;
    public Label countText = null!;
    public FadeGroup group = null!;

    /// <summary>A dot in the colour of the tier. Hidden for items without a tier.</summary>
    public Image? tierMark;

    public void Set(Sprite? sprite, int count, int tier, Action? tap, float iconScale = 1)
    {
        var (strong, light, _) = GamePopup.GetTierColors(tier);
        // The fill goes only 35% of the way from the card colour to the tier's light colour. A
        // tier outside the colour table gets the colours of tier 0.
        SetAppearance(Color.Lerp(FlatPopupStyle.Card, light, 0.35f), strong, sprite, tap);
        icon.Object.Scale = new Vector2(iconScale);
        // A count of 1 still shows the badge; zero or less hides it.
        countBadge.IsActive = count > 0;
        countText.Text = count.ToString(CultureInfo.InvariantCulture);
        if (tierMark != null) tierMark.Object.IsActive = tier > 0;
        group.Alpha = 1; // SetEmpty makes a locked slot translucent.
    }

    public void SetEmpty(bool isLocked)
    {
        SetAppearance(FlatPopupStyle.Neutral, FlatPopupStyle.Line, null, null);
        countBadge.IsActive = false;
        if (tierMark != null) tierMark.Object.IsActive = false;
        group.Alpha = isLocked ? 0.4f : 1;
    }

    private void SetAppearance(Color fillColor, Color edgeColor, Sprite? sprite, Action? tap)
    {
        fill.Color = fillColor;
        edge.Color = edgeColor;
        if (tierMark != null) tierMark.Color = edgeColor;
        icon.Sprite = sprite;
        icon.IsEnabled = sprite != null;
        onTap = tap;
        // A null action, as from SetEmpty, also turns off the button.
        Button.IsInteractable = tap != null;
    }
}
