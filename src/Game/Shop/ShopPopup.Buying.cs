using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

// Buying, and how gains fly home.
public sealed partial class ShopPopup
{
    /// <summary>Between a gain of gems and one of feathers that show together.</summary>
    private const float GainSplit = 30;

    public CurrencyFly fly = null!;
    public Func<IconCount> gainTemplate = null!;

    private void WireBuying()
    {
        adButton.Set(null, Ad);
        adFeatherButton.Set(null, AdFeather);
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
        if (!IsOffered(pack.Id) || ShopGrant.Owned(pack.Id) || !HasRoom(pack.Pieces)) return;
        Buy(pack.Id, got => ShowBought(got.Id, got.Chips.Count > 0 ? got.Chips : null, got.Gems, got.Feathers));
    }

    private static bool HasRoom(int pieces)
    {
        if (Inventory.FreeGearSlots >= pieces) return true;
        Toast(Loc.Get("shopui_need_gear_room", pieces, Inventory.GearSlots));
        return false;
    }

    private void BuyGems(int i, UiRect from) => Buy(ShopGrant.GemSku(i), got => FlyGems(got.Gems, from));

    private void Buy(string sku, Action<ShopGrant.Got> bought) => IapService.Buy(sku, got =>
    {
        if (got != null) Tell(() => bought(got));
    }, "shop");

    /// <summary>This shop may be closed by now, and opened again, or the screen below it shows what was bought.</summary>
    private void Tell(Action gains)
    {
        if (Object.IsAlive) gains();
        else PopupManager.Instance.RefreshAll();
    }

    private void BuyFeather(int n, int gems, UiRect from)
    {
        if (!Data.Currency.TrySpend(CurrencyType.Gem, gems))
        {
            Toast(Loc.Get("popup_gem_lack"));
            return;
        }
        LogParams.GemUse("feather", gems);
        Data.Currency.Feathers += n;
        UserDataManager.Instance.SaveImmediate();
        FlyFeathers(n, from);
    }

    /// <summary>The counters keep their old balance until the feast is over; then the gains fly out of its chips.</summary>
    private void ShowBought(string id, List<PackBoughtPopup.Chip>? chips, int gems, int feathers)
    {
        fly.Hold(gemText, gems);
        fly.Hold(featherText, feathers);
        Refresh();
        PackBoughtPopup.Open(id, chips, chipOf =>
        {
            if (!Object.IsAlive) return;
            var dy = gems > 0 && feathers > 0 ? GainSplit : 0;
            Send(GemIcon, gems, chipOf("gem"), dy, gemText, GemBalance, held: true);
            Send(FeatherIcon, feathers, chipOf("feather"), -dy, featherText, FeatherBalance, held: true);
            Refresh();
        });
    }

    private static Sprite? GemIcon => Ui("HUD_Icon_Goods_Gem");

    private static Sprite? FeatherIcon => Ui("wing-feather");

    private void FlyGems(int n, UiRect from)
    {
        Send(GemIcon, n, from, 0, gemText, GemBalance, held: false);
        Refresh();
    }

    private void FlyFeathers(int n, UiRect from)
    {
        Send(FeatherIcon, n, from, 0, featherText, FeatherBalance, held: false);
        Refresh();
    }

    private void Send(Sprite? icon, int n, UiRect? from, float dy, Label counter, Func<int> balance, bool held)
    {
        if (n > 0) IconCount.RiseAt(gainTemplate, fly, from, icon, "+" + Count(n), dy);
        fly.Play(icon, n, from, counter.Object.Parent?.Find("Icon")?.Get<UiRect>(), counter, balance, held);
    }
}
