using System.Globalization;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

// The two gifts of the day.
public sealed partial class ShopPopup
{
    public FlatButton adButton = null!, adFeatherButton = null!;
    public Label adNote = null!, adFeatherNote = null!;
    public UiRect adDot = null!, adFeatherDot = null!;

    private static string Clock8(double milliseconds)
    {
        var seconds = (long)Math.Ceiling(milliseconds / 1000);
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");
    }

    private static void ShowAd(FlatButton button, Label note, UiRect dot, double wait)
    {
        button.SetEnabled(wait == 0);
        button.SetText(wait == 0 ? Loc.Get(AdService.Key("common_watch_ad")) : Clock8(wait));
        note.Text = Loc.Get(wait == 0 ? "shopui_ad_ready" : "shopui_ad_every", ShopCatalog.AdCoolHours.ToString("0", CultureInfo.InvariantCulture));
        dot.Object.IsActive = wait == 0;
    }

    private void RefreshAds()
    {
        tabs[GoodsTab].SetState(tab == GoodsTab, AdReady);
        ShowAd(adButton, adNote, adDot, GemAdIn);
        ShowAd(adFeatherButton, adFeatherNote, adFeatherDot, FeatherAdIn);
    }

    private void Ad() => Watch(AdService.Shop, "shopui_gem_ad_wait", GemAdIn, () =>
    {
        Shop.AdGemAt = Inventory.NowMs;
        Data.Currency.Add(CurrencyType.Gem, ShopCatalog.AdGems);
    }, () => FlyGems(ShopCatalog.AdGems, adButton));

    private void AdFeather() => Watch(AdService.ShopFeather, "shopui_feather_ad_wait", FeatherAdIn, () =>
    {
        Shop.AdFeatherAt = Inventory.NowMs;
        Data.Currency.Feathers += ShopCatalog.AdFeathers;
    }, () => FlyFeathers(ShopCatalog.AdFeathers, adFeatherButton));

    /// <summary>The ad service writes the save, once, when the gift is given.</summary>
    private void Watch(string key, string waitKey, double wait, Action give, Action show)
    {
        if (wait > 0)
        {
            Toast(Loc.Get(waitKey, Clock8(wait)));
            return;
        }
        AdService.Show(key, granted =>
        {
            if (!granted) return;
            // Also when the shop was closed meanwhile: the ad was watched, and counts.
            give();
            Tell(show);
        });
    }
}
