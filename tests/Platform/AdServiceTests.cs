using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class AdServiceTests : GameTest
{
    private readonly UserData data;
    private readonly List<bool> results = [];

    public AdServiceTests()
    {
        MainThread.Create();
        data = TestSave.CreateInMemory();
        Calendar.LocalNow = new DateTime(2026, 3, 1, 20, 0, 0);
    }

    [Fact]
    public void WithoutAnAdServiceRewardsAreImmediateAndLimitsResetAtNine()
    {
        GameTables.Load();
        Assert.Equal((false, "common_watch_ad_noads"), (AdService.NoAds, AdService.Key("common_watch_ad")));
        for (var i = 0; i < 3; i++) AdService.Show(AdService.Furnace, results.Add);
        Assert.Equal([true, true, true], results);
        Assert.Equal((0, 3, 0), (AdService.Left(AdService.Furnace, AdService.FurnacePerDay), data.Log.AdsCount, data.Log.NoAdsCount));

        Calendar.Advance(13 * 3600 - 1);
        Assert.Equal(0, AdService.Left(AdService.Furnace, 3));
        Calendar.Advance(1);
        Assert.Equal(3, AdService.Left(AdService.Furnace, 3));
    }

    [Fact]
    public void NegativeCountsInTheSaveGiveNoExtraRewards()
    {
        AdService.Show(AdService.Furnace, results.Add);
        (data.Ad.Used[AdService.Furnace], data.Ad.Gem[GemPrice.Revive]) = (-5, -1);
        Assert.Equal((3, GemPrice.ReviveAt(0)), (AdService.Left(AdService.Furnace, 3), GemPrice.Now(GemPrice.Revive)));
        AdService.Show(AdService.Furnace, results.Add);
        Assert.Equal(1, AdService.Used(AdService.Furnace));
    }

    [Fact]
    public void AFailedAdIsntCountedAndASecondRequestIsIgnored()
    {
        var services = StartServices();
        var key = AdService.BossKey("slime");
        new SceneObject("Hud", SceneTree.Scene).Add<FieldHud>();
        var log = new List<string>();
        void Hear(LogLevel level, string text) => log.Add(text);
        services.FinishLoading(0);
        AdService.Show(key, results.Add);
        AdService.Show(key, results.Add);
        Assert.True(AdService.Busy);
        Log.MessageWritten += Hear;
        services.FailShow();
        RunFrames();
        Log.MessageWritten -= Hear;
        // The texts aren't loaded in this test, so the log contains the localisation key of the missing text.
        Assert.Single(log, static l => l.Contains("ad_load_fail"));
        Assert.Equal([false], results);
        Assert.Equal((0, 0, false), (AdService.Used(key), data.Log.AdsCount, AdService.Busy));

        AdService.Show(key, results.Add);
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, true], results);
        Assert.Equal((1, 1), (AdService.Used(key), data.Log.AdsCount));
        Assert.Contains("attribution: m_ads_reward { idx=boss }", services.Calls);
    }

    [Fact]
    public void AnAdThatNeverEndsDoesntBlockTheNextOne()
    {
        var services = StartServices();
        services.FinishLoading(0);
        AdService.Show(AdService.Shop, results.Add);
        services.ShowAd();
        Game.RunSeconds(9);
        AdService.Show(AdService.Shop, results.Add);
        Assert.Empty(results);
        Game.RunSeconds(2);
        services.FinishLoading(0);
        AdService.Show(AdService.Shop, results.Add);
        Assert.Equal([false], results);
        services.ShowAd();
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, true], results);
    }

    [Fact]
    public void PlayersWhoRemovedAdsGetRewardsWithinTheSameLimits()
    {
        GameTables.Load();
        var services = StartServices();
        Assert.Equal("common_watch_ad", AdService.Key("common_watch_ad"));
        data.Shop.NoAds = true;
        services.TakeCalls();
        AdService.Show(AdService.Bag, results.Add);
        Assert.Equal(["attribution: m_no_ads_reward { idx=bag }"], services.TakeCalls());
        Assert.Equal([true], results);
        Assert.Equal((1, 1, 1), (AdService.Used(AdService.Bag), data.Log.AdsCount, data.Log.NoAdsCount));
        Assert.Equal(("common_watch_ad_noads", "loading"), (AdService.Key("common_watch_ad"), AdService.Key("loading")));
    }

    [Fact]
    public void PayingWithGemsRaisesThePriceAndIsSavedTogetherWithTheReward()
    {
        var (writes, broken, got) = (0, 0, 0);
        UserDataManager.Instance.Saving += () =>
        {
            writes++;
            if (got != AdService.GemUsed(GemPrice.Boss)) broken++;
        };
        data.Currency = new CurrencyData { Gem = 100 };
        Assert.False(AdService.PayGems(GemPrice.Boss, 101, Get));
        Assert.Equal((100, 0, 0), ((int)data.Currency.Gem, AdService.GemUsed(GemPrice.Boss), got));
        foreach (var price in (int[])[20, 40])
        {
            Assert.Equal(price, GemPrice.Now(GemPrice.Boss));
            Assert.True(AdService.PayGems(GemPrice.Boss, price, Get));
        }
        Assert.Equal((2, 0), (writes, broken));
        Assert.Equal((40, 60, 30), ((int)data.Currency.Gem, GemPrice.Now(GemPrice.Boss), GemPrice.Now(GemPrice.Revive)));
        Calendar.Advance(86400);
        Assert.Equal(20, GemPrice.Now(GemPrice.Boss));

        void Get()
        {
            UserDataManager.Instance.SaveImmediate();
            got++;
        }
    }

    [Fact]
    public void PricesHaveAMaximum()
    {
        Assert.Equal([20, 40, 60, 80, 100, 100], Enumerable.Range(0, 6).Select(GemPrice.BossAt));
        Assert.Equal([30, 60, 120, 240, 240], Enumerable.Range(0, 5).Select(GemPrice.ReviveAt));
        Assert.Equal([3, 3, 6, 30, 3], ((float[])[0, 60, 60.5f, 600, float.PositiveInfinity]).Select(GemPrice.FurnaceAt));
        Assert.Equal([20, 20, 40, 80, 150, 150], Enumerable.Range(0, 6).Select(GemPrice.OptionAt));
    }

    private FakeServices StartServices()
    {
        var services = FakeServices.Install();
        AttributionSdk.Init();
        RewardedAds.Init(_ => { });
        services.GiveConsent();
        RunFrames();
        return services;
    }
}
