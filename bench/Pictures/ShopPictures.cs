using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "ShopShots DIR [ko|en|ja]" first takes pictures of the shop without a payment service, as players normally see it. Then it uses one
/// in which everything is free: every tab, a purchase, its celebration, and how the purchased things fly to their counters.
/// </summary>
[Command("ShopShots")]
public static class ShopPictures
{
    private const int PackTab = 0, GoodsTab = 1;

    public static void Run(string[] args) => PopupPictures.PlayNewGame((game, renderer) =>
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var shots = 0;
        // Each file begins with its number, so the same name may be used several times.
        void Shot(string name)
        {
            renderer.Draw();
            PictureFile.WritePng(renderer.TakeScreenshot(), Path.Combine(folder, $"{shots++:00}-{name}.png"));
        }

        Loc.Set(args.Length > 1 ? args[1] : "en");
        TakePicturesWithoutPaymentService(game, Shot);
        IapService.Reset();
        PlatformServices.Store = new TestStore();
        IapService.Init();
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 1240);
        GamePopup.OpenShop();
        game.RunSeconds(0.5f);
        var shop = PopupManager.Instance.FindOpen<ShopPopup>()!;
        // Scroll from the top (1) to the end (0).
        for (var position = 1f; position >= 0; position -= 0.34f)
        {
            shop.packScroll.PositionShareFromBottom = position;
            game.RunFrames();
            Shot("packs");
        }
        shop.ShowTab(GoodsTab, shouldShowGems: false);
        game.RunSeconds(0.1f);
        Shot("goods");
        shop.adButton.onTap!();
        for (var i = 0; i < 4; i++)
        {
            game.RunSeconds(0.16f);
            Shot("gift");
        }
        shop.goodsScroll.PositionShareFromBottom = 0;
        game.RunFrames();
        Shot("feathers");
        foreach (var sku in (string[])["starter", "pass"])
        {
            shop.ShowTab(PackTab, shouldShowGems: false);
            shop.banners.First(b => b.id == sku).buyButton.onTap!();
            for (var i = 0; i < 5; i++)
            {
                game.RunSeconds(0.3f);
                Shot("bought-" + sku);
            }
            game.RunSeconds(2);
            Shot("bought-" + sku);
            PopupManager.Instance.FindOpen<PackBoughtPopup>()?.CloseSelf();
            game.RunSeconds(0.3f);
            Shot("home-" + sku);
        }
    });

    private static void TakePicturesWithoutPaymentService(HeadlessGame game, Action<string> writeNumberedPicture)
    {
        GamePopup.OpenShop();
        game.RunSeconds(0.5f);
        var shop = PopupManager.Instance.FindOpen<ShopPopup>()!;
        writeNumberedPicture("no-store-packs");
        // Scroll to the end.
        shop.packScroll.PositionShareFromBottom = 0;
        game.RunFrames();
        writeNumberedPicture("no-store-packs");
        shop.ShowTab(GoodsTab, shouldShowGems: false);
        game.RunSeconds(0.1f);
        writeNumberedPicture("no-store-goods");
        PopupManager.Instance.CloseAll();

        PopupManager.Instance.OpenPopup<BagPopup>();
        game.RunSeconds(0.5f);
        var bag = PopupManager.Instance.FindOpen<BagPopup>()!;
        // The bag offers more rows, and the camp's storage outside the camp. Without a payment service, both must say that they aren't for sale.
        bag.lockMsg.Click();
        game.RunSeconds(0.5f);
        writeNumberedPicture("no-store-bag");
        bag.tabs[1].onTap!();
        game.RunSeconds(0.1f);
        writeNumberedPicture("no-store-storage");
        PopupManager.Instance.CloseAll();
        game.RunSeconds(2);
    }
}
