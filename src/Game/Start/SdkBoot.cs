using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Platform;
using Lampwarren.Game.Shop;

namespace Lampwarren.Game.Start;

/// <summary>Starts the platform services in their order.</summary>
public static class SdkBoot
{
    private static readonly StaticReset Resets = new(static () => Started = false);

    public static bool Started { get; private set; }

    /// <summary>Ends when the telemetry service has answered, or kept silent too long; the others go on starting behind it.</summary>
    public static IEnumerator<Wait> Init()
    {
        if (Started) yield break;
        Started = true;
        LogParams.Register();
        AttributionSdk.Listen();
        yield return Wait.For(TelemetrySdk.Init());
        Start(SocialSdk.Init);
        // Whatever comes of the ads: attribution only waits for the player's consent.
        Start(static () => RewardedAds.Init(static _ => Start(AttributionSdk.Init)));
        if (SdkKeys.IapTestStore) PlatformServices.Store = new TestStore();
        Start(IapService.Init);
    }

    /// <summary>A service that breaks stays off; the game starts without it.</summary>
    private static void Start(Action service)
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
