namespace Lampwarren.Engine.Scenes;

/// <summary>
/// What a clock shows. Only what lies between two instants is a float: all the seconds since the start would be too coarse
/// for one after some hours. Whoever paints asks for a wave, a lap or a count, which stay exact.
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

    /// <summary>Seconds into the present lap, when one of this length follows the other.</summary>
    public float Lap(float length) => Rest(Seconds, length);

    /// <summary>How much of the present round is over, 0 to 1, when so many come a second.</summary>
    public float Share(double perSecond, float ahead = 0) => Rest(Seconds * perSecond + ahead, 1);

    /// <summary>How far something has run at a speed, when after such a length it looks as before, like the dashes of a line.</summary>
    public float Run(double speed, float alike) => Rest(Seconds * speed, alike);

    /// <summary>How often something has come that comes so often a second.</summary>
    public int Count(double perSecond) => (int)Math.Floor(Seconds * perSecond);

    /// <summary>Where something stands that turns by so many radians a second: 0 to a whole turn.</summary>
    public float Angle(double speed) => Rest(Seconds * speed, Math.Tau);

    /// <summary>The sine of that angle, for what sways, floats or pulses.</summary>
    public float Wave(double speed, float ahead = 0) => MathF.Sin(Angle(speed) + ahead);

    private static float Rest(double whole, double part) => (float)(whole - Math.Floor(whole / part) * part);
}
