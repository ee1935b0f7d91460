/*
 * Stands in for the ad, attribution, social and telemetry services in tests of the code that
 * drives them. Install puts one instance into all four places of PlatformServices. Calls from the
 * game are recorded as short texts in Calls, while their callbacks are kept until the test invokes
 * them through methods such as GiveConsent or FinishLoadingAd. These answers run on another
 * thread, but the test waits until they have finished, so it can check the results right away.
 */
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>Replaces all platform services and records their calls. The test decides when they answer, from another thread like real services.</summary>
public sealed class FakeServices : IAdMediation, IRewardedAd, IAttributionService, ISocialService, ITelemetryService
{
    /// <summary>
    /// Can be completed only once for each instance: a second AnswerDependencyCheck throws an
    /// InvalidOperationException.
    /// </summary>
    private readonly TaskCompletionSource<DependencyStatus> telemetryCheck = new();
    /// <summary>
    /// Null until the game has called the matching Init, so GiveConsent and FinishSocialInit fail
    /// if the test calls them earlier.
    /// </summary>
    private Action? onConsentDone, onSocialInitDone;
    private bool isSocialInitialized;

    // The events of the rewarded ad.
    public event Action<AdInfo?>? AdLoaded;
    public event Action<int>? AdLoadFailedWithCode;
    public event Action? AdShown;
    public event Action? AdShowFailed;
    public event Action? RewardEarned;
    public event Action? AdClosed;
    public event Action<AdInfo?>? AdvertiserPaid;

    public List<string> Calls { get; } = [];

    /// <summary>Calls that begin with this text throw an exception.</summary>
    public string? FailingCall { get; set; }

    public string SocialAppId { get; set; } = "";

    public bool ShouldSocialInitSucceed { get; set; } = true;

    /// <summary>Whether an ad can be shown.</summary>
    public bool IsAdLoaded { get; set; }

    string IAdMediation.NetworkName => "network";

    string ISocialService.AppId => SocialAppId;

    bool ISocialService.IsInitialized => isSocialInitialized;

    bool ITelemetryService.ShouldReportUncaughtExceptions
    {
        set => Record("uncaught " + value);
    }

    /// <summary>Installs the fake services and sets all keys that they need.</summary>
    public static FakeServices Install()
    {
        var services = new FakeServices();
        PlatformServices.Ads = services;
        PlatformServices.Attribution = services;
        PlatformServices.Social = services;
        PlatformServices.Telemetry = services;
        SdkKeys.AdAppId = "app";
        SdkKeys.AdRewardedUnit = "unit";
        SdkKeys.AttributionDevKey = "key";
        return services;
    }

    /// <summary>Returns the recorded calls and clears the record, so that the next result contains only later calls.</summary>
    public string[] GetAndClearCalls()
    {
        // The copy must come before Clear, because the list itself is emptied.
        string[] calls = [.. Calls];
        Calls.Clear();
        return calls;
    }

    /// <param name="status">Null if the check fails with an exception.</param>
    public void AnswerDependencyCheck(DependencyStatus? status) => RunOnOtherThread(() =>
    {
        // A continuation that captured no context can run right here, inside SetResult, and thus
        // on the other thread.
        if (status is { } answer) telemetryCheck.SetResult(answer);
        else telemetryCheck.SetException(new IOException("provoked"));
    });

    // The following methods report to the game what a real service would report.
    public void GiveConsent() => RunOnOtherThread(() => onConsentDone!());

    public void FinishSocialInit()
    {
        // Set before the callback runs, so that the game already sees the outcome when it reads
        // IsInitialized there. The callback comes after a failure, too.
        isSocialInitialized = ShouldSocialInitSucceed;
        RunOnOtherThread(() => onSocialInitDone!());
    }

    public void FinishLoadingAd(double incomeFromThousandAds)
    {
        IsAdLoaded = true;
        RunOnOtherThread(() => AdLoaded!(new AdInfo(incomeFromThousandAds)));
    }

    public void FailLoadingAd() => RunOnOtherThread(() => AdLoadFailedWithCode!(3));

    public void ReportAdShown()
    {
        IsAdLoaded = false;
        RunOnOtherThread(() => AdShown!());
    }

    public void FailShowingAd() => RunOnOtherThread(() => AdShowFailed!());

    public void EarnReward() => RunOnOtherThread(() => RewardEarned!());

    public void CloseAd() => RunOnOtherThread(() => AdClosed!());

    public void PayForAd(double incomeFromThousandAds) => RunOnOtherThread(() => AdvertiserPaid!(new AdInfo(incomeFromThousandAds)));

    void IAdMediation.Init(string appId, Action done)
    {
        // If FailingCall matches, Record throws and the callback is not stored, as if the service
        // had never started.
        Record("ads " + appId);
        onConsentDone = done;
    }

    IRewardedAd IAdMediation.GetRewardedAd(string unitId)
    {
        // This call is not recorded, so it compares FailingCall itself, and with the whole word
        // instead of a beginning.
        if (FailingCall == "rewarded") throw new IOException("provoked");
        return this;
    }

    void IRewardedAd.Load() => Record("load");

    void IRewardedAd.Show() => Record("show");

    void IAttributionService.Start(string devKey, string appId) => Record("attribution " + devKey);

    void IAttributionService.StartTracking() => Record("track");

    void IAttributionService.SetCurrency(string code) => Record("currency " + code);

    void IAttributionService.Send(string name, IReadOnlyDictionary<string, string>? parameters) => Record("attribution: " + Format(name, parameters));

    /// <summary>
    /// Both "ad_type" and "ad_unit" must be among the parameters, or the indexer throws.
    /// </summary>
    void IAttributionService.ReportAdRevenue(
        string network, string currency, double amount, IReadOnlyDictionary<string, string> parameters) =>
        Record($"revenue {network} {Analytics.Str(amount)} {currency}, {parameters["ad_type"]} {parameters["ad_unit"]}");

    void ISocialService.Init(Action done)
    {
        Record("social");
        onSocialInitDone = done;
    }

    void ISocialService.ActivateApp() => Record("activate");

    Task<DependencyStatus> ITelemetryService.CheckDependencies() => telemetryCheck.Task;

    void ITelemetryService.UseDefaultApp() => Record("telemetry");

    void ITelemetryService.LogEvent(string name, IReadOnlyList<TelemetryParam>? parameters) =>
        Record("telemetry: " + Format(name, parameters?.ToDictionary(p => p.Name, p => p.Value)));

    void ITelemetryService.SetUserId(string id) => Record("user " + id);

    private void Record(string call)
    {
        // Added before the exception, so a failed attempt is visible in Calls as well. With
        // FailingCall "attribution", both the start and the events fail; with "attribution:", only
        // the events do.
        Calls.Add(call);
        if (FailingCall != null && call.StartsWith(FailingCall, StringComparison.Ordinal)) throw new IOException("provoked");
    }

    /// <summary>
    /// Values become objects so that text parameters and telemetry values share one format. Without
    /// parameters, Dump receives null.
    /// </summary>
    private static string Format<T>(string name, IEnumerable<KeyValuePair<string, T>>? parameters) where T : notnull =>
        name + Analytics.Dump(parameters?.ToDictionary(p => p.Key, p => (object)p.Value));

    /// <summary>
    /// Blocks the test until the callback returns, so a callback that waits for the test's thread
    /// would hang. The wait uses the handle because Task.Wait may run a task that hasn't begun on
    /// the waiting thread itself.
    /// </summary>
    private static void RunOnOtherThread(Action callback)
    {
        var call = new Task(callback, TaskCreationOptions.LongRunning);
        call.Start();
        ((IAsyncResult)call).AsyncWaitHandle.WaitOne();
        // Rethrows an exception of the callback in the test, which would otherwise pass unnoticed.
        call.GetAwaiter().GetResult();
    }
}
