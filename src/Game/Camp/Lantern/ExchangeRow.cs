using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>A trade of two common materials of a region for its rare one. All three are hidden until the hero has reached the region.</summary>
public sealed class ExchangeRow : UiElement
{
    private static readonly Color OpenFill = FlatPopupStyle.Card, LockedFill = FlatPopupStyle.Neutral, SilhouetteColor = Color.Black.Fade(0.2f),
        OkText = Hex(0x3F7A33), LackText = Hex(0xD9483A);

    public Image fill = null!, iconA = null!, iconB = null!, iconOut = null!;
    public Label regionText = null!, nameA = null!, nameB = null!, nameOut = null!, countA = null!, countB = null!;
    public FlatButton tradeButton = null!;
    public SceneObject lockMark = null!;

    /// <param name="need">Amount that the trade takes of each of the materials A and B.</param>
    /// <param name="isOpen">True when the hero has reached the region.</param>
    public void Set(string region, Sprite? spriteA, string textA, int haveA, Sprite? spriteB, string textB, int haveB,
        Sprite? spriteOut, string textOut, int need, bool isOpen, bool canTrade, Action onTrade)
    {
        fill.Color = isOpen ? OpenFill : LockedFill;
        regionText.Text = region;
        ShowMaterial(iconA, spriteA, nameA, textA, isOpen);
        ShowMaterial(iconB, spriteB, nameB, textB, isOpen);
        ShowMaterial(iconOut, spriteOut, nameOut, textOut, isOpen);
        ShowCount(countA, haveA, need, isOpen);
        ShowCount(countB, haveB, need, isOpen);
        tradeButton.Object.IsActive = isOpen;
        lockMark.IsActive = !isOpen;
        tradeButton.Set(text: null, onTrade, canTrade);
        // The button accepts taps even when it looks disabled, so that a tap can show the reason, for example a full bag.
        tradeButton.Button.IsInteractable = true;
    }

    private static void ShowMaterial(Image icon, Sprite? sprite, Label text, string name, bool isOpen)
    {
        icon.Sprite = sprite;
        icon.Color = isOpen ? Color.White : SilhouetteColor;
        text.Text = isOpen ? name : LanternTile.UnknownName;
    }

    private static void ShowCount(Label text, int have, int need, bool isOpen)
    {
        text.Object.IsActive = isOpen;
        text.Text = $"{have}/{need}";
        text.Color = have < need ? LackText : OkText;
    }
}
