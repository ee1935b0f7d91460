using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>One lantern of the list; one that the hero never heard of is a shadow.</summary>
public sealed class LanternTile : TapPiece
{
    public static readonly Color UnknownArt = Color.Black.Fade(0.22f);
    public const string UnknownName = "???";

    private static readonly Color KnownFill = FlatPopupStyle.Card, UnknownFill = FlatPopupStyle.Neutral;

    public Image fill = null!, art = null!;
    public Label nameText = null!;
    public SceneObject unknown = null!, worn = null!, canDot = null!, selected = null!;

    public void Set(Sprite? sprite, string name, bool known, bool isWorn, bool can, bool isSelected, Action tap)
    {
        art.Sprite = sprite;
        art.Object.IsActive = sprite != null;
        art.Color = known ? Color.White : UnknownArt;
        fill.Color = known ? KnownFill : UnknownFill;
        unknown.IsActive = !known;
        nameText.Text = known ? name : UnknownName;
        nameText.Color = known ? FlatPopupStyle.Ink : FlatPopupStyle.Muted;
        worn.IsActive = isWorn;
        canDot.IsActive = can;
        selected.IsActive = isSelected;
        onTap = tap;
    }
}
