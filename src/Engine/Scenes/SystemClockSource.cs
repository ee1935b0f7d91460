using System.Diagnostics;

namespace Lampwarren.Engine.Scenes;

public sealed class SystemClockSource : IClockSource
{
    private readonly long start = Stopwatch.GetTimestamp();

    public double RealTime => Stopwatch.GetElapsedTime(start).TotalSeconds;
    public DateTime UtcNow => DateTime.UtcNow;
    public DateTime LocalNow => DateTime.Now;
}
