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
        MainThread.Create();
        IapService.Reset();
        PlatformServices.Store = new TestStore();
        SdkKeys.IapStoreReady = true;
        IapService.Init();
        RunFrames(6);
    }

    /// <summary>Camp level and best crafted sword: starter, starlight and dawn pack on sale.</summary>
    [Theory]
    [InlineData(1, 0, true, false, false)]
    [InlineData(5, 0, false, false, false)]
    [InlineData(4, 4, false, false, false)]
    [InlineData(4, 5, false, true, false)]
    [InlineData(6, 3, false, true, false)]
    [InlineData(8, 7, false, false, true)]
    [InlineData(9, 3, false, false, true)]
    [InlineData(12, 8, false, false, false)]
    public void PacksComeWhenTheyHelpAndGoWhenTheyDoNot(int camp, int sword, bool starter, bool starlight, bool angel)
    {
        Save.Camp.Lv = camp;
        if (sword > 0) Save.Inventory.Weapons.Add(CraftBalance.MakeGear(CraftBalance.Cat.Weapon, sword));
        Save.Inventory.Picks.Add(CraftBalance.MakeGear(CraftBalance.Cat.Pick, 9));
        Assert.Equal((starter, starlight, angel), (ShopPopup.StarterOpen, ShopPopup.StarlightOpen, ShopPopup.AngelOpen));
    }

    /// <summary>A store that hasn't answered yet shows the catalogue's prices. Without a store there are none, and no discounts.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PricesAreShownOnlyWhereThereIsAStore(bool hasStore)
    {
        IapService.Reset();
        PlatformServices.Store = hasStore ? new TestStore() : new NoStore();
        Save.Camp.Lv = ShopCatalog.PacksByProgress[0].FromLv;
        Save.Currency.Feathers = 0;
        Save.Shop.AdGemAt = Save.Shop.AdFeatherAt = Inventory.NowMs;
        Assert.Equal(hasStore, ShopPopup.HasDot);

        var shop = Open();
        Assert.Equal(hasStore, shop.banners.Single(static b => b.id == "noads").Object.IsActive);
        Assert.Equal(hasStore, Texts(shop).Contains("₩33,000"));
        Assert.All(shop.banners.Where(static b => b.Object.IsActive), b => Assert.Equal(hasStore, b.limText.Text != IapService.NotForSale));
        shop.ShowTab(1, false);
        Assert.Equal(hasStore, Texts(shop).Contains("₩1,500"));
        Assert.Equal(hasStore ? 0 : ShopCatalog.GemOffers.Length, Texts(shop).Count(static text => text == IapService.NotForSale));
        Save.Currency.Add(CurrencyType.Gem, 100);
        shop.featherButtons[0].onTap!();
        Assert.Equal(10, Save.Currency.Feathers);

        Save.Currency.Feathers = 0;
        Field.Teleport(new Vector2(1000.5f, 1060.5f));
        var map = Open<MapPopup>();
        map.campBtn.onTap!();
        Assert.Equal(hasStore, Texts(map).Contains("₩3,000"));

        var bag = Open<BagPopup>();
        Assert.Equal(hasStore, !Texts(bag).Contains(IapService.NotForSale));
        bag.tabs[1].onTap!();
        Assert.Equal((hasStore, hasStore), (bag.gateButton.Object.IsActiveInScene, !Texts(bag).Contains(IapService.NotForSale)));
        Assert.Equal(hasStore, !Texts(Open<FurnacePopup>()).Contains(IapService.NotForSale));

        List<string> Texts(PopupBase popup)
        {
            List<Label> labels = [];
            popup.Object.GetAllInSelfOrChildren(labels);
            var texts = labels.Where(static label => label.Object.IsActiveInScene).Select(static label => label.Text).ToList();
            if (!hasStore) Assert.DoesNotContain(texts, static text => text.Contains('₩') || text.Contains("%\noff"));
            return texts;
        }
    }

    /// <summary>Between two banners it would seem to be all.</summary>
    [Fact]
    public void WhateverIsOnSaleTheViewEndsWithinABanner()
    {
        var shop = Open();
        foreach (var gear in (string?[])[null, "starter", "starlight", "angel"])
        {
            foreach (var gone in (string[][])[[], ["miner"], ["bundle"], ["miner", "bundle"]])
            {
                foreach (var banner in shop.banners)
                    banner.Object.IsActive = !gone.Contains(banner.id) && (banner.id == gear || ShopCatalog.Find(banner.id)!.Kind != ShopCatalog.Kind.Starter);
                RunFrames(2);
                var end = shop.packScroll.Area.LocalRect.Bottom;
                Assert.True(shop.packScroll.MaxOffset <= 0 || shop.banners.Any(b => b.Object.IsActive && b.Area.GetRectIn(shop.packScroll).Grow(-24) is var inner
                    && inner.Bottom < end && inner.Top > end), $"{gear} without {string.Join(" and ", gone)}");
            }
        }
    }

    [Fact]
    public void GainsFlyHomeOnceHoweverTheFeastIsClosed()
    {
        var shop = Open();
        var (gems, feathers) = (shop.gemText.Text, Save.Currency.Feathers);
        Buy(shop, "starter");
        var feast = PopupManager.Instance.Find<PackBoughtPopup>()!;
        Assert.Equal(["", "", "×300", "×10"], feast.chips.Object.Children.Select(static c => c.Get<Game.Screens.Controls.RewardChip>()!.count.Text));
        Assert.Equal(gems, shop.gemText.Text);
        // It comes when the store is done: a tap may still be meant for the shop.
        Tap(feast.okButton.Area);
        Assert.True(feast.IsAlive);
        WaitBeforeTap();
        PopupManager.Instance.TryCloseTopByBackKey();
        RunFrames(200);
        Assert.Equal(("300", $"{feathers + 10}"), (shop.gemText.Text, shop.featherText.Text));
        Assert.False(shop.banners.First(static b => b.id == "starter").Object.IsActive);
    }

    [Theory]
    [InlineData("starter")]
    [InlineData("starlight")]
    [InlineData("angel")]
    public void GearDoesWhatItsPreviewPromises(string pack)
    {
        Save.Camp.Lv = ShopCatalog.PacksByProgress.FirstOrDefault(p => p.Id == pack).FromLv;
        var shop = Open();
        var banner = shop.banners.First(b => b.id == pack);
        List<string> promised = [];
        foreach (var card in banner.gearCards)
        {
            card.Click();
            promised.Add(shop.gearBubble.linesText.Text);
        }
        var before = Gear().ToHashSet();
        Buy(shop, pack);
        Assert.Equal(promised, Gear().Where(g => !before.Contains(g)).Select(static g => string.Join("\n", g.Opts!.Select(static o => "· " + CraftBalance.OptText(o)))));

        static IEnumerable<GearItem> Gear() => Save.Inventory.Weapons.Concat(Save.Inventory.Armors);
    }

    [Fact]
    public void WhatWasBoughtShowsInAllShopsAndInTheScreenBelow()
    {
        PopupManager.Instance.OpenPopup<BagPopup>();
        RunFrames(6);
        var bag = PopupManager.Instance.Find<BagPopup>()!;
        bag.tabs[1].onTap!();
        bag.gateButton.onTap!();
        RunFrames(6);
        Buy(PopupManager.Instance.Find<ShopPopup>()!, "remote");
        PopupManager.Instance.ClosePopup<PackBoughtPopup>();
        Assert.True(bag.remoteGate.IsActive);
        var shop = PopupManager.Instance.Find<ShopPopup>()!;
        shop.gemButtons[0].onTap!();
        PopupManager.Instance.ClosePopup<ShopPopup>();
        Assert.False(bag.remoteGate.IsActive);

        shop = Open();
        Assert.Equal("100", shop.gemText.Text);
    }

    [Fact]
    public void WhatIsPaidForAfterItsScreenWasClosedShowsInThoseThatAreOpen()
    {
        PopupManager.Instance.OpenPopup<BagPopup>();
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(6);
        var (bag, map) = (PopupManager.Instance.Find<BagPopup>()!, PopupManager.Instance.Find<MapPopup>()!);
        var feathers = Save.Currency.Feathers;
        bag.tabs[1].onTap!();
        map.featherOfferBuy.onTap!();
        PopupManager.Instance.ClosePopup(map);
        PopupManager.Instance.OpenPopup<MapPopup>();
        RunFrames(6);
        Assert.Equal($"{feathers + 30}", PopupManager.Instance.Find<MapPopup>()!.featherText.Text);

        var shop = Open();
        shop.banners.First(static b => b.id == "remote").buyButton.onTap!();
        PopupManager.Instance.ClosePopup(shop);
        RunFrames(6);
        Assert.False(bag.remoteGate.IsActive);
    }

    [Fact]
    public void GearIsNotSoldIntoAFullBag()
    {
        while (Inventory.FreeGearSlots > 1) Save.Inventory.Weapons.Add(GearDB.Make(10501, 0));
        Buy(Open(), "starter");
        Assert.False(Save.Shop.Starter);
    }

    [Fact]
    public void AGiftComesEveryEightHours()
    {
        var shop = Open();
        shop.adButton.onTap!();
        shop.adButton.onTap!();
        Assert.Equal((20, "08:00:00", false), ((int)Save.Currency.Gem, shop.adButton.label!.Text, shop.adButton.Button.IsInteractable));
        Save.Shop.AdGemAt -= TimeSpan.FromHours(8).TotalMilliseconds;
        RunFrames(70);
        Assert.True(shop.adButton.Button.IsInteractable);

        // Taken while the clock was a year ahead.
        Save.Shop.AdGemAt += TimeSpan.FromDays(365).TotalMilliseconds;
        RunFrames(70);
        Assert.Equal("08:00:00", shop.adButton.label!.Text);
        Save.Shop.AdGemAt -= TimeSpan.FromHours(8).TotalMilliseconds;
        RunFrames(70);
        Assert.True(shop.adButton.Button.IsInteractable);
    }

    [Fact]
    public void AGiftIsGivenAlsoWhenTheShopWasClosedBeforeTheAdEnded()
    {
        var services = FakeServices.Install();
        RewardedAds.Init(static _ => { });
        services.GiveConsent();
        RunFrames();
        services.FinishLoading(0);
        Open().adButton.onTap!();
        PopupManager.Instance.CloseAll();
        var shop = Open();
        services.EarnReward();
        RunFrames(2);
        Assert.Equal((20, "20", false), ((int)Save.Currency.Gem, shop.gemText.Text, shop.adButton.Button.IsInteractable));
    }

    [Fact]
    public void TheBagLeadsToTheStorageWithinReach()
    {
        PopupManager.Instance.OpenPopup<BagPopup>();
        RunFrames(6);
        PopupManager.Instance.Find<BagPopup>()!.gateButton.onTap!();
        RunFrames(6);
        var shop = PopupManager.Instance.Find<ShopPopup>()!;
        var banner = shop.banners.First(static b => b.id == "remote");
        var (seen, view) = (banner.Area.GetRectIn(shop.packScroll), shop.packScroll.Area.LocalRect);
        Assert.True(seen.Top <= view.Top && seen.Bottom >= view.Bottom, $"{seen} isn't within {view}");
    }

    [Fact]
    public void AMinersLanternFindsMoreOre()
    {
        PutHeroOnOpenGround(1040, 1040, 3);
        int Dig()
        {
            var ore = MaterialCatalog.Ore(2)!.Key;
            int Got() => Inventory.Count(ore) + Field.Drops!.All.Where(d => d.Key == ore).Sum(static d => d.N);
            var before = Got();
            for (var i = 0; i < 400; i++) FieldDrops.Instance!.OnWallBroken(new CellPos(1040, 1040), new CellData { Type = WallType.Dirt, Ore = 2 });
            RunFrames(120);
            return Got() - before;
        }
        var plain = Dig();
        LanternBalance.Give(LanternBalance.Miner);
        LanternBalance.Equip(LanternBalance.Miner);
        Assert.InRange(Dig() - plain, 20, 800);
    }

    private void Buy(ShopPopup shop, string sku)
    {
        shop.banners.First(b => b.id == sku).buyButton.onTap!();
        RunFrames(6);
    }

    private ShopPopup Open()
    {
        GamePopup.OpenShop();
        RunFrames(6);
        return PopupManager.Instance.Find<ShopPopup>()!;
    }

    private T Open<T>() where T : PopupBase
    {
        PopupManager.Instance.OpenPopup<T>();
        RunFrames(6);
        return PopupManager.Instance.Find<T>()!;
    }
}
