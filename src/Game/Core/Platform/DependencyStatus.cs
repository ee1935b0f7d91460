namespace Lampwarren.Game.Core.Platform;

/// <summary>Whether the telemetry service can run on this device.</summary>
public enum DependencyStatus
{
    Available,
    /// <summary>This build has no such service; nobody needs to hear of it.</summary>
    NotConfigured,
    Missing,
    Outdated,
    Disabled,
    Denied,
    /// <summary>Any other reason, also a check that failed.</summary>
    Other,
}
