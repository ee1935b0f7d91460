using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>
/// All platform services in one: notes what it is told, and answers when the test says so, always from another thread.
/// </summary>
public sealed class FakeServices : IAdMediation, IRewardedAd, IAttributionService, ISocialService, ITelemetryService
{
    private readonly TaskCompletionSource<DependencyStatus> telemetry = new();
    private Action? consentDone, socialDone;

    public event Action<AdInfo?>? Loaded;
    public event Action<int>? LoadFailed;
    public event Action? Shown;
    public event Action? ShowFailed;
    public event Action? RewardEarned;
    public event Action? Closed;
    public event Action<AdInfo?>? Paid;

    /// <summary>What was asked of the services, in order.</summary>
    public List<string> Calls { get; } = [];

    /// <summary>The call that begins so throws.</summary>
    public string? Breaks { get; set; }

    public string SocialId { get; set; } = "";

    public bool SocialWorks { get; set; } = true;

    public bool IsLoaded { get; set; }

    public bool IsInitialized { get; private set; }

    string IAdMediation.NetworkName => "network";

    string ISocialService.AppId => SocialId;

    bool ITelemetryService.ReportsUncaught
    {
        set => Note("uncaught " + value);
    }

    /// <summary>Puts the services under the game, with all keys set.</summary>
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

    /// <summary>The calls since the last look.</summary>
    public string[] Take()
    {
        string[] calls = [.. Calls];
        Calls.Clear();
        return calls;
    }

    /// <summary>Ends the check of dependencies; without a status it fails.</summary>
    public void AnswerCheck(DependencyStatus? status) => Elsewhere(() =>
    {
        if (status is { } answer) telemetry.SetResult(answer);
        else telemetry.SetException(new IOException("provoked"));
    });

    public void Consent() => Elsewhere(() => consentDone!());

    public void EndSocialInit()
    {
        IsInitialized = SocialWorks;
        Elsewhere(() => socialDone!());
    }

    public void Load(double ecpm)
    {
        IsLoaded = true;
        Elsewhere(() => Loaded!(new AdInfo(ecpm)));
    }

    public void FailLoad() => Elsewhere(() => LoadFailed!(3));

    public void Appear()
    {
        IsLoaded = false;
        Elsewhere(() => Shown!());
    }

    public void FailShow() => Elsewhere(() => ShowFailed!());

    public void Reward() => Elsewhere(() => RewardEarned!());

    public void Close() => Elsewhere(() => Closed!());

    public void Pay(double ecpm) => Elsewhere(() => Paid!(new AdInfo(ecpm)));

    void IAdMediation.Init(string appId, Action done)
    {
        Note("ads " + appId);
        consentDone = done;
    }

    IRewardedAd IAdMediation.Rewarded(string unitId)
    {
        if (Breaks == "rewarded") throw new IOException("provoked");
        return this;
    }

    void IRewardedAd.Load() => Note("load");

    void IRewardedAd.Show() => Note("show");

    void IAttributionService.Start(string devKey, string appId) => Note("attribution " + devKey);

    void IAttributionService.StartTracking() => Note("track");

    void IAttributionService.SetCurrency(string code) => Note("currency " + code);

    void IAttributionService.Send(string name, IReadOnlyDictionary<string, string>? ps) => Note("attribution: " + Line(name, ps));

    void IAttributionService.ReportAdRevenue(
        string network, string currency, double amount, IReadOnlyDictionary<string, string> ps) =>
        Note($"revenue {network} {Analytics.Str(amount)} {currency}, {ps["ad_type"]} {ps["ad_unit"]}");

    void ISocialService.Init(Action done)
    {
        Note("social");
        socialDone = done;
    }

    void ISocialService.ActivateApp() => Note("activate");

    Task<DependencyStatus> ITelemetryService.CheckDependencies() => telemetry.Task;

    void ITelemetryService.UseDefaultApp() => Note("telemetry");

    void ITelemetryService.LogEvent(string name, IReadOnlyList<TelemetryParam>? ps) =>
        Note("telemetry: " + Line(name, ps?.ToDictionary(p => p.Name, p => p.Value)));

    void ITelemetryService.SetUserId(string id) => Note("user " + id);

    private void Note(string call)
    {
        Calls.Add(call);
        if (Breaks != null && call.StartsWith(Breaks, StringComparison.Ordinal)) throw new IOException("provoked");
    }

    private static string Line<T>(string name, IEnumerable<KeyValuePair<string, T>>? ps) where T : notnull =>
        name + Analytics.Dump(ps?.ToDictionary(p => p.Key, p => (object)p.Value));

    private static void Elsewhere(Action callback)
    {
        var call = new Task(callback, TaskCreationOptions.LongRunning);
        call.Start();
        ((IAsyncResult)call).AsyncWaitHandle.WaitOne();
        call.GetAwaiter().GetResult();
    }
}
