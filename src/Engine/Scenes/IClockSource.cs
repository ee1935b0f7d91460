namespace Lampwarren.Engine.Scenes;

/// <summary>Provides real time and the date.</summary>
public interface IClockSource
{
    /// <summary>Seconds since the start.</summary>
    double RealTime { get; }

    DateTime UtcNow { get; }
    DateTime LocalNow { get; }
}
