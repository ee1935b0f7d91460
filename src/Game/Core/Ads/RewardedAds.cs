using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Game.Core.Ads;

/// <summary>Keeps one rewarded ad at hand and shows it. All waits count real time, since the game stands still meanwhile.</summary>
public static class RewardedAds
{
    /// <summary>Seconds that a player waits for an ad to load.</summary>
    public const float LoadWaitMax = 15;

    /// <summary>Seconds that a player waits for an ad to appear.</summary>
    public const float ShowWaitMax = 10;

    public const float ReloadDelay = 1;

    private static readonly StaticReset Resets = new(static () =>
    {
        Ready = initStarted = loading = false;
        ad = null;
        failCount = 0;
        pending = null;
    });
    private static IRewardedAd? ad;
    private static bool initStarted, loading;
    private static int failCount;
    private static Request? pending;

    public static bool Ready { get; private set; }

    public static bool Configured => SdkKeys.Has(SdkKeys.AdAppId) && SdkKeys.Has(SdkKeys.AdRewardedUnit);

    public static bool IsLoaded => Ready && ad is { IsLoaded: true };

    /// <summary>Starts the service once; only the first caller gets an answer.</summary>
    public static void Init(Action<bool> onDone)
    {
        if (initStarted) return;
        initStarted = true;
        if (!Configured)
        {
            onDone(false);
            return;
        }
        if (!Try(() => PlatformServices.Ads.Init(SdkKeys.AdAppId, () => MainThread.Run(Start)))) onDone(false);

        void Start()
        {
            if (Ready) return;
            Try(static () => ad = PlatformServices.Ads.Rewarded(SdkKeys.AdRewardedUnit));
            if (ad != null)
            {
                Connect(ad);
                Ready = true;
                Load();
            }
            onDone(Ready);
        }
    }

    /// <summary>Asks for an ad unless one is at hand or on its way.</summary>
    public static void Load()
    {
        if (!Ready || ad == null || loading || ad.IsLoaded) return;
        loading = true;
        if (!Try(ad.Load)) LoadFailed();
    }

    /// <param name="done">Whether the reward was earned.</param>
    public static void Show(Action<bool> done)
    {
        if (pending != null || !Ready || ad == null)
        {
            done(false);
            return;
        }
        pending = new Request(done);
        MainThread.Host.StartRoutine(ShowRoutine(ad, pending));
    }

    /// <summary>
    /// Ends an ad that appeared and never said that it was closed: the player is back, since he can ask for another. False while
    /// one is really on its way.
    /// </summary>
    public static bool EndForgotten()
    {
        if (pending is not { Stage: Stage.Shown } request || Clock.RealTime - request.ShownAt < ShowWaitMax) return false;
        Finish(false);
        return true;
    }

    private static IEnumerator<Wait> ShowRoutine(IRewardedAd ad, Request request)
    {
        if (!ad.IsLoaded)
        {
            Load();
            var asked = Clock.RealTime;
            while (!ad.IsLoaded && Clock.RealTime - asked < LoadWaitMax) yield return Wait.NextFrame;
            if (!ad.IsLoaded)
            {
                Finish(false);
                yield break;
            }
        }
        request.Stage = Stage.Asked;
        if (!Try(ad.Show)) ShowFailed();
        var began = Clock.RealTime;
        while (request.Stage == Stage.Asked && pending == request)
        {
            if (Clock.RealTime - began >= ShowWaitMax) ShowFailed();
            else yield return Wait.NextFrame;
        }
    }

    private static void Connect(IRewardedAd ad)
    {
        ad.Loaded += static info => MainThread.Run(() =>
        {
            loading = false;
            failCount = 0;
            if (info != null) LogParams.SendFirstEcpm(info.Ecpm);
        });
        ad.LoadFailed += static _ => MainThread.Run(LoadFailed);
        ad.Shown += static () => MainThread.Run(static () =>
        {
            if (pending is { Stage: Stage.Asked } request) (request.Stage, request.ShownAt) = (Stage.Shown, Clock.RealTime);
        });
        ad.ShowFailed += static () => MainThread.Run(ShowFailed);
        ad.RewardEarned += static () => MainThread.Run(static () => Finish(true, Stage.Asked));
        ad.Closed += static () => MainThread.Run(static () =>
        {
            Finish(false, Stage.Shown);
            ReloadLater();
        });
        ad.Paid += static info => MainThread.Run(() => ReportImpression(info?.Ecpm ?? 0));
    }

    private static void LoadFailed()
    {
        loading = false;
        LoadAfter(MathF.Min(60, 5 * (1 << Math.Min(failCount, 4))));
        failCount++;
    }

    private static void ShowFailed()
    {
        Finish(false, Stage.Asked);
        ReloadLater();
    }

    /// <summary>Answers the player who waits, if there is one.</summary>
    /// <param name="from">Who hasn't come so far waits for another ad: this is a late word from the one before.</param>
    private static void Finish(bool result, Stage from = Stage.Loading)
    {
        if (pending is not { } request || request.Stage < from) return;
        pending = null;
        request.Done(result);
    }

    private static void ReloadLater() => LoadAfter(ReloadDelay);

    private static void LoadAfter(float seconds)
    {
        MainThread.Host.StartRoutine(Later());
        return;

        IEnumerator<Wait> Later()
        {
            yield return Wait.RealSeconds(seconds);
            Load();
        }
    }

    private static bool Try(Action call) => SdkLog.Try("rewarded ad", call);

    private static void ReportImpression(double ecpm)
    {
        Analytics.Log("ad_impression", new()
        {
            ["ad_source"] = PlatformServices.Ads.NetworkName,
            ["ad_format"] = "REWARDED",
            ["value"] = Math.Floor(ecpm / 1000 * 10000) / 10000,
            ["currency"] = "USD",
            ["device_name"] = Device.Model,
        });
        AttributionSdk.AdRevenue(ecpm / 1000, "REWARDED", SdkKeys.AdRewardedUnit);
    }

    private enum Stage
    {
        Loading,
        /// <summary>Its ad was told to appear.</summary>
        Asked,
        Shown,
    }

    /// <summary>A player who waits for his reward.</summary>
    private sealed class Request(Action<bool> done)
    {
        public Action<bool> Done => done;

        public Stage Stage { get; set; }

        public double ShownAt { get; set; }
    }
}
