using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Starts the social network's service and reports that the game was started.</summary>
public static class SocialSdk
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Ready = false);

    public static bool Ready { get; private set; }

    private static ISocialService Service => PlatformServices.Social;

    public static void Init()
    {
        if (Service.AppId is null or "" or "0") return;
        if (Service.IsInitialized) Activate();
        else Service.Init(static () => MainThread.Run(Activate));
    }

    public static void Activate()
    {
        if (!Service.IsInitialized)
        {
            SdkLog.Error("social service: initialisation failed");
            return;
        }
        Service.ActivateApp();
        Ready = true;
    }

    /// <summary>Unused. It does nothing, because the service has no setting for tracking.</summary>
    public static void ApplyTracking(bool allowed)
    {
    }
}
