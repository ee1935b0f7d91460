using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Starts the telemetry service and sends it the events of the game. The service also collects crash reports.</summary>
public static class TelemetrySdk
{
    /// <summary>The start of the game waits at most this many seconds for the service.</summary>
    public const float WaitMax = 5;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () =>
    {
        Ready = false;
        eventSender = new AnalyticsSink();
    });
    private static AnalyticsSink eventSender = new();

    public static bool Ready { get; private set; }

    private static ITelemetryService Service => PlatformServices.Telemetry;

    public static IEnumerator<Wait> Init()
    {
        Analytics.Add(eventSender);
        var done = false;
        _ = StartServiceIfAvailable(() => done = true);
        var began = Clock.RealSecondsSinceStart;
        while (!done && Clock.RealSecondsSinceStart - began < WaitMax) yield return Wait.NextFrame;
    }

    public static void SetUserId(string id)
    {
        if (Ready) Service.SetUserId(id);
    }

    /// <summary>Checks whether the service can run on this device. If so, starts it, even when the game has stopped waiting.</summary>
    private static async Task StartServiceIfAvailable(Action done)
    {
        DependencyStatus status;
        try
        {
            status = await Service.CheckDependencies().ConfigureAwait(false);
        }
        catch (Exception)
        {
            status = DependencyStatus.Other;
        }
        MainThread.Run(() =>
        {
            OnDependenciesChecked(status);
            done();
        });
    }

    private static void OnDependenciesChecked(DependencyStatus status)
    {
        if (status == DependencyStatus.NotConfigured) return;
        if (status != DependencyStatus.Available)
        {
            SdkLog.Error("telemetry dependencies: " + status);
            return;
        }
        try
        {
            Service.UseDefaultApp();
            Service.ShouldReportUncaughtExceptions = true;
            Ready = true;
            eventSender.SetReady();
        }
        catch (Exception)
        {
            // Ignored, because the game also runs without the service.
        }
    }

    public sealed class AnalyticsSink : Analytics.Sink
    {
        protected override void Send(string name, Dictionary<string, object>? parameters) =>
            Service.LogEvent(name, parameters is { Count: > 0 } ? [.. parameters.Select(static p => ToTelemetryParam(p.Key, p.Value))] : null);

        private static TelemetryParam ToTelemetryParam(string key, object value)
        {
            if (Analytics.IsInteger(value)) return new TelemetryParam(key, Convert.ToInt64(value, CultureInfo.InvariantCulture));
            if (Analytics.IsReal(value)) return new TelemetryParam(key, Convert.ToDouble(value, CultureInfo.InvariantCulture));
            return new TelemetryParam(key, Analytics.Str(value));
        }
    }
}
