/*
 * Shows one potion with its owned count and price, and is bound afresh at each
 * PotionPopup.Refresh, so that its button follows the current gems.
 */
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Potions;

/// <summary>A potion that the player can buy.</summary>
public sealed class PotionRow : UiElement
{
    public Image icon = null!;
    public Label countText = null!, nameText = null!, descText = null!;
    public FlatButton buy = null!;

    public void Bind(TrainBalance.Potion potion, int ownedGems, Action onBuy)
    {
        var count = TrainBalance.PotCount(potion.Id);
        icon.Sprite = PixelPopup.Ui(potion.Icon) ?? TrainBalance.BottleSprite(potion.Id);
        countText.Text = count.ToString();
        (nameText.Text, descText.Text) = (potion.Name, potion.Desc);
        var price = potion.Gem;
        // The limit comes before the price: at PotMax the button stays disabled, however many gems
        // there are. Below it, exactly the price is enough.
        if (count >= TrainBalance.PotMax) buy.Set(Loc.Get("potion_full"), onBuy, isEnabled: false);
        else buy.Set($"{TextIcon.Gem} {price}", onBuy, isEnabled: ownedGems >= price);
    }
}
