using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Screens.Potions;

/// <summary>One of the two quick slots, as the potion bag shows it.</summary>
public sealed class BagPotSlot : TappableElement
{
    /// <summary><c>picked</c> is the frame around the slot that the player has tapped.</summary>
    public Image ring = null!, picked = null!, icon = null!, countBadge = null!;
    public UiRect dash = null!, plus = null!;
    public Label countText = null!;

    public void Set(Sprite? sprite, int count, bool isPicked, Action tap)
    {
        var full = sprite != null;
        // An empty slot has a dashed frame and a plus sign instead.
        ring.Object.IsActive = icon.Object.IsActive = countBadge.Object.IsActive = full;
        dash.Object.IsActive = plus.Object.IsActive = !full;
        icon.Sprite = sprite;
        countText.Text = count.ToString(CultureInfo.InvariantCulture);
        picked.Object.IsActive = isPicked;
        onTap = tap;
    }

    /// <summary>Makes the slot larger while a potion is dragged over it.</summary>
    public void Hover(bool isHovered) => Object.Scale = new Vector2(isHovered ? 1.06f : 1);
}
