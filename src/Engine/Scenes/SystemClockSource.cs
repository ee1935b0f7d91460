/*
 * Counts elapsed seconds with Stopwatch from construction on, so that changing the system's clock
 * doesn't make them jump.
 */
using System.Diagnostics;

namespace Lampwarren.Engine.Scenes;

public sealed class SystemClockSource : IClockSource
{
    private readonly long startTimestamp = Stopwatch.GetTimestamp();

    public double RealSecondsSinceStart => Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;
    public DateTime UtcNow => DateTime.UtcNow;
    public DateTime LocalNow => DateTime.Now;
}
