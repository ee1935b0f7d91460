namespace Lampwarren.Game.Core.Platform;

/// <summary>Whether the telemetry service can run on this device.</summary>
public enum DependencyStatus
{
    Available,
    /// <summary>This build has no telemetry service. That isn't an error.</summary>
    NotConfigured,
    Missing,
    Outdated,
    Disabled,
    Denied,
    /// <summary>Any other reason, also if the check itself failed.</summary>
    Other,
}
