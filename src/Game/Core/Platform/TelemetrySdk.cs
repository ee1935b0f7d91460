using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Events;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Events and crash reports.</summary>
public static class TelemetrySdk
{
    /// <summary>Seconds that the start of the game waits for the service.</summary>
    public const float WaitMax = 5;

    private static readonly StaticReset Resets = new(static () =>
    {
        Ready = false;
        sink = new AnalyticsSink();
    });
    private static AnalyticsSink sink = new();

    public static bool Ready { get; private set; }

    private static ITelemetryService Service => PlatformServices.Telemetry;

    public static IEnumerator<Wait> Init()
    {
        Analytics.Add(sink);
        var done = false;
        _ = Check(() => done = true);
        var began = Clock.RealTime;
        while (!done && Clock.RealTime - began < WaitMax) yield return Wait.NextFrame;
    }

    public static void SetUserId(string id)
    {
        if (Ready) Service.SetUserId(id);
    }

    /// <summary>The answer counts however late it comes.</summary>
    private static async Task Check(Action done)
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
            Handle(status);
            done();
        });
    }

    private static void Handle(DependencyStatus status)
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
            Service.ReportsUncaught = true;
            Ready = true;
            sink.SetReady();
        }
        catch (Exception)
        {
            // The game runs as well without it.
        }
    }

    /// <summary>The way of the game's events to this service.</summary>
    public sealed class AnalyticsSink : Analytics.Sink
    {
        protected override void Send(string name, Dictionary<string, object>? ps) =>
            Service.LogEvent(name, ps is { Count: > 0 } ? [.. ps.Select(static p => Typed(p.Key, p.Value))] : null);

        private static TelemetryParam Typed(string key, object value)
        {
            if (Analytics.IsInteger(value)) return new TelemetryParam(key, Convert.ToInt64(value, CultureInfo.InvariantCulture));
            if (Analytics.IsReal(value)) return new TelemetryParam(key, Convert.ToDouble(value, CultureInfo.InvariantCulture));
            return new TelemetryParam(key, Analytics.Str(value));
        }
    }
}
