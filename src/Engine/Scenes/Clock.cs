using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>The one clock of the game. The host advances it once per frame; tests drive it.</summary>
public static class Clock
{
    /// <summary>A longer step would let a dash jump over a wall.</summary>
    public const float LongestStep = 0.04f;

    /// <summary>So much of a frame counts as seen in any case.</summary>
    private const float LeastSeen = 0.05f;

    private static readonly StaticReset Resets = new(Reset);
    private static float usuallySeen;
    private static IClockSource source = new SystemClockSource();

    /// <summary>Game time of this frame in seconds: 0 while the time scale is 0.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary>Game time.</summary>
    public static Instant Time { get; private set; }

    public static Instant UnscaledTime { get; private set; }

    /// <summary>
    /// What the player could see of this frame's time: all of it, also where pictures are slow. But a long frame among short ones, as
    /// when a screen is loaded, shows nobody anything.
    /// </summary>
    public static float SeenDelta { get; private set; }

    public static Instant SeenTime { get; private set; }

    /// <summary>Seconds since the start by the wall clock; moves within a frame.</summary>
    public static double RealTime => source.RealTime;

    public static float TimeScale { get; set; } = 1f;

    public static int FrameCount { get; private set; }

    /// <summary>While above 0 (filming), scaled and unscaled time advance by exactly this much a frame.</summary>
    public static float FilmStep { get; set; }

    public static DateTime UtcNow => source.UtcNow;

    public static DateTime LocalNow => source.LocalNow;

    /// <summary>Replaces the wall clock, for tests and the headless host.</summary>
    public static void Use(IClockSource clock) => source = clock;

    /// <summary>As if the game had run for so many seconds already.</summary>
    internal static void Begin(double seconds) => Time = UnscaledTime = SeenTime = new Instant(seconds);

    /// <summary>Begins a frame that comes <paramref name="elapsed"/> seconds after the one before.</summary>
    public static void Advance(float elapsed)
    {
        if (FilmStep > 0) elapsed = FilmStep;
        UnscaledDelta = MathF.Max(elapsed, 0);
        SeenDelta = MathF.Min(UnscaledDelta, MathF.Max(2 * usuallySeen, LeastSeen));
        usuallySeen = (usuallySeen + SeenDelta) / 2;
        Delta = MathF.Min(UnscaledDelta, LongestStep) * TimeScale;
        Time += Delta;
        UnscaledTime += UnscaledDelta;
        SeenTime += SeenDelta;
        FrameCount++;
    }

    private static void Reset()
    {
        Begin(0);
        Delta = UnscaledDelta = SeenDelta = usuallySeen = FilmStep = 0;
        TimeScale = 1;
        FrameCount = 0;
    }
}
