using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class RewardedAdsTests : GameTest
{
    private readonly FakeServices services;
    private readonly List<bool> results = [];

    public RewardedAdsTests()
    {
        services = FakeServices.Install();
        MainThread.Create();
        TestSave.CreateInMemory();
        RewardedAds.Init(_ => { });
        services.GiveConsent();
        RunFrames();
        Assert.Equal(["ads app", "load"], services.TakeCalls());
    }

    [Fact]
    public void FailedLoadsAreRepeatedWithLongerAndLongerPauses()
    {
        foreach (var wait in (int[])[5, 10, 20, 40, 60, 60, -1, 5])
        {
            if (wait < 0)
            {
                services.FinishLoading(0);
                RunFrames();
                services.IsLoaded = false;
                RewardedAds.Load();
                services.TakeCalls();
                continue;
            }
            services.FailLoad();
            RunFrames();
            Game.RunSeconds(wait - 0.1f);
            Assert.Empty(services.Calls);
            Game.RunSeconds(0.2f);
            Assert.Equal(["load"], services.TakeCalls());
        }
    }

    [Fact]
    public void AWatchedAdGivesItsRewardOnceEvenBeforeItIsClosed()
    {
        services.FinishLoading(0);
        ShowAd();
        ShowAd();
        Assert.Equal([false], results);
        services.ShowAd();
        Game.RunSeconds(60);
        services.EarnReward();
        RunFrames();
        services.CloseAd();
        RunFrames();
        Assert.Equal([false, true], results);
        Assert.Equal(["show"], services.TakeCalls());
        Game.RunSeconds(1.1f);
        Assert.Equal(["load"], services.TakeCalls());
    }

    [Fact]
    public void TheLateEndOfAnAdDoesntAffectTheNextOne()
    {
        services.FinishLoading(0);
        ShowAd();
        services.ShowAd();
        services.EarnReward();
        RunFrames();
        ShowAd();
        services.CloseAd();
        RunFrames();
        Assert.Equal([true], results);

        services.FinishLoading(0);
        RunFrames(2);
        services.ShowAd();
        services.CloseAd();
        RunFrames();
        Assert.Equal([true, false], results);
    }

    [Fact]
    public void AnAdThatIsClosedEarlyOrFailsGivesNoReward()
    {
        services.FinishLoading(0);
        ShowAd();
        services.ShowAd();
        RunFrames();
        services.CloseAd();
        RunFrames();
        services.FinishLoading(0);
        ShowAd();
        services.FailShow();
        RunFrames();
        Assert.Equal([false, false], results);
    }

    [Fact]
    public void AnAdMustLoadWithinFifteenSecondsAndAppearWithinTen()
    {
        ShowAd();
        Game.RunSeconds(14.9f);
        Assert.Empty(results);
        Game.RunSeconds(0.2f);
        Assert.Equal([false], results);

        ShowAd();
        Game.RunSeconds(14);
        services.FinishLoading(0);
        RunFrames(2);
        Assert.Equal(["show"], services.TakeCalls());
        Game.RunSeconds(9.9f);
        Assert.Equal([false], results);
        Game.RunSeconds(0.2f);
        Assert.Equal([false, false], results);
        // Too late to pay.
        services.ShowAd();
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, false], results);
    }

    [Fact]
    public void TheRevenueOfAnAdIsReported()
    {
        AttributionSdk.Init();
        services.TakeCalls();
        services.FinishLoading(0);
        services.FinishLoading(1234.5678);
        services.FinishLoading(99);
        services.PayForAd(1234.5678);
        RunFrames();
        Assert.Collection(services.TakeCalls(),
            first => Assert.Equal("attribution: first_ecpm { ecpm=1.2345678 }", first),
            shown => Assert.StartsWith(
                "attribution: ad_impression { ad_source=network ad_format=REWARDED value=1.2345 currency=USD device_name=", shown),
            revenue => Assert.Equal("revenue network 1.2345678 USD, REWARDED unit", revenue));
    }

    private void ShowAd() => RewardedAds.Show(results.Add);
}
