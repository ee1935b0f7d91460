namespace Lampwarren.Game.Core.Platform;

/// <summary>A service that collects events and crash reports.</summary>
public interface ITelemetryService
{
    /// <summary>True if exceptions that nothing catches are sent as crash reports.</summary>
    bool ShouldReportUncaughtExceptions { set; }

    /// <summary>Checks whether the service can run on this device. The task may complete on any thread.</summary>
    Task<DependencyStatus> CheckDependencies();

    /// <summary>Starts the service with the settings that are built into the game.</summary>
    void UseDefaultApp();

    /// <param name="parameters">Null if the event has only a name.</param>
    void LogEvent(string name, IReadOnlyList<TelemetryParam>? parameters);

    void SetUserId(string id);
}
