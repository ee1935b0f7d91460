using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;

namespace Lampwarren.Game.Core.Ads;

// A request to show an ad goes through these stages:
// 1. Loading: the ad is loaded, unless one is ready.
// 2. ShowRequested: the service was told to show it.
// 3. Shown: the service has reported that it is on the screen.
// The request ends when the player has earned the reward, when the ad is closed, or when it takes too long to load or to appear.

/// <summary>Keeps one rewarded ad loaded and shows it. All waiting times are real time, because the game is paused while an ad is shown.</summary>
public static class RewardedAds
{
    /// <summary>A request fails if its ad takes longer than this to load, or to appear. In seconds.</summary>
    public const float LoadWaitMax = 15, ShowWaitMax = 10;

    /// <summary>Seconds between the end of an ad and the loading of the next one.</summary>
    public const float ReloadDelay = 1;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        Ready = hasInitStarted = isLoading = false;
        ad = null;
        failedLoads = 0;
        pendingRequest = null;
    });
    private static IRewardedAd? ad;
    private static bool hasInitStarted, isLoading;
    private static int failedLoads;
    private static Request? pendingRequest;

    public static bool Ready { get; private set; }

    public static bool Configured => SdkKeys.Has(SdkKeys.AdAppId) && SdkKeys.Has(SdkKeys.AdRewardedUnit);

    public static bool IsLoaded => Ready && ad is { IsAdLoaded: true };

    /// <summary>Starts the ad service. Further calls do nothing and never call back.</summary>
    /// <param name="onDone">Called with true if ads can be shown.</param>
    public static void Init(Action<bool> onDone)
    {
        if (hasInitStarted) return;
        hasInitStarted = true;
        if (!Configured)
        {
            onDone(false);
            return;
        }
        if (!TryCall(() => PlatformServices.Ads.Init(SdkKeys.AdAppId, () => MainThread.Run(Start)))) onDone(false);

        void Start()
        {
            // The service may call this twice.
            if (Ready) return;
            TryCall(static () => ad = PlatformServices.Ads.GetRewardedAd(SdkKeys.AdRewardedUnit));
            if (ad != null)
            {
                SubscribeToEvents(ad);
                Ready = true;
                Load();
            }
            onDone(Ready);
        }
    }

    public static void Load()
    {
        if (!Ready || ad == null || isLoading || ad.IsAdLoaded) return;
        isLoading = true;
        if (!TryCall(ad.Load)) OnLoadFailed();
    }

    /// <param name="done">Called with true if the player has earned the reward.</param>
    public static void Show(Action<bool> done)
    {
        if (pendingRequest != null || !Ready || ad == null)
        {
            done(false);
            return;
        }
        pendingRequest = new Request(done);
        MainThread.Host.StartRoutine(ShowRoutine(ad, pendingRequest));
    }

    /// <summary>
    /// Ends a request whose ad has appeared but was never reported as closed. The ad must be gone, because the player has asked for another
    /// one. Returns false if the ad hasn't appeared yet, or appeared less than <see cref="ShowWaitMax"/> seconds ago.
    /// </summary>
    public static bool TryStopWaitingForClose()
    {
        if (pendingRequest is not { Stage: Stage.Shown } request || Clock.RealSecondsSinceStart - request.ShownAtRealTime < ShowWaitMax) return false;
        FinishRequest(false);
        return true;
    }

    /// <summary>Loads the ad if necessary, shows it, and waits until it appears. If this takes too long, the request fails.</summary>
    private static IEnumerator<Wait> ShowRoutine(IRewardedAd ad, Request request)
    {
        if (!ad.IsAdLoaded)
        {
            Load();
            var loadingStart = Clock.RealSecondsSinceStart;
            while (!ad.IsAdLoaded && Clock.RealSecondsSinceStart - loadingStart < LoadWaitMax) yield return Wait.NextFrame;
            if (!ad.IsAdLoaded)
            {
                FinishRequest(false);
                yield break;
            }
        }
        request.Stage = Stage.ShowRequested;
        if (!TryCall(ad.Show)) OnShowFailed();
        var showingStart = Clock.RealSecondsSinceStart;
        // Wait until the event Shown changes the stage, or until the request has ended. OnShowFailed ends it.
        while (request.Stage == Stage.ShowRequested && pendingRequest == request)
        {
            if (Clock.RealSecondsSinceStart - showingStart >= ShowWaitMax) OnShowFailed();
            else yield return Wait.NextFrame;
        }
    }

    private static void SubscribeToEvents(IRewardedAd ad)
    {
        // The ad service raises these events on any thread, so each of them goes on in the main thread.
        ad.AdLoaded += static info => MainThread.Run(() =>
        {
            isLoading = false;
            failedLoads = 0;
            if (info != null) LogParams.SendFirstEcpm(info.IncomeFromThousandAds);
        });
        ad.AdLoadFailedWithCode += static _ => MainThread.Run(OnLoadFailed);
        ad.AdShown += static () => MainThread.Run(static () =>
        {
            if (pendingRequest is { Stage: Stage.ShowRequested } request) (request.Stage, request.ShownAtRealTime) = (Stage.Shown, Clock.RealSecondsSinceStart);
        });
        ad.AdShowFailed += static () => MainThread.Run(OnShowFailed);
        // RewardEarned and Closed may come late, while a request for the next ad is still in the stage Loading. That request ignores them.
        // RewardEarned may also come before Shown. It counts nevertheless, so that the player never loses a reward.
        ad.RewardEarned += static () => MainThread.Run(static () => FinishRequest(isRewarded: true, minStage: Stage.ShowRequested));
        ad.AdClosed += static () => MainThread.Run(static () =>
        {
            FinishRequest(isRewarded: false, minStage: Stage.Shown);
            ReloadLater();
        });
        ad.AdvertiserPaid += static info => MainThread.Run(() => ReportImpression(info?.IncomeFromThousandAds ?? 0));
    }

    private static void OnLoadFailed()
    {
        isLoading = false;
        // Wait 5 seconds after the first failure and twice as long after each further one, at most a minute.
        LoadAfter(MathF.Min(60, 5 * (1 << Math.Min(failedLoads, 4))));
        failedLoads++;
    }

    private static void OnShowFailed()
    {
        FinishRequest(isRewarded: false, minStage: Stage.ShowRequested);
        ReloadLater();
    }

    /// <param name="minStage">The request only ends if it has reached this stage. Otherwise a late event of the previous ad could end it.</param>
    private static void FinishRequest(bool isRewarded, Stage minStage = Stage.Loading)
    {
        if (pendingRequest is not { } request || request.Stage < minStage) return;
        pendingRequest = null;
        request.OnFinished(isRewarded);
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

    private static bool TryCall(Action call) => SdkLog.TryCall("rewarded ad", call);

    /// <param name="incomeFromThousandAds">The income from showing the ad a thousand times, in US dollars. The service expects the income from one ad.</param>
    private static void ReportImpression(double incomeFromThousandAds)
    {
        var income = incomeFromThousandAds / 1000;
        Analytics.Log("ad_impression", new()
        {
            ["ad_source"] = PlatformServices.Ads.NetworkName,
            ["ad_format"] = "REWARDED",
            ["value"] = Math.Floor(income * 10000) / 10000,
            ["currency"] = "USD",
            ["device_name"] = Device.OsDescription,
        });
        AttributionSdk.AdRevenue(income, "REWARDED", SdkKeys.AdRewardedUnit);
    }

    private enum Stage
    {
        Loading,
        ShowRequested,
        Shown,
    }

    private sealed class Request(Action<bool> onFinished)
    {
        public Action<bool> OnFinished => onFinished;

        public Stage Stage { get; set; }

        /// <summary>The time at which the ad appeared, from <see cref="Clock.RealSecondsSinceStart"/>.</summary>
        public double ShownAtRealTime { get; set; }
    }
}
