using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Stands in for services that this build doesn't have: says so at once, and drops what it is told.</summary>
public sealed class NoServices : IAdMediation, IAttributionService, ISocialService, ITelemetryService
{
    string IAdMediation.NetworkName => "";

    string ISocialService.AppId => "";

    bool ISocialService.IsInitialized => false;

    bool ITelemetryService.ReportsUncaught
    {
        set { }
    }

    void IAdMediation.Init(string appId, Action consentDone) => consentDone();

    IRewardedAd? IAdMediation.Rewarded(string unitId) => null;

    void IAttributionService.Start(string devKey, string appId)
    {
    }

    void IAttributionService.StartTracking()
    {
    }

    void IAttributionService.SetCurrency(string code)
    {
    }

    void IAttributionService.Send(string name, IReadOnlyDictionary<string, string>? ps)
    {
    }

    void IAttributionService.ReportAdRevenue(
        string network, string currency, double amount, IReadOnlyDictionary<string, string> ps)
    {
    }

    void ISocialService.Init(Action done) => done();

    void ISocialService.ActivateApp()
    {
    }

    Task<DependencyStatus> ITelemetryService.CheckDependencies() => Task.FromResult(DependencyStatus.NotConfigured);

    void ITelemetryService.UseDefaultApp()
    {
    }

    void ITelemetryService.LogEvent(string name, IReadOnlyList<TelemetryParam>? ps)
    {
    }

    void ITelemetryService.SetUserId(string id)
    {
    }
}
