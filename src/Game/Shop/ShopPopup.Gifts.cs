using System.Globalization;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

// The gems and the feathers that the player gets for free again and again, by watching an ad.
public sealed partial class ShopPopup
{
    public FlatButton adButton = null!, adFeatherButton = null!;
    public Label adNote = null!, adFeatherNote = null!;
    public UiRect adDot = null!, adFeatherDot = null!;

    private static string FormatCountdown(double milliseconds)
    {
        var seconds = (long)Math.Ceiling(milliseconds / 1000);
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");
    }

    private static void UpdateGiftButton(FlatButton button, Label note, UiRect newsDot, double waitMs)
    {
        button.SetEnabled(waitMs == 0);
        button.SetText(waitMs == 0 ? Loc.Get(AdService.Key("common_watch_ad")) : FormatCountdown(waitMs));
        note.Text = Loc.Get(waitMs == 0 ? "shopui_ad_ready" : "shopui_ad_every", ShopCatalog.AdCoolHours.ToString("0", CultureInfo.InvariantCulture));
        newsDot.Object.IsActive = waitMs == 0;
    }

    private void RefreshGifts()
    {
        tabs[GoodsTab].SetState(selectedTab == GoodsTab, AdReady);
        UpdateGiftButton(adButton, adNote, adDot, GemAdIn);
        UpdateGiftButton(adFeatherButton, adFeatherNote, adFeatherDot, FeatherAdIn);
    }

    private void WatchGemAd() => WatchAd(AdService.Shop, "shopui_gem_ad_wait", GemAdIn, () =>
    {
        Shop.AdGemAt = Inventory.NowMs;
        Data.Currency.Add(CurrencyType.Gem, ShopCatalog.AdGems);
    }, () => FlyGems(ShopCatalog.AdGems, adButton));

    private void WatchFeatherAd() => WatchAd(AdService.ShopFeather, "shopui_feather_ad_wait", FeatherAdIn, () =>
    {
        Shop.AdFeatherAt = Inventory.NowMs;
        Data.Currency.Feathers += ShopCatalog.AdFeathers;
    }, () => FlyFeathers(ShopCatalog.AdFeathers, adFeatherButton));

    /// <summary>Shows an ad and then grants a gift. The ad service saves the game when the gift is granted.</summary>
    private void WatchAd(string adKey, string waitMessageKey, double waitMs, Action grantGift, Action showGift)
    {
        if (waitMs > 0)
        {
            Toast(Loc.Get(waitMessageKey, FormatCountdown(waitMs)));
            return;
        }
        AdService.Show(adKey, granted =>
        {
            if (!granted) return;
            // Grant the gift even if the shop was closed in the meantime, because the player has watched the ad.
            grantGift();
            AnimateGainsIfOpen(showGift);
        });
    }
}
