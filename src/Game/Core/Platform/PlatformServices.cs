using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Ads;

namespace Lampwarren.Game.Core.Platform;

/// <summary>The services behind the game. A build that has one puts it here before the game starts.</summary>
public static class PlatformServices
{
    private static readonly StaticReset Resets = new(Clear);

    static PlatformServices() => Clear();

    public static IAdMediation Ads { get; set; } = null!;

    public static IAttributionService Attribution { get; set; } = null!;

    public static ISocialService Social { get; set; } = null!;

    public static IStoreService Store { get; set; } = null!;

    public static ITelemetryService Telemetry { get; set; } = null!;

    private static void Clear()
    {
        var none = new NoServices();
        Ads = none;
        Attribution = none;
        Social = none;
        Store = new NoStore();
        Telemetry = none;
    }
}
