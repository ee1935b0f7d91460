namespace Lampwarren.Game.Core.Platform;

/// <summary>Collects events and reports of crashes.</summary>
public interface ITelemetryService
{
    /// <summary>Whether an exception that nobody catches becomes the report of a crash.</summary>
    bool ReportsUncaught { set; }

    /// <summary>May answer on any thread.</summary>
    Task<DependencyStatus> CheckDependencies();

    void UseDefaultApp();

    /// <param name="ps">Null for an event that is only a name.</param>
    void LogEvent(string name, IReadOnlyList<TelemetryParam>? ps);

    /// <summary>For events and for reports of crashes.</summary>
    void SetUserId(string id);
}
