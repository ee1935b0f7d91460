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
    public void TheStartWaitsForTelemetryAndAttributionWaitsForConsent()
    {
        services.SocialAppId = "12";
        var boot = Boot();
        Game.RunSeconds(1);
        Assert.Equal((false, ""), (boot.IsDone, string.Join(", ", services.TakeCalls())));

        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames(2);
        Assert.True(boot.IsDone);
        Assert.Equal(["telemetry", "uncaught True", "social", "ads app"], services.TakeCalls());

        services.FinishSocialInit();
        Analytics.Log("early", new() { ["n"] = 1 });
        RunFrames();
        Assert.Equal(["telemetry: early { n=1 stage=1 gem=0 mission=1 }", "activate"], services.TakeCalls());

        services.GiveConsent();
        RunFrames();
        Assert.Equal(["load", "attribution key", "track", "attribution: early { n=1 stage=1 gem=0 mission=1 }"], services.TakeCalls());
        Assert.True(Boot().IsDone);
        Assert.Empty(services.Calls);
    }

    [Fact]
    public void WithoutServicesTheGameStartsAtOnce()
    {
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
        Analytics.Log("before");
        var boot = Boot();
        Analytics.Log("queued");
        Game.RunSeconds(4.9f);
        Assert.False(boot.IsDone);
        Game.RunSeconds(0.2f);
        Assert.True(boot.IsDone);
        services.TakeCalls();
        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames();
        Assert.Equal("telemetry: queued { stage=1 gem=0 mission=1 }", services.TakeCalls()[^1]);
    }

    [Theory]
    [InlineData(DependencyStatus.Outdated)]
    [InlineData(null)]
    public void ABrokenServiceIsLoggedAndStaysDisabled(DependencyStatus? status)
    {
        ExpectedProblems = 2;
        services.SocialAppId = "12";
        services.ShouldSocialInitSucceed = false;
        var boot = Boot();
        services.AnswerDependencyCheck(status);
        RunFrames(2);
        Assert.True(boot.IsDone);
        services.FinishSocialInit();
        RunFrames();
        Assert.False(TelemetrySdk.Ready || SocialSdk.Ready);
        Assert.Equal(["social", "ads app"], services.TakeCalls());
    }

    [Theory]
    [InlineData("ads")]
    [InlineData("rewarded")]
    public void AttributionStartsEvenIfAdsFail(string breaks)
    {
        ExpectedProblems = 1;
        services.FailingCall = breaks;
        Boot();
        services.AnswerDependencyCheck(DependencyStatus.Available);
        RunFrames(2);
        if (breaks == "rewarded") services.GiveConsent();
        RunFrames();
        Assert.Equal((true, false), (AttributionSdk.Ready, RewardedAds.Ready));
    }

    [Fact]
    public void PurchasesAreReportedWithTheBaseParametersAsText()
    {
        AttributionSdk.Purchase("gems", "KRW", "1200", null, 7);
        AttributionSdk.AdRevenue(1, "REWARDED", null);
        Assert.Empty(services.Calls);

        LogParams.Register();
        AttributionSdk.Init();
        services.TakeCalls();
        AttributionSdk.Purchase("gems", "KRW", "1200", null, 7);
        Assert.Equal([
            "currency KRW",
            "attribution: attr_purchase { attr_content_id=gems attr_content_type=InApp attr_currency=KRW attr_quantity=1 " +
            "attr_order_id= attr_revenue=1200 idx=7 stage=1 gem=0 mission=1 }",
        ], services.TakeCalls());
    }

    private static Routine Boot() => MainThread.Host.StartRoutine(SdkBoot.Init());
}
