using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

// Purchases, and the animation of what the player gains.
public sealed partial class ShopPopup
{
    /// <summary>If a pack contains gems and feathers, the gained numbers start this far above and below the centres of their pictures.</summary>
    private const float GainTextOffsetYPx = 30;

    public CurrencyFly fly = null!;
    public Func<IconCount> gainTemplate = null!;

    private void SetUpAdAndBuyButtons()
    {
        // RefreshGifts sets the texts of the ad buttons, because they change to a countdown after an ad.
        adButton.Set(text: null, WatchGemAd);
        adFeatherButton.Set(text: null, WatchFeatherAd);
        AdTvIcon.On(adButton);
        AdTvIcon.On(adFeatherButton);
        var offers = ShopCatalog.FeatherOffers;
        for (var i = 0; i < featherButtons.Length; i++)
        {
            var (button, offer) = (featherButtons[i], offers[i]);
            // [NeedsTimeToRead] makes a button ignore clicks until the player has had time to read its price.
            button.Set(text: null, [NeedsTimeToRead] () => BuyFeathers(offer.Feathers, offer.PriceInGems, button));
        }
        for (var i = 0; i < gemButtons.Length; i++)
        {
            var (button, packIndex) = (gemButtons[i], i);
            button.Set(text: null, [NeedsTimeToRead] () => BuyGems(packIndex, button));
        }
    }

    private void BuyPack(ShopCatalog.Pack pack)
    {
        if (!IsOffered(pack.Id) || ShopGrant.Owned(pack.Id) || !HasBagRoomForGear(pack.GearCount)) return;
        BuyProduct(pack.Id, goods => ShowBoughtPack(goods.Id, goods.Chips.Count > 0 ? goods.Chips : null, goods.Gems, goods.Feathers));
    }

    private static bool HasBagRoomForGear(int pieces)
    {
        if (Inventory.GearRoom >= pieces) return true;
        Toast(Loc.Get("shopui_need_gear_room", pieces, Inventory.GearSlots));
        return false;
    }

    private void BuyGems(int packIndex, UiRect from) => BuyProduct(ShopGrant.GemSku(packIndex), goods => FlyGems(goods.Gems, from));

    private void BuyProduct(string sku, Action<ShopGrant.Got> onBought) => IapService.Buy(sku, goods =>
    {
        if (goods != null) AnimateGainsIfOpen(() => onBought(goods));
    }, "shop");

    /// <summary>Shows what was gained. If the shop was closed in the meantime, only refreshes the open popups, which may show the purchase.</summary>
    private void AnimateGainsIfOpen(Action animateGains)
    {
        if (Object.IsAlive) animateGains();
        else PopupManager.Instance.RefreshOpenPopups();
    }

    private void BuyFeathers(int feathers, int priceInGems, UiRect start)
    {
        if (!Data.Currency.TrySpend(CurrencyType.Gem, priceInGems))
        {
            Toast(Loc.Get("popup_gem_lack"));
            return;
        }
        LogParams.GemUse("feather", priceInGems);
        Data.Currency.Feathers += feathers;
        UserDataManager.Instance.SaveImmediate();
        FlyFeathers(feathers, start);
    }

    private void ShowBoughtPack(string id, List<PackBoughtPopup.Chip>? chips, int gems, int feathers)
    {
        // The popup celebrates the purchase. The shop's counters keep their old values until the player closes it.
        fly.Hold(gemText, gems);
        fly.Hold(featherText, feathers);
        Refresh();
        PackBoughtPopup.Open(id, chips, findShownItem =>
        {
            if (!Object.IsAlive) return;
            // The gains fly from where the popup showed them. Two texts start at different heights, so that both can be read.
            var offsetY = gems > 0 && feathers > 0 ? GainTextOffsetYPx : 0;
            AnimateGain(GemIcon, gems, findShownItem("gem"), offsetY, gemText, GetGemBalance, isHeldBackFromCounter: true);
            AnimateGain(FeatherIcon, feathers, findShownItem("feather"), -offsetY, featherText, GetFeatherBalance, isHeldBackFromCounter: true);
            Refresh();
        });
    }

    private static Sprite? GemIcon => Ui("HUD_Icon_Goods_Gem");

    private static Sprite? FeatherIcon => Ui("wing-feather");

    private void FlyGems(int amount, UiRect from)
    {
        AnimateGain(GemIcon, amount, from, offsetY: 0, gemText, GetGemBalance, isHeldBackFromCounter: false);
        Refresh();
    }

    private void FlyFeathers(int amount, UiRect from)
    {
        AnimateGain(FeatherIcon, amount, from, offsetY: 0, featherText, GetFeatherBalance, isHeldBackFromCounter: false);
        Refresh();
    }

    private void AnimateGain(Sprite? icon, int amount, UiRect? from, float offsetY, Label counter, Func<int> getBalance, bool isHeldBackFromCounter)
    {
        if (amount > 0) IconCount.RiseAt(gainTemplate, fly, from, icon, "+" + FormatAmount(amount), offsetY);
        fly.Play(icon, amount, from, counter.Object.Parent?.Find("Icon")?.Get<UiRect>(), counter, getBalance, isHeldBackFromCounter);
    }
}
