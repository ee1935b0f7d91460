/*
 * Holds the current services in static properties that start with versions that do nothing.
 * SocialSdk and TelemetrySdk read their property at each use, so a replacement counts from the
 * next call.
 */
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Core.Platform;

/// <summary>The platform services that the game uses. To add one, assign it here before the game starts.</summary>
public static class PlatformServices
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(UseNoServices);

    /// <summary>
    /// Runs after the null! initialisers but before any outside access, so a service assigned at
    /// startup isn't overwritten here.
    /// </summary>
    static PlatformServices() => UseNoServices();

    public static IAdMediation Ads { get; set; } = null!;

    public static IAttributionService Attribution { get; set; } = null!;

    public static ISocialService Social { get; set; } = null!;

    public static IStoreService Store { get; set; } = null!;

    public static ITelemetryService Telemetry { get; set; } = null!;

    private static void UseNoServices()
    {
        var none = new NoServices();
        Ads = none;
        Attribution = none;
        Social = none;
        Store = new NoStore();
        Telemetry = none;
    }
}
