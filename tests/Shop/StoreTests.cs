using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Shop;
using Lampwarren.Tests.Support;
using static Lampwarren.Game.Shop.TestStore;

namespace Lampwarren.Tests.Shop;

public sealed class StoreTests : FieldTest
{
    private TestStore store = new();
    /// <summary>One answer for each purchase. Null if it failed.</summary>
    private readonly List<ShopGrant.Got?> purchaseResults = [];

    private static UserData Save => UserDataManager.Instance.Data;

    public StoreTests()
    {
        LoadTablesAndAtlases();
        OpenField();
        Loc.Init("en");
        MainThread.Create();
        Connect(store);
    }

    // After the product: the gems, feathers, boss tokens and pieces of gear that it contains.
    [Theory]
    [InlineData("starter", 300, 10, 0, 2)]
    [InlineData("starlight", 600, 20, 25, 2)]
    [InlineData("angel", 1500, 40, 60, 2)]
    [InlineData("miner", 0, 0, 0, 0)]
    [InlineData("bundle", 0, 0, 0, 0)]
    [InlineData("noads", 0, 0, 0, 0)]
    [InlineData("pass", 0, 0, 0, 0)]
    [InlineData("remote", 0, 0, 0, 0)]
    [InlineData("gems_1", 100, 0, 0, 0)]
    [InlineData("gems_2", 450, 0, 0, 0)]
    [InlineData("gems_3", 1200, 0, 0, 0)]
    [InlineData("gems_4", 2700, 0, 0, 0)]
    [InlineData("gems_5", 6900, 0, 0, 0)]
    [InlineData("gems_6", 15000, 0, 0, 0)]
    [InlineData("feathers_30", 0, 30, 0, 0)]
    public void AProductIsGrantedOnceAndThenConfirmed(string product, int gems, int feathers, int bossTokens, int gearItems)
    {
        var (gemsBefore, feathersBefore, gearBefore) = (Save.Currency.GemPaid, Save.Currency.Feathers, CountGear());
        Buy(product);
        Assert.Equal(product, Assert.Single(purchaseResults)!.Id);
        Assert.Equal(gems, Save.Currency.GemPaid - gemsBefore);
        Assert.Equal(feathers, Save.Currency.Feathers - feathersBefore);
        Assert.Equal(bossTokens, Inventory.Count("b_token"));
        Assert.Equal(gearItems, CountGear() - gearBefore);
        // Only gems and feathers, such as "gems_1", can be bought more than once. All other products are owned for ever.
        var isConsumable = product.Contains('_');
        Assert.Equal(!isConsumable, ShopGrant.Owned(product));
        // These products unlock something. The bundle contains "pass" and "remote".
        Assert.Equal(product == "miner", LanternBalance.Have("miner"));
        Assert.Equal(product is "pass" or "bundle", Save.Shop.Pass);
        Assert.Equal(product is "remote" or "bundle", Save.Shop.Remote);
        Assert.Equal(product == "noads", Save.Shop.NoAds);
        Assert.Equal(["confirm " + product], store.ConfirmedProductLog);
        Assert.Equal(1, Save.Log.InappCount);
    }

    [Fact]
    public void EveryPackOfTheCatalogueCanBeBought()
    {
        var problems = new Problems();
        foreach (var pack in ShopCatalog.Packs)
        {
            Buy(pack.Id);
            // The shop gets null if ShopGrant doesn't know the pack.
            problems.AddUnless(purchaseResults[^1] != null, $"{pack.Id}: add it to ShopGrant.OncePacks or NonConsumable");
            problems.AddUnless(ShopGrant.Owned(pack.Id), $"{pack.Id}: isn't owned after the purchase, see ShopGrant.Own and Owned");
            problems.AddUnless(ShopGrant.IsNonConsumable(pack.Id) == (pack.Kind == ShopCatalog.Kind.Forever),
                $"{pack.Id}: ShopGrant.NonConsumable must contain exactly the permanent packs");
            problems.AddUnless(AtlasManager.Instance.Find("pack-" + pack.Id) != null, $"{pack.Id}: has no sprite, see PackFigures");
            problems.AddUnless(Loc.Has($"shop_{pack.Id}_name"), $"{pack.Id}: no shop_{pack.Id}_name in shop.tsv");
        }
        problems.AssertNone();
    }

    [Theory]
    [InlineData(Outcome.Cancelled)]
    [InlineData(Outcome.Declined)]
    [InlineData(Outcome.Duplicate)]
    [InlineData(Outcome.DuplicateOfNothing)]
    [InlineData(Outcome.Unknown)]
    [InlineData(Outcome.Throws)]
    [InlineData(Outcome.FetchFails)]
    public void AFailedPurchaseGivesNothingAndTheNextOneWorks(Outcome outcome)
    {
        ExpectedLoggedErrorCount = outcome == Outcome.Throws ? 1 : 0;
        store.NextPurchaseOutcome = outcome;
        Buy("gems_1");
        Assert.Null(Assert.Single(purchaseResults));
        Assert.Equal(0, Save.Currency.GemPaid);
        store.NextPurchaseOutcome = Outcome.Paid;
        Buy("gems_2");
        Assert.Equal(450, purchaseResults[1]!.Gems);
    }

    /// <summary>Either the attribution service fails when it is told the currency, or the store when the game confirms the order.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APurchaseIsGrantedAndSavedEvenIfAttributionOrConfirmationFails(bool isAttributionFailing)
    {
        // Each of the two purchases logs an error.
        ExpectedLoggedErrorCount = 2;
        var savedGems = 0;
        UserDataManager.Instance.Saving += () => savedGems = (int)Save.Currency.GemPaid;
        if (isAttributionFailing)
        {
            FakeServices.Install().FailingCall = "currency";
            AttributionSdk.Init();
        }
        else store.NextPurchaseOutcome = Outcome.ConfirmThrows;
        Buy("gems_1");
        Assert.Equal(100, purchaseResults[0]!.Gems);
        Assert.Equal(100, savedGems);
        Buy("gems_2");
        Assert.Equal(450, purchaseResults[1]!.Gems);
        Assert.Equal(100 + 450, savedGems);
    }

    [Fact]
    public void AnOrderThatWasPaidBeforeTheGameEndedIsGrantedWithTheNextPurchase()
    {
        // The player pays, but the game ends before the store reports it.
        store.NextPurchaseOutcome = Outcome.Lost;
        Buy("gems_1");
        RestartStore();
        Assert.Equal(0, Save.Currency.GemPaid);
        // When the player buys the same product again, the store returns the old order instead of charging a second time.
        store.NextPurchaseOutcome = Outcome.Paid;
        Buy("gems_1");
        Assert.Equal(100, Save.Currency.GemPaid);
        Assert.Equal(100, purchaseResults[^1]!.Gems);
    }

    [Fact]
    public void AnOrderThatWasGrantedBeforeTheGameEndedIsNotGrantedAgain()
    {
        // The order is paid, but the game isn't told.
        store.NextPurchaseOutcome = Outcome.Lost;
        Buy("gems_1");
        // Pretend that the order was granted and saved before the game ended, but that the store hasn't confirmed it yet.
        Save.Shop.Unconfirmed.Add(store.Orders.Pending[0].TransactionId!);
        RestartStore();
        // The order is confirmed now, but not granted again. Otherwise there would be gems.
        Assert.Equal(0, Save.Currency.GemPaid);
        Assert.Empty(store.Orders.Pending);
        Assert.Empty(Save.Shop.Unconfirmed);
    }

    [Fact]
    public void OnlyPermanentProductsAreRestored()
    {
        foreach (var product in (string[])["gems_3", "remote", "starter"]) store.AddOldPurchase(product);
        bool? isRestored = null;
        IapService.Restore(isSuccess => isRestored = isSuccess);
        Assert.True(isRestored);
        Assert.True(Save.Shop.Remote);
        Assert.False(Save.Shop.Starter);
        Assert.Equal(0, Save.Currency.GemPaid);
    }

    [Fact]
    public void ASecondPurchaseIsIgnoredWhileOneIsRunning()
    {
        IapService.Buy("gems_1", purchaseResults.Add, "shop");
        IapService.Buy("gems_2", purchaseResults.Add, "shop");
        RunFrames(6);
        Assert.Equal(100, Assert.Single(purchaseResults)!.Gems);
        Assert.Equal(100, Save.Currency.GemPaid);
    }

    [Fact]
    public void AnOrderFromAnotherDeviceDoesNotDisturbAPurchase()
    {
        IapService.Buy("gems_1", purchaseResults.Add, "shop");
        store.DeliverNewPurchase("remote");
        RunFrames(6);
        Assert.Equal(100, Assert.Single(purchaseResults)!.Gems);
        Assert.True(Save.Shop.Remote);
    }

    [Fact]
    public void FormerPricesAreShownOnlyInKoreanWon()
    {
        // The shop shows a pack's former price only if ShowsWon returns true, because this price is known only in won.
        Assert.Equal("₩4,400", IapService.Price("starter"));
        Assert.True(IapService.ShowsWon("starter"));
        store = new TestStore { Currency = "USD" };
        RestartStore();
        Assert.Equal("$4.40", IapService.Price("starter"));
        Assert.False(IapService.ShowsWon("starter"));
    }

    [Fact]
    public void WithoutAStoreNothingCanBeBoughtAndNothingIsGiven()
    {
        Connect(new NoStore());
        Buy("starter");
        // The shop gets null, because nothing was bought.
        Assert.Null(Assert.Single(purchaseResults));
        Assert.Null(IapService.Price("starter"));
        Assert.False(IapService.Ready);
        Assert.False(Save.Shop.Starter);
    }

    private static int CountGear() => Save.Inventory.Weapons.Count + Save.Inventory.Armors.Count;

    private void Buy(string product)
    {
        IapService.Buy(product, purchaseResults.Add, "shop");
        RunFrames(6);
    }

    /// <summary>Connects to the store as after a restart of the game. The store still has its orders.</summary>
    private void RestartStore() => Connect(store = new TestStore(store.Orders) { Currency = store.Currency });

    private void Connect(IStoreService service)
    {
        IapService.Reset();
        PlatformServices.Store = service;
        SdkKeys.IapStoreReady = true;
        IapService.Init();
        RunFrames(6);
    }
}
