using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Keys and ids of this build for the platform services. A service without its key stays off.</summary>
public static class SdkKeys
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(ReadBuildSettings);

    static SdkKeys() => ReadBuildSettings();

    public static string AttributionDevKey { get; internal set; } = "";

    public static string AttributionAppleAppId { get; internal set; } = "";

    public static string AdAppId { get; internal set; } = "";

    public static string AdRewardedUnit { get; internal set; } = "";

    /// <summary>Whether this build connects to its store. Otherwise nothing is sold for money.</summary>
    public static bool IapStoreReady { get; internal set; }

    /// <summary>For developers: true if a test store, in which everything is free, replaces the real one.</summary>
    public static bool UsesTestStore { get; private set; }

    public static bool Has(string? value) => !string.IsNullOrEmpty(value);

    private static void ReadBuildSettings()
    {
        AttributionDevKey = BuildSettings.Get(nameof(AttributionDevKey));
        AttributionAppleAppId = BuildSettings.Get(nameof(AttributionAppleAppId));
        AdAppId = BuildSettings.Get(nameof(AdAppId));
        AdRewardedUnit = BuildSettings.Get(nameof(AdRewardedUnit));
        IapStoreReady = IsEnabled(nameof(IapStoreReady));
        UsesTestStore = IsEnabled("IapTestStore");
    }

    private static bool IsEnabled(string setting) => bool.TryParse(BuildSettings.Get(setting), out var on) && on;
}
