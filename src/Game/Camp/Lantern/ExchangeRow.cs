using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Lantern;

/// <summary>What a region trades: two of its materials for its rare one. Until the hero was there it's a secret.</summary>
public sealed class ExchangeRow : UiElement
{
    private static readonly Color
        OpenFill = FlatPopupStyle.Card, ShutFill = FlatPopupStyle.Neutral, ShutArt = Color.Black.Fade(0.2f),
        OkText = Hex(0x3F7A33), LackText = Hex(0xD9483A);

    public Image fill = null!, iconA = null!, iconB = null!, iconOut = null!;
    public Label regionText = null!, nameA = null!, nameB = null!, nameOut = null!, countA = null!, countB = null!;
    public FlatButton tradeButton = null!;
    public SceneObject lockMark = null!;

    public void Set(string region, Sprite? spriteA, string a, int haveA, Sprite? spriteB, string b, int haveB, Sprite? spriteOut, string rare,
        int need, bool open, bool ready, Action trade)
    {
        fill.Color = open ? OpenFill : ShutFill;
        regionText.Text = region;
        Show(iconA, spriteA, nameA, a, open);
        Show(iconB, spriteB, nameB, b, open);
        Show(iconOut, spriteOut, nameOut, rare, open);
        Count(countA, haveA, need, open);
        Count(countB, haveB, need, open);
        tradeButton.Object.IsActive = open;
        lockMark.IsActive = !open;
        tradeButton.Set(null, trade, ready);
        // Off, it still says what is wrong.
        tradeButton.Button.IsInteractable = true;
    }

    private static void Show(Image icon, Sprite? sprite, Label text, string name, bool open)
    {
        icon.Sprite = sprite;
        icon.Color = open ? Color.White : ShutArt;
        text.Text = open ? name : LanternTile.UnknownName;
    }

    private static void Count(Label text, int have, int need, bool open)
    {
        text.Object.IsActive = open;
        text.Text = $"{have}/{need}";
        text.Color = have < need ? LackText : OkText;
    }
}
