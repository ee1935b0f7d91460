using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Start;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class SdkBootTests : GameTest
{
    private readonly FakeServices services;

    public SdkBootTests()
    {
        services = FakeServices.Install();
        MainThread.Create();
        TestSave.CreateInMemory();
    }

    [Fact]
    public void TheStartWaitsOnlyForTelemetryButAttributionWaitsForConsent()
    {
        services.SocialAppId = "12";
        var boot = Boot();
        Game.RunSeconds(1);
        Assert.False(boot.IsDone);
        Assert.Empty(services.GetAndClearCalls());

        // Telemetry is ready, so the game can start. Uncaught exceptions are now reported to it, and the other services follow.
        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames(2);
        Assert.True(boot.IsDone);
        Assert.Equal(["telemetry", "uncaught True", "social", "ads app"], services.GetAndClearCalls());

        // The social service is activated when it is ready. Telemetry gets the event at once.
        services.FinishSocialInit();
        Analytics.Log("early", new() { ["n"] = 1 });
        RunFrames();
        Assert.Equal(["telemetry: early { n=1 stage=1 gem=0 mission=1 }", "activate"], services.GetAndClearCalls());

        // After the consent, the first ad is loaded and attribution begins to track. Attribution gets the early event only now.
        services.GiveConsent();
        RunFrames();
        Assert.Equal(["load", "attribution key", "track", "attribution: early { n=1 stage=1 gem=0 mission=1 }"], services.GetAndClearCalls());
        // Starting the services again does nothing.
        Assert.True(Boot().IsDone);
        Assert.Empty(services.Calls);
    }

    [Fact]
    public void WithoutServicesTheGameStartsAtOnce()
    {
        // Dispose removes the fake services. It also removes the MainThread, but Boot needs one.
        Game.Dispose();
        MainThread.Create();
        var boot = Boot();
        RunFrames(2);
        Assert.True(boot.IsDone);
        Assert.False(TelemetrySdk.Ready || AttributionSdk.Ready || SocialSdk.Ready);
    }

    [Fact]
    public void TheStartWaitsFiveSecondsForTelemetryWhichMayStillAnswerLater()
    {
        // Telemetry never gets this event, because it came before the start.
        Analytics.Log("before");
        var boot = Boot();
        Analytics.Log("queued");
        Game.RunSeconds(4.9f);
        Assert.False(boot.IsDone);
        Game.RunSeconds(0.2f);
        Assert.True(boot.IsDone);
        services.GetAndClearCalls();
        // The service answers after all, and gets the events that were logged since the start.
        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames();
        Assert.Equal("telemetry: queued { stage=1 gem=0 mission=1 }", services.GetAndClearCalls()[^1]);
    }

    [Theory]
    [InlineData(DependencyStatus.Outdated)]
    [InlineData(null)]
    public void BrokenServicesAreLoggedAndStayDisabled(DependencyStatus? telemetryStatus)
    {
        // If telemetryStatus is null, the check of telemetry throws an exception. The social service fails because of ShouldSocialInitSucceed.
        ExpectedLoggedErrorCount = 2;
        services.SocialAppId = "12";
        services.ShouldSocialInitSucceed = false;
        var boot = Boot();
        services.AnswerDependencyCheck(telemetryStatus);
        RunFrames(2);
        Assert.True(boot.IsDone);
        services.FinishSocialInit();
        RunFrames();
        Assert.False(TelemetrySdk.Ready || SocialSdk.Ready);
        // Telemetry gets no calls after its check has failed. The other services are started anyway.
        Assert.Equal(["social", "ads app"], services.GetAndClearCalls());
    }

    /// <summary>Ads fail either when their service is started, or after the player's consent, when the first ad is prepared.</summary>
    [Theory]
    [InlineData("ads", false)]
    [InlineData("rewarded", true)]
    public void AttributionStartsEvenIfAdsFail(string failingCall, bool failsAfterConsent)
    {
        ExpectedLoggedErrorCount = 1;
        services.FailingCall = failingCall;
        Boot();
        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames(2);
        if (failsAfterConsent) services.GiveConsent();
        RunFrames();
        Assert.True(AttributionSdk.Ready);
        Assert.False(RewardedAds.Ready);
    }

    [Fact]
    public void ReportedPurchasesContainThePlayersProgress()
    {
        // Before the service is ready, nothing is reported.
        AttributionSdk.Purchase("gems", "KRW", price: "1200", orderId: null, idx: 7);
        AttributionSdk.AdRevenue(revenue: 1, "REWARDED", adUnit: null);
        Assert.Empty(services.Calls);

        // From now on, each event contains the player's progress: stage, gem and mission.
        LogParams.Register();
        AttributionSdk.Init();
        services.GetAndClearCalls();
        AttributionSdk.Purchase("gems", "KRW", price: "1200", orderId: null, idx: 7);
        Assert.Equal([
            "currency KRW",
            "attribution: attr_purchase { attr_content_id=gems attr_content_type=InApp attr_currency=KRW attr_quantity=1 " +
            "attr_order_id= attr_revenue=1200 idx=7 stage=1 gem=0 mission=1 }",
        ], services.GetAndClearCalls());
    }

    private static Routine Boot() => MainThread.Host.StartRoutine(SdkBoot.Init());
}
