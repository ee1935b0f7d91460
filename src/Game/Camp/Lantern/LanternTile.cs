/*
 * Shows one lantern of the grid from the values passed to Set, which only decides how an unknown
 * lantern looks: tinted art, a question mark and a placeholder name.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>A lantern in the list. Lanterns that the player doesn't know yet are shown as dark shapes.</summary>
public sealed class LanternTile : TappableElement
{
    /// <summary>
    /// Public, like UnknownName, because the popup's detail view uses both to hide an unknown
    /// lantern in the same way.
    /// </summary>
    public static readonly Color UnknownLanternColor = Color.Black.Fade(0.22f);
    public const string UnknownName = "???";

    private static readonly Color KnownFill = FlatPopupStyle.Card, UnknownFill = FlatPopupStyle.Neutral;

    public Image fill = null!, art = null!;
    public Label nameText = null!;
    public SceneObject unknown = null!, worn = null!, canDot = null!, selected = null!;

    public void Set(Sprite? sprite, string name, bool isKnown, bool isWorn, bool canMake, bool isSelected, Action onTapped)
    {
        art.Sprite = sprite;
        art.Object.IsActive = sprite != null;
        art.Color = isKnown ? Color.White : UnknownLanternColor;
        fill.Color = isKnown ? KnownFill : UnknownFill;
        // Each flag is written in both directions, so a mark that was on for an earlier lantern
        // goes off when the tile is set again.
        unknown.IsActive = !isKnown;
        nameText.Text = isKnown ? name : UnknownName;
        nameText.Color = isKnown ? FlatPopupStyle.Ink : FlatPopupStyle.Muted;
        worn.IsActive = isWorn;
        canDot.IsActive = canMake;
        selected.IsActive = isSelected;
        onTap = onTapped;
    }
}
