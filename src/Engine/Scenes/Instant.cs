namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A moment on one of the game's clocks. It is a double, because all seconds since the start would be too inaccurate as a float after some hours. Only the
/// difference between two instants is a float. Animations use the methods below, which stay accurate no matter how long the game runs.
/// </summary>
public readonly record struct Instant(double Seconds)
{
    /// <summary>Long before the game began.</summary>
    public static readonly Instant LongAgo = new(-1e6);

    public static Instant operator +(Instant from, float seconds) => new(from.Seconds + seconds);
    public static Instant operator -(Instant from, float seconds) => new(from.Seconds - seconds);
    public static float operator -(Instant to, Instant from) => (float)(to.Seconds - from.Seconds);
    public static bool operator <(Instant a, Instant b) => a.Seconds < b.Seconds;
    public static bool operator >(Instant a, Instant b) => a.Seconds > b.Seconds;
    public static bool operator <=(Instant a, Instant b) => a.Seconds <= b.Seconds;
    public static bool operator >=(Instant a, Instant b) => a.Seconds >= b.Seconds;

    /// <summary>Returns the seconds since the current cycle began, for cycles of this length.</summary>
    public float GetSecondsInCycle(float cycleLength) => GetRemainder(Seconds, cycleLength);

    /// <summary>Returns how much of the current cycle is over, from 0 to 1.</summary>
    /// <param name="offset">Shifts the result by this part of a cycle.</param>
    public float GetCycleProgress(double cyclesPerSecond, float offset = 0) => GetRemainder(Seconds * cyclesPerSecond + offset, divisor: 1);

    /// <summary>Returns how far a repeating pattern has moved, such as running dashes. Begins again at 0 after <paramref name="period"/>.</summary>
    public float GetWrappedDistance(double speed, float period) => GetRemainder(Seconds * speed, period);

    /// <summary>Returns how many cycles are complete.</summary>
    public int CountCycles(double cyclesPerSecond) => (int)Math.Floor(Seconds * cyclesPerSecond);

    /// <summary>Returns the angle of something that turns at this speed in radians per second, from 0 to a full turn.</summary>
    public float GetAngle(double radiansPerSecond) => GetRemainder(Seconds * radiansPerSecond, Math.Tau);

    /// <summary>Returns the sine of <see cref="GetAngle"/>, from −1 to 1, for everything that sways, floats or pulses.</summary>
    /// <param name="offset">Shifts the wave by this many radians.</param>
    public float GetWave(double radiansPerSecond, float offset = 0) => MathF.Sin(GetAngle(radiansPerSecond) + offset);

    private static float GetRemainder(double value, double divisor) => (float)(value - Math.Floor(value / divisor) * divisor);
}
