using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hud.WorldMap;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.Shop;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Shop;

public sealed class ShopScreenTests : FieldTest
{
    private static UserData Save => UserDataManager.Instance.Data;

    public ShopScreenTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Init("en");
        // The store answers on the main thread, some frames later.
        MainThread.Create();
        IapService.Reset();
        PlatformServices.Store = new TestStore();
        SdkKeys.IapStoreReady = true;
        IapService.Init();
        RunFrames(6);
    }

    [Theory]
    [InlineData(1, 0, true, false, false)]
    [InlineData(5, 0, false, false, false)]
    [InlineData(4, 4, false, false, false)]
    [InlineData(4, 5, false, true, false)]
    [InlineData(6, 3, false, true, false)]
    [InlineData(8, 7, false, false, true)]
    [InlineData(9, 3, false, false, true)]
    [InlineData(12, 8, false, false, false)]
    public void PacksAreSoldOnlyWhileTheyHelpThePlayer(int campLevel, int swordTier, bool isStarterSold, bool isStarlightSold, bool isAngelSold)
    {
        Save.Camp.Lv = campLevel;
        if (swordTier > 0) Save.Inventory.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, swordTier));
        // Pickaxes don't count.
        Save.Inventory.Picks.Add(CraftBalance.MakeGear(CraftBalance.Cat.Pick, 9));
        Assert.Equal(isStarterSold, ShopPopup.StarterOpen);
        Assert.Equal(isStarlightSold, ShopPopup.StarlightOpen);
        Assert.Equal(isAngelSold, ShopPopup.AngelOpen);
    }

    [Theory]
    // The store hasn't sent its prices yet, so the shop shows those of the catalogue.
    [InlineData(true)]
    // Without a store there are neither prices nor discounts.
    [InlineData(false)]
    public void PricesAreShownOnlyIfThereIsAStore(bool hasStore)
    {
        IapService.Reset();
        PlatformServices.Store = hasStore ? new TestStore() : new NoStore();
        Save.Camp.Lv = ShopCatalog.PackOfferRanges[0].FromLv;
        Save.Currency.Feathers = 0;
        // The player has just taken the free gifts. Without a store, the shop has nothing new to offer, so its button has no red dot.
        Save.Shop.AdGemAt = Save.Shop.AdFeatherAt = Inventory.NowMs;
        Assert.Equal(hasStore, ShopPopup.HasDot);

        var shop = OpenShop();
        Assert.Equal(hasStore, shop.banners.Single(static banner => banner.id == "noads").Object.IsActive);
        Assert.Equal(hasStore, ReadTexts(shop).Contains("₩33,000"));
        Assert.All(shop.banners.Where(static banner => banner.Object.IsActive), banner =>
            Assert.Equal(hasStore, banner.limText.Text != IapService.NotForSaleMessage));
        // The second tab sells gems for money, and feathers for gems. Feathers can be bought in any case.
        shop.ShowTab(newTab: 1, shouldShowGems: false);
        Assert.Equal(hasStore, ReadTexts(shop).Contains("₩1,500"));
        Assert.Equal(hasStore ? 0 : ShopCatalog.GemOffers.Length, ReadTexts(shop).Count(static text => text == IapService.NotForSaleMessage));
        Save.Currency.Add(CurrencyType.Gem, 100);
        shop.featherButtons[0].onTap!();
        Assert.Equal(10, Save.Currency.Feathers);

        // Other screens sell something, too: the map sells feathers, and the bag and the furnace sell packs.
        Save.Currency.Feathers = 0;
        Field.Teleport(new Vector2(1000.5f, 1060.5f));
        var map = Open<MapPopup>();
        map.campBtn.onTap!();
        Assert.Equal(hasStore, ReadTexts(map).Contains("₩3,000"));

        var bag = Open<BagPopup>();
        Assert.Equal(hasStore, !ReadTexts(bag).Contains(IapService.NotForSaleMessage));
        bag.tabs[1].onTap!();
        Assert.Equal(hasStore, bag.gateButton.Object.IsActiveInScene);
        Assert.Equal(hasStore, !ReadTexts(bag).Contains(IapService.NotForSaleMessage));
        Assert.Equal(hasStore, !ReadTexts(Open<FurnacePopup>()).Contains(IapService.NotForSaleMessage));

        List<string> ReadTexts(PopupBase popup)
        {
            List<Label> labels = [];
            popup.Object.GetAllInSelfOrChildren(labels);
            var texts = labels.Where(static label => label.Object.IsActiveInScene).Select(static label => label.Text).ToList();
            if (!hasStore) Assert.DoesNotContain(texts, static text => text.Contains('₩') || text.Contains("%\noff"));
            return texts;
        }
    }

    [Fact]
    public void ABannerIsCutOffAtTheBottomToShowThatThereAreMore()
    {
        // If the visible part of the list ended between two banners, players would think that they see all packs.
        var shop = OpenShop();
        foreach (var gearPack in (string?[])[null, "starter", "starlight", "angel"])
            foreach (var soldOut in (string[][])[[], ["miner"], ["bundle"], ["miner", "bundle"]])
                CheckBanners(gearPack, soldOut);

        // At most one pack with gear is sold at a time. All other packs are sold except those that the player has already bought.
        void CheckBanners(string? gearPack, string[] soldOut)
        {
            foreach (var banner in shop.banners)
            {
                var isGearPack = ShopCatalog.Find(banner.id)!.Kind == ShopCatalog.Kind.Starter;
                banner.Object.IsActive = isGearPack ? banner.id == gearPack : !soldOut.Contains(banner.id);
            }
            RunFrames(2);
            var endsWithinBanner = shop.banners.Any(banner => banner.Object.IsActive && IsCutOff(banner));
            Assert.True(shop.packScroll.MaxScrolledPx <= 0 || endsWithinBanner, $"{gearPack} without {string.Join(" and ", soldOut)}");
        }

        // At least 24 pixels of the banner are visible, and at least 24 are cut off.
        bool IsCutOff(ShopBanner banner)
        {
            var viewBottom = shop.packScroll.Area.LocalRect.Bottom;
            var inner = banner.Area.GetRectIn(shop.packScroll).Grow(-24);
            return inner.Bottom < viewBottom && inner.Top > viewBottom;
        }
    }

    [Fact]
    public void BoughtGemsAreCountedInTheShopAfterTheCelebrationWasClosed()
    {
        var shop = OpenShop();
        var (gemsBefore, feathersBefore) = (shop.gemText.Text, Save.Currency.Feathers);
        Buy(shop, "starter");
        var celebration = PopupManager.Instance.FindOpen<PackBoughtPopup>()!;
        // Two pieces of gear, 300 gems and 10 feathers. The shop counts them only when the celebration is over.
        Assert.Equal(["", "", "×300", "×10"], celebration.chips.Object.Children.Select(static child => child.Get<RewardChip>()!.count.Text));
        Assert.Equal(gemsBefore, shop.gemText.Text);
        // The celebration opens when the store has answered. An early tap is ignored, because it may still be meant for the shop.
        Tap(celebration.okButton.Area);
        Assert.True(celebration.IsAlive);
        WaitWhilePlayerReadsScreen();
        PopupManager.Instance.TryCloseTopByBackKey();
        RunFrames(200);
        Assert.Equal("300", shop.gemText.Text);
        Assert.Equal($"{feathersBefore + 10}", shop.featherText.Text);
        Assert.False(shop.banners.First(static banner => banner.id == "starter").Object.IsActive);
    }

    [Theory]
    [InlineData("starter")]
    [InlineData("starlight")]
    [InlineData("angel")]
    public void BoughtGearHasTheOptionsThatItsPreviewShows(string pack)
    {
        // Some packs are sold only from a certain camp level on. For the others, FromLv is 0.
        Save.Camp.Lv = ShopCatalog.PackOfferRanges.FirstOrDefault(progress => progress.Id == pack).FromLv;
        var shop = OpenShop();
        var banner = shop.banners.First(banner => banner.id == pack);
        List<string> previews = [];
        foreach (var card in banner.gearCards)
        {
            card.Click();
            previews.Add(shop.gearBubble.linesText.Text);
        }
        var gearBefore = ListGear().ToHashSet();
        Buy(shop, pack);
        var newGear = ListGear().Where(item => !gearBefore.Contains(item));
        var newOptions = newGear.Select(static item => string.Join("\n", item.Opts!.Select(static option => "· " + CraftBalance.OptText(option))));
        Assert.Equal(previews, newOptions);

        static IEnumerable<GearItem> ListGear() => Save.Inventory.Weapons.Concat(Save.Inventory.Armors);
    }

    [Fact]
    public void APurchaseUpdatesTheBagAndTheReopenedShop()
    {
        // The bag's second tab is the storage. It is locked until the player buys the pack "remote". The button on the lock opens the shop.
        PopupManager.Instance.OpenPopup<BagPopup>();
        RunFrames(6);
        var bag = PopupManager.Instance.FindOpen<BagPopup>()!;
        var storageLock = bag.remoteGate;
        bag.tabs[1].onTap!();
        bag.gateButton.onTap!();
        RunFrames(6);
        Buy(PopupManager.Instance.FindOpen<ShopPopup>()!, "remote");
        PopupManager.Instance.ClosePopup<PackBoughtPopup>();
        // The bag is still behind the shop. It is updated when the shop closes.
        Assert.True(storageLock.IsActive);
        var shop = PopupManager.Instance.FindOpen<ShopPopup>()!;
        // The player also buys 100 gems, and closes the shop before the store has answered. It answers while the next shop opens.
        shop.gemButtons[0].onTap!();
        PopupManager.Instance.ClosePopup<ShopPopup>();
        Assert.False(storageLock.IsActive);

        shop = OpenShop();
        Assert.Equal("100", shop.gemText.Text);
    }

    [Fact]
    public void ALatePurchaseUpdatesTheScreensThatAreOpenByThen()
    {
        PopupManager.Instance.OpenPopup<BagPopup>();
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(6);
        var (bag, map) = (PopupManager.Instance.FindOpen<BagPopup>()!, PopupManager.Instance.FindOpen<MapPopup>()!);
        var feathers = Save.Currency.Feathers;
        // The second tab shows the storage. It is locked until the player buys the pack "remote".
        bag.tabs[1].onTap!();
        // The player buys 30 feathers on the map. The store answers after some frames, when another map is open.
        map.featherOfferBuy.onTap!();
        PopupManager.Instance.ClosePopup(map);
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(6);
        Assert.Equal($"{feathers + 30}", PopupManager.Instance.FindOpen<MapPopup>()!.featherText.Text);

        // The player buys the storage in the shop. When the store answers, only the bag and the map are open.
        var shop = OpenShop();
        shop.banners.First(static banner => banner.id == "remote").buyButton.onTap!();
        PopupManager.Instance.ClosePopup(shop);
        RunFrames(6);
        var storageLock = bag.remoteGate;
        Assert.False(storageLock.IsActive);
    }

    [Fact]
    public void GearIsNotSoldIntoAFullBag()
    {
        // This pack contains two pieces of gear, but there is room for only one.
        while (Inventory.GearRoom > 1) Save.Inventory.Weapons.Add(GearDB.Make(rowNumber: 10501, staffGrade: 0));
        Buy(OpenShop(), "starter");
        Assert.False(Save.Shop.Starter);
    }

    [Fact]
    public void AGiftComesEveryEightHours()
    {
        var shop = OpenShop();
        // The second tap gives nothing, because the next gift comes only after eight hours.
        shop.adButton.onTap!();
        shop.adButton.onTap!();
        Assert.Equal(20, (int)Save.Currency.Gem);
        Assert.Equal("08:00:00", shop.adButton.label!.Text);
        Assert.False(shop.adButton.Button.IsInteractable);
        // Pretend that the player took this gift eight hours ago. The shop updates the button once a second.
        Save.Shop.AdGemAt -= TimeSpan.FromHours(8).TotalMilliseconds;
        RunFrames(70);
        Assert.True(shop.adButton.Button.IsInteractable);

        // The player took the gift while the device's clock was a year ahead. The shop corrects AdGemAt, so they wait for eight hours, not a year.
        Save.Shop.AdGemAt += TimeSpan.FromDays(365).TotalMilliseconds;
        RunFrames(70);
        Assert.Equal("08:00:00", shop.adButton.label!.Text);
        Save.Shop.AdGemAt -= TimeSpan.FromHours(8).TotalMilliseconds;
        RunFrames(70);
        Assert.True(shop.adButton.Button.IsInteractable);
    }

    [Fact]
    public void TheGiftIsGivenEvenIfTheShopWasClosedBeforeTheAdEnded()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        // The button shows the ad that has just been loaded. When the player has watched it, another shop is open.
        OpenShop().adButton.onTap!();
        PopupManager.Instance.CloseAll();
        var shop = OpenShop();
        services.EarnReward();
        RunFrames(2);
        Assert.Equal(20, (int)Save.Currency.Gem);
        Assert.Equal("20", shop.gemText.Text);
        Assert.False(shop.adButton.Button.IsInteractable);
    }

    [Fact]
    public void TheLockedStorageOpensTheShopScrolledToItsPack()
    {
        PopupManager.Instance.OpenPopup<BagPopup>();
        RunFrames(6);
        // This button is shown instead of the storage, until the player buys the pack "remote".
        PopupManager.Instance.FindOpen<BagPopup>()!.gateButton.onTap!();
        RunFrames(6);
        var shop = PopupManager.Instance.FindOpen<ShopPopup>()!;
        var banner = shop.banners.First(static banner => banner.id == "remote");
        var (bannerArea, view) = (banner.Area.GetRectIn(shop.packScroll), shop.packScroll.Area.LocalRect);
        Assert.True(bannerArea.Top <= view.Top && bannerArea.Bottom >= view.Bottom, $"{bannerArea} isn't within {view}");
    }

    [Fact]
    public void TheMinersLanternFindsMoreOre()
    {
        const int Walls = 400;
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        int MineAndCountOre()
        {
            var ore = MaterialCatalog.Ore(2)!.Key;
            int CountOre() => Inventory.Count(ore) + Field.Drops!.All.Where(drop => drop.Key == ore).Sum(static drop => drop.N);
            var before = CountOre();
            for (var i = 0; i < Walls; i++) FieldDrops.Instance!.OnWallBroken(new CellPos(1040, 1040), new CellData { Type = WallType.Dirt, Ore = 2 });
            RunFrames(120);
            return CountOre() - before;
        }
        var oreWithoutLantern = MineAndCountOre();
        LanternBalance.Give(LanternBalance.MinerLanternId);
        LanternBalance.Equip(LanternBalance.MinerLanternId);
        // In 15 % of the 400 walls, the lantern finds one more ore, about 60 in all. But each wall has 1 or 2 ores at random, so allow a wide range.
        Assert.InRange(MineAndCountOre() - oreWithoutLantern, 20, 2 * Walls);
    }

    private void Buy(ShopPopup shop, string product)
    {
        shop.banners.First(banner => banner.id == product).buyButton.onTap!();
        RunFrames(6);
    }

    private ShopPopup OpenShop()
    {
        GamePopup.OpenShop();
        RunFrames(6);
        return PopupManager.Instance.FindOpen<ShopPopup>()!;
    }

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        RunFrames(6);
        return PopupManager.Instance.FindOpen<T>()!;
    }
}
