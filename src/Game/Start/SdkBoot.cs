using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Start;

/// <summary>Starts the platform services.</summary>
public static class SdkBoot
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Started = false);

    public static bool Started { get; private set; }

    /// <summary>
    /// Starts all services. The routine waits only for the telemetry service, and not for long. The others may still be starting when it ends.
    /// </summary>
    public static IEnumerator<Wait> Init()
    {
        if (Started) yield break;
        Started = true;
        LogParams.Register();
        AttributionSdk.StartCollectingEvents();
        yield return Wait.For(TelemetrySdk.Init());
        StartService(SocialSdk.Init);
        // Attribution starts after the ad service has asked for the player's consent, or at once if the game has no ads.
        StartService(static () => RewardedAds.Init(static _ => StartService(AttributionSdk.Init)));
        if (SdkKeys.UsesTestStore) PlatformServices.Store = new TestStore();
        StartService(IapService.Init);
    }

    /// <summary>Starts one service. If that fails, the error is logged and the game runs without the service.</summary>
    private static void StartService(Action service)
    {
        try
        {
            service();
        }
        catch (Exception e)
        {
            SdkLog.Error($"{service.Method.DeclaringType?.Name} start: {e.Message}");
        }
    }
}
