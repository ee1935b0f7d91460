using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class RewardedAdsTests : GameTest
{
    private readonly FakeServices services;
    private readonly List<bool> wasEachRequestRewarded = [];

    public RewardedAdsTests()
    {
        services = FakeServices.Install();
        MainThread.Create();
        TestSave.CreateInMemory();
        RewardedAds.Init(onDone: _ => { });
        services.GiveConsent();
        RunFrames();
        // The ad service was started with the id "app", and the first ad is being loaded.
        Assert.Equal(["ads app", "load"], services.GetAndClearCalls());
    }

    [Fact]
    public void FailedLoadsAreRepeatedWithLongerAndLongerPauses()
    {
        ExpectPausesAfterFailures(5, 10, 20, 40, 60, 60);
        // After a successful load, the next failure is again followed by the shortest pause.
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RunFrames();
        // Load another ad, as the game does after an ad was shown.
        services.IsAdLoaded = false;
        RewardedAds.Load();
        services.GetAndClearCalls();
        ExpectPausesAfterFailures(5);

        void ExpectPausesAfterFailures(params int[] pauses)
        {
            foreach (var seconds in pauses)
            {
                services.FailLoadingAd();
                RunFrames();
                Game.RunSeconds(seconds - 0.1f);
                Assert.Empty(services.Calls);
                Game.RunSeconds(0.2f);
                Assert.Equal(["load"], services.GetAndClearCalls());
            }
        }
    }

    [Fact]
    public void AWatchedAdGivesItsRewardOnceEvenBeforeItIsClosed()
    {
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RequestAd();
        // The second request is refused at once, because the first one hasn't ended.
        RequestAd();
        Assert.Equal([false], wasEachRequestRewarded);
        services.ReportAdShown();
        Game.RunSeconds(60);
        services.EarnReward();
        RunFrames();
        services.CloseAd();
        RunFrames();
        Assert.Equal([false, true], wasEachRequestRewarded);
        Assert.Equal(["show"], services.GetAndClearCalls());
        // A second after the end of an ad, the next one is loaded.
        Game.RunSeconds(1.1f);
        Assert.Equal(["load"], services.GetAndClearCalls());
    }

    [Fact]
    public void TheLateEndOfAnAdDoesntAffectTheNextOne()
    {
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RequestAd();
        services.ReportAdShown();
        services.EarnReward();
        RunFrames();
        // The player requests the next ad before the first one is closed.
        RequestAd();
        services.CloseAd();
        RunFrames();
        Assert.Equal([true], wasEachRequestRewarded);

        // The second ad is loaded and shown, but closed without a reward.
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RunFrames(2);
        services.ReportAdShown();
        services.CloseAd();
        RunFrames();
        Assert.Equal([true, false], wasEachRequestRewarded);
    }

    [Fact]
    public void AnAdThatIsClosedEarlyOrFailsGivesNoReward()
    {
        // The player closes the first ad early.
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RequestAd();
        services.ReportAdShown();
        RunFrames();
        services.CloseAd();
        RunFrames();
        // The second ad can't be shown.
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RequestAd();
        services.FailShowingAd();
        RunFrames();
        Assert.Equal([false, false], wasEachRequestRewarded);
    }

    [Fact]
    public void AnAdMustLoadWithinFifteenSecondsAndAppearWithinTen()
    {
        // This ad never loads.
        RequestAd();
        Game.RunSeconds(14.9f);
        Assert.Empty(wasEachRequestRewarded);
        Game.RunSeconds(0.2f);
        Assert.Equal([false], wasEachRequestRewarded);

        // The second ad loads within 15 seconds, but doesn't appear within the next ten.
        RequestAd();
        Game.RunSeconds(14);
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        RunFrames(2);
        Assert.Equal(["show"], services.GetAndClearCalls());
        Game.RunSeconds(9.9f);
        Assert.Equal([false], wasEachRequestRewarded);
        Game.RunSeconds(0.2f);
        Assert.Equal([false, false], wasEachRequestRewarded);
        // If the ad appears after all, it is too late for a reward.
        services.ReportAdShown();
        services.EarnReward();
        RunFrames();
        Assert.Equal([false, false], wasEachRequestRewarded);
    }

    [Fact]
    public void TheRevenueOfAnAdIsReported()
    {
        AttributionSdk.Init();
        services.GetAndClearCalls();
        // Services report what a thousand ads would earn (ecpm). The game sends the income from a single ad, so 1234.5678 becomes 1.2345678. The first value
        // above 0 is sent as "first_ecpm", later ones aren't.
        services.FinishLoadingAd(incomeFromThousandAds: 0);
        services.FinishLoadingAd(incomeFromThousandAds: 1234.5678);
        services.FinishLoadingAd(incomeFromThousandAds: 99);
        // An ad was paid for. The event gets a rounded value, the attribution service the exact one.
        services.PayForAd(1234.5678);
        RunFrames();
        Assert.Collection(services.GetAndClearCalls(),
            first => Assert.Equal("attribution: first_ecpm { ecpm=1.2345678 }", first),
            shown => Assert.StartsWith("attribution: ad_impression { ad_source=network ad_format=REWARDED value=1.2345 currency=USD device_name=", shown),
            revenue => Assert.Equal("revenue network 1.2345678 USD, REWARDED unit", revenue));
    }

    private void RequestAd() => RewardedAds.Show(wasEachRequestRewarded.Add);
}
