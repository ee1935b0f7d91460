using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>The game's only clock. The window or the headless host advances it once per frame; tests advance it by hand.</summary>
public static class Clock
{
    /// <summary>Upper limit of <see cref="DeltaSeconds"/>, in seconds. In a longer step, a dash would jump over a wall.</summary>
    public const float MaxDeltaSeconds = 0.04f;

    // Frames up to this length never count as hitches. See Advance.
    private const float MinHitchSeconds = 0.05f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);

    /// <summary>Running average of <see cref="DeltaSecondsWithoutHitches"/>, in which the newest frame counts as half.</summary>
    private static float averageFrameSeconds;
    private static IClockSource source = new SystemClockSource();

    /// <summary>Game time of this frame, in seconds. 0 while the game is paused.</summary>
    public static float DeltaSeconds { get; private set; }

    /// <summary>Length of this frame in seconds. Also counts while the game is paused.</summary>
    public static float UnscaledDeltaSeconds { get; private set; }

    /// <summary>Sum of all <see cref="DeltaSeconds"/> since the game started. Stands still while the game is paused.</summary>
    public static Instant Time { get; private set; }

    /// <summary>Sum of all <see cref="UnscaledDeltaSeconds"/> since the game started.</summary>
    public static Instant UnscaledTime { get; private set; }

    /// <summary>Like <see cref="UnscaledDeltaSeconds"/>, but a hitch, such as the loading of a screen, counts as a short frame.</summary>
    public static float DeltaSecondsWithoutHitches { get; private set; }

    /// <summary>Sum of all <see cref="DeltaSecondsWithoutHitches"/> since the game started.</summary>
    public static Instant TimeWithoutHitches { get; private set; }

    /// <summary>Seconds since the program started, by the system's clock. Unlike the other times, it also advances within a frame.</summary>
    public static double RealSecondsSinceStart => source.RealSecondsSinceStart;

    public static float TimeScale { get; set; } = 1f;

    public static int FrameCount { get; private set; }

    /// <summary>When above 0, each frame counts as exactly this many seconds long. For recording videos of the game.</summary>
    public static float SecondsPerRecordedFrame { get; set; }

    public static DateTime UtcNow => source.UtcNow;

    public static DateTime LocalNow => source.LocalNow;

    /// <summary>Replaces the system's clock. For tests and the headless host.</summary>
    public static void SetSource(IClockSource newSource) => source = newSource;

    /// <summary>Sets all times as if the game had already run for this many seconds, to test long runs.</summary>
    internal static void StartAt(double seconds) => Time = UnscaledTime = TimeWithoutHitches = new Instant(seconds);

    /// <summary>Begins a new frame, <paramref name="elapsed"/> seconds after the previous one.</summary>
    public static void Advance(float elapsed)
    {
        // While a video of the game is recorded, all frames have the same length.
        if (SecondsPerRecordedFrame > 0) elapsed = SecondsPerRecordedFrame;
        UnscaledDeltaSeconds = MathF.Max(elapsed, 0);
        // A hitch is a frame that takes much longer than those before it, for example while a screen is loaded. The player sees nothing new
        // meanwhile, so a hitch counts only as two average frames, or as MinHitchSeconds if that is longer. Use DeltaSecondsWithoutHitches for what
        // the player must be able to see for some time, for example a text.
        DeltaSecondsWithoutHitches = MathF.Min(UnscaledDeltaSeconds, MathF.Max(2 * averageFrameSeconds, MinHitchSeconds));
        averageFrameSeconds = (averageFrameSeconds + DeltaSecondsWithoutHitches) / 2;
        DeltaSeconds = MathF.Min(UnscaledDeltaSeconds, MaxDeltaSeconds) * TimeScale;
        Time += DeltaSeconds;
        UnscaledTime += UnscaledDeltaSeconds;
        TimeWithoutHitches += DeltaSecondsWithoutHitches;
        FrameCount++;
    }

    private static void Reset()
    {
        StartAt(0);
        DeltaSeconds = UnscaledDeltaSeconds = DeltaSecondsWithoutHitches = averageFrameSeconds = SecondsPerRecordedFrame = 0;
        TimeScale = 1;
        FrameCount = 0;
    }
}
