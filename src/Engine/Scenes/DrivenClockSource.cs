namespace Lampwarren.Engine.Scenes;

/// <summary>A clock that only advances when it is told to. For the headless host and tests.</summary>
public sealed class DrivenClockSource : IClockSource
{
    private DateTime startUtc = new(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc);

    public double RealSecondsSinceStart { get; private set; }

    /// <summary>Difference between local time and UTC.</summary>
    public TimeSpan UtcOffset { get; set; }

    public DateTime UtcNow => startUtc.AddSeconds(RealSecondsSinceStart);

    /// <summary>Setting the local time changes the time zone. UTC stays the same.</summary>
    public DateTime LocalNow
    {
        get => DateTime.SpecifyKind(UtcNow + UtcOffset, DateTimeKind.Local);
        set => UtcOffset = value - UtcNow;
    }

    public void Advance(double seconds) => RealSecondsSinceStart += seconds;

    /// <summary>Changes the date without advancing real time, like a player who sets the device's clock.</summary>
    public void SetUtcNow(DateTime now) => startUtc = DateTime.SpecifyKind(now, DateTimeKind.Utc).AddSeconds(-RealSecondsSinceStart);
}
