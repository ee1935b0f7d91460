/*
 * Drives the shop through a scripted session in a headless game and writes a numbered picture
 * after each step. Run first lets ShowWithoutStore take its pictures, then swaps in a TestStore
 * and plays the purchases. Both parts write through the local function Shot, so one counter
 * numbers the whole session. The game advances only where the script runs frames or seconds, so
 * these waits decide which moment of an animation a picture shows.
 */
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
/// "ShopShots DIR [ko|en|ja]" first takes pictures of the shop without a store, as players normally see it. Then it uses a store in
/// which everything is free: every tab, a purchase, its celebration, and how the purchased things fly to their counters.
/// </summary>
public static class ShopShots
{
    public static void Run(string[] args) => Popups.PlayGame((game, renderer) =>
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var shots = 0;
        // The number keeps repeated names apart and the files in order. The part without a store
        // writes 00 to 04, so the first "packs" picture is "05-packs.png".
        void Shot(string name)
        {
            renderer.Draw();
            PictureFile.WritePng(renderer.Screenshot(), Path.Combine(folder, $"{shots++:00}-{name}.png"));
        }

        Loc.Set(args.Length > 1 ? args[1] : "en");
        ShowWithoutStore(game, Shot);
        IapService.Reset();
        // The store is replaced between Reset and Init, so that Init already finds the TestStore.
        PlatformServices.Store = new TestStore();
        IapService.Init();
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, 1240);
        GamePopup.OpenShop();
        game.RunSeconds(0.5f);
        var shop = PopupManager.Instance.Find<ShopPopup>()!;
        // Takes three pictures, at 1, 0.66 and 0.32. The next value would be about -0.02, which
        // ends the loop.
        for (var at = 1f; at >= 0; at -= 0.34f)
        {
            shop.packScroll.RelativePosition = at;
            game.RunFrames();
            Shot("packs");
        }
        shop.ShowTab(1, false);
        game.RunSeconds(0.1f);
        Shot("goods");
        shop.adButton.onTap!();
        foreach (var _ in Enumerable.Range(0, 4))
        {
            game.RunSeconds(0.16f);
            Shot("gift");
        }
        shop.goodsScroll.RelativePosition = 0;
        game.RunFrames();
        Shot("feathers");
        foreach (var sku in (string[])["starter", "pass"])
        {
            shop.ShowTab(0, false);
            shop.banners.First(b => b.id == sku).buyButton.onTap!();
            // Five pictures cover the first 1.5 seconds after the tap. The one after the loop
            // shows the state at 3.5 seconds.
            for (var i = 0; i < 5; i++)
            {
                game.RunSeconds(0.3f);
                Shot("bought-" + sku);
            }
            game.RunSeconds(2);
            Shot("bought-" + sku);
            // If no such popup is open, nothing is closed and the "home" picture is still taken.
            PopupManager.Instance.Find<PackBoughtPopup>()?.CloseSelf();
            game.RunSeconds(0.3f);
            Shot("home-" + sku);
        }
    });

    /// <summary>
    /// Must run before Run sets the TestStore. It closes its popups and lets two seconds pass, so
    /// that the second part opens the shop afresh.
    /// </summary>
    private static void ShowWithoutStore(HeadlessGame game, Action<string> shot)
    {
        GamePopup.OpenShop();
        game.RunSeconds(0.5f);
        var shop = PopupManager.Instance.Find<ShopPopup>()!;
        shot("no-store-packs");
        shop.packScroll.RelativePosition = 0;
        game.RunFrames();
        shot("no-store-packs");
        shop.ShowTab(1, false);
        game.RunSeconds(0.1f);
        shot("no-store-goods");
        PopupManager.Instance.CloseAll();

        PopupManager.Instance.OpenPopup<BagPopup>();
        game.RunSeconds(0.5f);
        var bag = PopupManager.Instance.Find<BagPopup>()!;
        bag.lockMsg.Click();
        game.RunSeconds(0.5f);
        shot("no-store-bag");
        bag.tabs[1].onTap!();
        game.RunSeconds(0.1f);
        shot("no-store-storage");
        PopupManager.Instance.CloseAll();
        game.RunSeconds(2);
    }
}
