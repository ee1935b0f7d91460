/*
 * Answers four service interfaces with one object that has no fields, so callers can use a service
 * without checking whether it exists. Requests with a callback are answered before the call
 * returns.
 */
using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Replaces the services that this build doesn't have. It completes every request at once and ignores all data.</summary>
public sealed class NoServices : IAdMediation, IAttributionService, ISocialService, ITelemetryService
{
    string IAdMediation.NetworkName => "";

    string ISocialService.AppId => "";

    bool ISocialService.IsInitialized => false;

    bool ITelemetryService.ShouldReportUncaughtExceptions
    {
        set { }
    }

    /// <summary>
    /// Runs the callback before Init returns, so whatever the callback uses must be set up before
    /// the call.
    /// </summary>
    void IAdMediation.Init(string appId, Action onConsentDone) => onConsentDone();

    IRewardedAd? IAdMediation.GetRewardedAd(string unitId) => null;

    void IAttributionService.Start(string devKey, string appId)
    {
    }

    void IAttributionService.StartTracking()
    {
    }

    void IAttributionService.SetCurrency(string code)
    {
    }

    void IAttributionService.Send(string name, IReadOnlyDictionary<string, string>? parameters)
    {
    }

    void IAttributionService.ReportAdRevenue(string network, string currency, double amount, IReadOnlyDictionary<string, string> parameters)
    {
    }

    void ISocialService.Init(Action done) => done();

    void ISocialService.ActivateApp()
    {
    }

    /// <summary>
    /// The task is already complete, and NotConfigured makes TelemetrySdk stop without logging an
    /// error. Its callback still runs through MainThread, so the game's start doesn't wait the full
    /// 5 seconds.
    /// </summary>
    Task<DependencyStatus> ITelemetryService.CheckDependencies() => Task.FromResult(DependencyStatus.NotConfigured);

    void ITelemetryService.UseDefaultApp()
    {
    }

    void ITelemetryService.LogEvent(string name, IReadOnlyList<TelemetryParam>? parameters)
    {
    }

    void ITelemetryService.SetUserId(string id)
    {
    }
}
