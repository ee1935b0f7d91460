namespace Lampwarren.Engine.Scenes;

/// <summary>Where real time and the calendar come from.</summary>
public interface IClockSource
{
    double RealTime { get; }
    DateTime UtcNow { get; }
    DateTime LocalNow { get; }
}
