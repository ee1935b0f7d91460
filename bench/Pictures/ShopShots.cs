using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "ShopShots DIR [ko|en|ja]" takes pictures of the shop with a store in which everything is free: every tab, a purchase, its
/// celebration, and how the purchased things fly to their counters.
/// </summary>
public static class ShopShots
{
    public static void Run(string[] args) => Popups.PlayGame((game, renderer) =>
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var shots = 0;
        void Shot(string name)
        {
            renderer.Draw();
            PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{shots++:00}-{name}.png"));
        }

        Loc.Set(args.Length > 1 ? args[1] : "en");
        IapService.Stop();
        PlatformServices.Store = new TestStore();
        IapService.Init();
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 1240);
        GamePopup.OpenShop();
        game.Seconds(0.5f);
        var shop = PopupManager.Instance.Find<ShopPopup>()!;
        for (var at = 1f; at >= 0; at -= 0.34f)
        {
            shop.packScroll.Position = at;
            game.Frames();
            Shot("packs");
        }
        shop.ShowTab(1, false);
        game.Seconds(0.1f);
        Shot("goods");
        shop.adButton.onTap!();
        foreach (var _ in Enumerable.Range(0, 4))
        {
            game.Seconds(0.16f);
            Shot("gift");
        }
        shop.goodsScroll.Position = 0;
        game.Frames();
        Shot("feathers");
        foreach (var sku in (string[])["starter", "pass"])
        {
            shop.ShowTab(0, false);
            shop.banners.First(b => b.id == sku).buyButton.onTap!();
            for (var i = 0; i < 5; i++)
            {
                game.Seconds(0.3f);
                Shot("bought-" + sku);
            }
            game.Seconds(2);
            Shot("bought-" + sku);
            PopupManager.Instance.Find<PackBoughtPopup>()?.CloseSelf();
            game.Seconds(0.3f);
            Shot("home-" + sku);
        }
    });
}
