namespace Lampwarren.Engine.Scenes;

/// <summary>A clock that only moves when told: the headless host and tests.</summary>
public sealed class DrivenClockSource : IClockSource
{
    private DateTime startUtc = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);

    public double RealTime { get; private set; }

    /// <summary>What the local calendar is ahead of UTC.</summary>
    public TimeSpan Offset { get; set; }

    public DateTime UtcNow => startUtc.AddSeconds(RealTime);

    /// <summary>Setting it moves the time zone, not the time.</summary>
    public DateTime LocalNow
    {
        get => DateTime.SpecifyKind(UtcNow + Offset, DateTimeKind.Local);
        set => Offset = value - UtcNow;
    }

    public void Pass(double seconds) => RealTime += seconds;

    /// <summary>Moves the calendar without moving real time, as a player who sets the device's clock.</summary>
    public void SetUtc(DateTime now) => startUtc = DateTime.SpecifyKind(now, DateTimeKind.Utc).AddSeconds(-RealTime);
}
