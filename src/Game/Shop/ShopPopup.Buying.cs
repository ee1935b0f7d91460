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
    /// <summary>If gems and feathers are gained together, their texts start this far above and below the centre. In design pixels.</summary>
    private const float GainOffsetYPx = 30;

    public CurrencyFly fly = null!;
    public Func<IconCount> gainTemplate = null!;

    private void SetUpBuying()
    {
        adButton.Set(null, WatchGemAd);
        adFeatherButton.Set(null, WatchFeatherAd);
        AdTvIcon.On(adButton);
        AdTvIcon.On(adFeatherButton);
        var offers = ShopCatalog.Feathers;
        for (var i = 0; i < featherButtons.Length; i++)
        {
            var (button, offer) = (featherButtons[i], offers[i]);
            button.Set(null, [Pays] () => BuyFeather(offer.Feathers, offer.Gems, button));
        }
        for (var i = 0; i < gemButtons.Length; i++)
        {
            var (button, pack) = (gemButtons[i], i);
            button.Set(null, [Pays] () => BuyGems(pack, button));
        }
    }

    private void BuyPack(ShopCatalog.Pack pack)
    {
        if (!IsOffered(pack.Id) || ShopGrant.Owned(pack.Id) || !HasRoom(pack.GearCount)) return;
        BuyProduct(pack.Id, got => ShowBought(got.Id, got.Chips.Count > 0 ? got.Chips : null, got.Gems, got.Feathers));
    }

    private static bool HasRoom(int pieces)
    {
        if (Inventory.FreeGearSlots >= pieces) return true;
        Toast(Loc.Get("shopui_need_gear_room", pieces, Inventory.GearSlots));
        return false;
    }

    private void BuyGems(int packIndex, UiRect from) => BuyProduct(ShopGrant.GemSku(packIndex), got => FlyGems(got.Gems, from));

    private void BuyProduct(string sku, Action<ShopGrant.Got> onBought) => IapService.Buy(sku, got =>
    {
        if (got != null) ShowGains(() => onBought(got));
    }, "shop");

    /// <summary>Shows what was gained. If the shop was closed in the meantime, only refreshes the open popups, which may show the purchase.</summary>
    private void ShowGains(Action show)
    {
        if (Object.IsAlive) show();
        else PopupManager.Instance.RefreshAll();
    }

    private void BuyFeather(int feathers, int priceInGems, UiRect start)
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

    /// <summary>
    /// Shows the popup that celebrates a purchase. The shop's counters keep their old values until the player closes it. Then the gained
    /// gems and feathers fly from the popup to the counters.
    /// </summary>
    private void ShowBought(string id, List<PackBoughtPopup.Chip>? chips, int gems, int feathers)
    {
        fly.Hold(gemText, gems);
        fly.Hold(featherText, feathers);
        Refresh();
        PackBoughtPopup.Open(id, chips, findChip =>
        {
            if (!Object.IsAlive) return;
            var offsetY = gems > 0 && feathers > 0 ? GainOffsetYPx : 0;
            AnimateGain(GemIcon, gems, findChip("gem"), offsetY, gemText, GetGemBalance, wasHeld: true);
            AnimateGain(FeatherIcon, feathers, findChip("feather"), -offsetY, featherText, GetFeatherBalance, wasHeld: true);
            Refresh();
        });
    }

    private static Sprite? GemIcon => Ui("HUD_Icon_Goods_Gem");

    private static Sprite? FeatherIcon => Ui("wing-feather");

    private void FlyGems(int amount, UiRect from)
    {
        AnimateGain(GemIcon, amount, from, 0, gemText, GetGemBalance, wasHeld: false);
        Refresh();
    }

    private void FlyFeathers(int amount, UiRect from)
    {
        AnimateGain(FeatherIcon, amount, from, 0, featherText, GetFeatherBalance, wasHeld: false);
        Refresh();
    }

    private void AnimateGain(Sprite? icon, int amount, UiRect? from, float offsetY, Label counter, Func<int> balance, bool wasHeld)
    {
        if (amount > 0) IconCount.RiseAt(gainTemplate, fly, from, icon, "+" + FormatAmount(amount), offsetY);
        fly.Play(icon, amount, from, counter.Object.Parent?.Find("Icon")?.Get<UiRect>(), counter, balance, wasHeld);
    }
}
