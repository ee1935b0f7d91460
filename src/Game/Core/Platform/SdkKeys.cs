using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Platform;

/// <summary>What identifies this build to the platform services. A service without its key stays off.</summary>
public static class SdkKeys
{
    private static readonly StaticReset Resets = new(Read);

    static SdkKeys() => Read();

    public static string AttributionDevKey { get; internal set; } = "";

    public static string AttributionAppleAppId { get; internal set; } = "";

    public static string AdAppId { get; internal set; } = "";

    /// <summary>The one rewarded ad of the game.</summary>
    public static string AdRewardedUnit { get; internal set; } = "";

    /// <summary>Whether the in-app store may start.</summary>
    public static bool IapStoreReady { get; internal set; }

    /// <summary>For developers: a store that costs nothing takes the place of the real one.</summary>
    public static bool IapTestStore { get; private set; }

    public static bool Has(string? value) => !string.IsNullOrEmpty(value);

    private static void Read()
    {
        AttributionDevKey = BuildSettings.Get(nameof(AttributionDevKey));
        AttributionAppleAppId = BuildSettings.Get(nameof(AttributionAppleAppId));
        AdAppId = BuildSettings.Get(nameof(AdAppId));
        AdRewardedUnit = BuildSettings.Get(nameof(AdRewardedUnit));
        IapStoreReady = IsOn(nameof(IapStoreReady));
        IapTestStore = IsOn(nameof(IapTestStore));
    }

    private static bool IsOn(string setting) => bool.TryParse(BuildSettings.Get(setting), out var on) && on;
}
