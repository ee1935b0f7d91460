namespace Lampwarren.Engine.Scenes;

/// <summary>Provides real time and the date.</summary>
public interface IClockSource
{
    /// <summary>Seconds since this clock was created.</summary>
    double RealSecondsSinceStart { get; }

    DateTime UtcNow { get; }
    DateTime LocalNow { get; }
}
