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
        TestSave.InMemory();
        RewardedAds.Init(_ => { });
        services.Consent();
        Frames();
        Assert.Equal(["ads app", "load"], services.Take());
    }

    [Fact]
    public void FailedLoadsAreRepeatedWithLongerAndLongerPauses()
    {
        foreach (var wait in (int[])[5, 10, 20, 40, 60, 60, -1, 5])
        {
            if (wait < 0)
            {
                services.Load(0);
                Frames();
                services.IsLoaded = false;
                RewardedAds.Load();
                services.Take();
                continue;
            }
            services.FailLoad();
            Frames();
            Game.RunSeconds(wait - 0.1f);
            Assert.Empty(services.Calls);
            Game.RunSeconds(0.2f);
            Assert.Equal(["load"], services.Take());
        }
    }

    [Fact]
    public void AWatchedAdGivesItsRewardOnceEvenBeforeItIsClosed()
    {
        services.Load(0);
        ShowAd();
        ShowAd();
        Assert.Equal([false], results);
        services.Appear();
        Game.RunSeconds(60);
        services.Reward();
        Frames();
        services.Close();
        Frames();
        Assert.Equal([false, true], results);
        Assert.Equal(["show"], services.Take());
        Game.RunSeconds(1.1f);
        Assert.Equal(["load"], services.Take());
    }

    [Fact]
    public void TheLateEndOfAnAdDoesntAffectTheNextOne()
    {
        services.Load(0);
        ShowAd();
        services.Appear();
        services.Reward();
        Frames();
        ShowAd();
        services.Close();
        Frames();
        Assert.Equal([true], results);

        services.Load(0);
        Frames(2);
        services.Appear();
        services.Close();
        Frames();
        Assert.Equal([true, false], results);
    }

    [Fact]
    public void AnAdThatIsClosedEarlyOrFailsGivesNoReward()
    {
        services.Load(0);
        ShowAd();
        services.Appear();
        Frames();
        services.Close();
        Frames();
        services.Load(0);
        ShowAd();
        services.FailShow();
        Frames();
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
        services.Load(0);
        Frames(2);
        Assert.Equal(["show"], services.Take());
        Game.RunSeconds(9.9f);
        Assert.Equal([false], results);
        Game.RunSeconds(0.2f);
        Assert.Equal([false, false], results);
        // It is too late for a reward now.
        services.Appear();
        services.Reward();
        Frames();
        Assert.Equal([false, false], results);
    }

    [Fact]
    public void TheRevenueOfAnAdIsReported()
    {
        AttributionSdk.Init();
        services.Take();
        services.Load(0);
        services.Load(1234.5678);
        services.Load(99);
        services.Pay(1234.5678);
        Frames();
        Assert.Collection(services.Take(),
            first => Assert.Equal("attribution: first_ecpm { ecpm=1.2345678 }", first),
            shown => Assert.StartsWith(
                "attribution: ad_impression { ad_source=network ad_format=REWARDED value=1.2345 currency=USD device_name=", shown),
            revenue => Assert.Equal("revenue network 1.2345678 USD, REWARDED unit", revenue));
    }

    private void ShowAd() => RewardedAds.Show(results.Add);
}
