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
    private readonly List<bool> wasEachRequestRewarded = [];

    public AdServiceTests()
    {
        MainThread.Create();
        data = TestSave.CreateInMemory();
        ClockSource.LocalNow = new DateTime(2026, 3, 1, 20, 0, 0);
    }

    [Fact]
    public void WithoutAnAdServiceRewardsAreImmediateAndDailyLimitsResetAtNineLocalTime()
    {
        GameTables.Load();
        Assert.False(AdService.NoAds);
        // The button says "Claim now" instead of "Claim", because the player needn't watch an ad.
        Assert.Equal("common_watch_ad_noads", AdService.Key("common_watch_ad"));
        for (var i = 0; i < 3; i++) AdService.Show(AdService.Furnace, wasEachRequestRewarded.Add);
        Assert.Equal([true, true, true], wasEachRequestRewarded);
        Assert.Equal(0, AdService.Left(AdService.Furnace, AdService.FurnacePerDay));
        // AdsCount includes all rewards, and NoAdsCount only those of players with NoAds.
        Assert.Equal(3, data.Log.AdsCount);
        Assert.Equal(0, data.Log.NoAdsCount);

        // These tests begin at 20:00, so the new game day begins 13 hours later.
        ClockSource.Advance(13 * 3600 - 1);
        Assert.Equal(0, AdService.Left(AdService.Furnace, AdService.FurnacePerDay));
        ClockSource.Advance(1);
        Assert.Equal(3, AdService.Left(AdService.Furnace, AdService.FurnacePerDay));
    }

    [Fact]
    public void NegativeAdCountsInTheSaveGiveNoExtraRewards()
    {
        // This request begins today's counts. Otherwise AdService would take the negative counts below for yesterday's, and reset them.
        AdService.Show(AdService.Furnace, wasEachRequestRewarded.Add);
        data.Ad.Used[AdService.Furnace] = -5;
        data.Ad.Gem[GemPrice.Revive] = -1;
        Assert.Equal(AdService.FurnacePerDay, AdService.Left(AdService.Furnace, AdService.FurnacePerDay));
        Assert.Equal(GemPrice.ReviveAt(0), GemPrice.Now(GemPrice.Revive));
        AdService.Show(AdService.Furnace, wasEachRequestRewarded.Add);
        Assert.Equal(1, AdService.Used(AdService.Furnace));
    }

    [Fact]
    public void AFailedAdIsntCountedAndASecondRequestIsIgnored()
    {
        var services = StartServices();
        var key = AdService.BossKey("slime");
        // The HUD shows a message when an ad fails.
        new SceneObject("Hud", SceneTree.SceneRoot).Add<FieldHud>();
        var log = new List<string>();
        void CollectMessages(LogLevel level, string text) => log.Add(text);
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        AdService.Show(key, wasEachRequestRewarded.Add);
        // Only one ad can be requested at a time, so this second request is ignored: its callback is never called.
        AdService.Show(key, wasEachRequestRewarded.Add);
        Assert.True(AdService.Busy);
        Log.MessageWritten += CollectMessages;
        services.FailShowingAd();
        RunFrames();
        Log.MessageWritten -= CollectMessages;
        // The texts aren't loaded in this test, so the log contains the localisation key of the missing text.
        Assert.Single(log, static l => l.Contains("ad_load_fail"));
        Assert.Equal([false], wasEachRequestRewarded);
        Assert.Equal(0, AdService.Used(key));
        Assert.Equal(0, data.Log.AdsCount);
        Assert.False(AdService.Busy);

        AdService.Show(key, wasEachRequestRewarded.Add);
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, true], wasEachRequestRewarded);
        Assert.Equal(1, AdService.Used(key));
        Assert.Equal(1, data.Log.AdsCount);
        Assert.Contains("attribution: m_ads_reward { idx=boss }", services.Calls);
    }

    [Fact]
    public void AnAdThatNeverEndsDoesntBlockTheNextOne()
    {
        var services = StartServices();
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        AdService.Show(AdService.Shop, wasEachRequestRewarded.Add);
        services.ReportAdShown();
        // Within ten seconds, the ad may still be on the screen. A second request is ignored.
        Game.RunSeconds(RewardedAds.ShowWaitMax - 1);
        AdService.Show(AdService.Shop, wasEachRequestRewarded.Add);
        Assert.Empty(wasEachRequestRewarded);
        // An ad covers all buttons. So a request after more than ten seconds means that the first ad is gone, and ends it without a reward.
        Game.RunSeconds(2);
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        AdService.Show(AdService.Shop, wasEachRequestRewarded.Add);
        Assert.Equal([false], wasEachRequestRewarded);
        services.ReportAdShown();
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, true], wasEachRequestRewarded);
    }

    [Fact]
    public void RewardsWithoutAdsCountTowardsTheDailyLimit()
    {
        // The player has paid for the removal of ads (NoAds), and gets the reward at once. Key returns the localisation key for the text of a button.
        GameTables.Load();
        var services = StartServices();
        Assert.Equal("common_watch_ad", AdService.Key("common_watch_ad"));
        data.Shop.NoAds = true;
        services.GetAndClearCalls();
        AdService.Show(AdService.Bag, wasEachRequestRewarded.Add);
        Assert.Equal(["attribution: m_no_ads_reward { idx=bag }"], services.GetAndClearCalls());
        Assert.Equal([true], wasEachRequestRewarded);
        Assert.Equal(1, AdService.Used(AdService.Bag));
        Assert.Equal(1, data.Log.AdsCount);
        Assert.Equal(1, data.Log.NoAdsCount);
        // A text that says nothing about ads, such as "loading", has no variant for this player.
        Assert.Equal("common_watch_ad_noads", AdService.Key("common_watch_ad"));
        Assert.Equal("loading", AdService.Key("loading"));
    }

    [Fact]
    public void PayingWithGemsRaisesThePriceAndIsSavedTogetherWithTheReward()
    {
        // A save is unfair if it contains a payment without its reward, or the other way round. GemUsed returns the number of payments.
        var (saves, unfairSaves, rewards) = (0, 0, 0);
        UserDataManager.Instance.Saving += () =>
        {
            saves++;
            if (rewards != AdService.GemUsed(GemPrice.Boss)) unfairSaves++;
        };
        data.Currency = new CurrencyData { Gem = 100 };
        Assert.False(AdService.PayGems(GemPrice.Boss, cost: 101, GiveReward));
        Assert.Equal(100, (int)data.Currency.Gem);
        Assert.Equal(0, AdService.GemUsed(GemPrice.Boss));
        Assert.Equal(0, rewards);

        foreach (var price in (int[])[20, 40])
        {
            Assert.Equal(price, GemPrice.Now(GemPrice.Boss));
            Assert.True(AdService.PayGems(GemPrice.Boss, price, GiveReward));
        }
        Assert.Equal(2, saves);
        Assert.Equal(0, unfairSaves);
        Assert.Equal(100 - 20 - 40, (int)data.Currency.Gem);
        Assert.Equal(60, GemPrice.Now(GemPrice.Boss));
        // Paying for boss rewards doesn't raise the price of reviving.
        Assert.Equal(30, GemPrice.Now(GemPrice.Revive));
        // On the next day, the price is low again.
        ClockSource.Advance(24 * 3600);
        Assert.Equal(20, GemPrice.Now(GemPrice.Boss));

        void GiveReward()
        {
            // This save is put off until the payment is complete.
            UserDataManager.Instance.SaveImmediate();
            rewards++;
        }
    }

    [Fact]
    public void GemPricesHaveAMaximum()
    {
        // BossAt and ReviveAt take the number of earlier payments, FurnaceAt the remaining seconds, and OptionAt the number of options.
        Assert.Equal([20, 40, 60, 80, 100, 100], Enumerable.Range(0, 6).Select(GemPrice.BossAt));
        Assert.Equal([30, 60, 120, 240, 240], Enumerable.Range(0, 5).Select(GemPrice.ReviveAt));
        Assert.Equal([3, 3, 6, 30, 3], ((float[])[0, 60, 60.5f, 600, float.PositiveInfinity]).Select(GemPrice.FurnaceAt));
        Assert.Equal([20, 20, 40, 80, 150, 150], Enumerable.Range(0, 6).Select(GemPrice.OptionAt));
    }

    private FakeServices StartServices()
    {
        var services = FakeServices.Install();
        AttributionSdk.Init();
        RewardedAds.Init(onDone: _ => { });
        services.GiveConsent();
        RunFrames();
        return services;
    }
}
