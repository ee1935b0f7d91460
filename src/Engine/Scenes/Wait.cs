namespace Lampwarren.Engine.Scenes;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(0.5f);</c></summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float amount = 0, Func<bool>? condition = null, Routine? routine = null, IEnumerator<Wait>? steps = null)
    {
        Kind = kind;
        FramesOrSeconds = amount;
        Condition = condition;
        Routine = routine;
        Steps = steps;
    }

    internal WaitKind Kind { get; }

    internal float FramesOrSeconds { get; }

    internal Func<bool>? Condition { get; }
    internal Routine? Routine { get; }
    internal IEnumerator<Wait>? Steps { get; }

    public static Wait NextFrame => new(WaitKind.Frames, 1);

    public static Wait FrameDrawn => new(WaitKind.FrameDrawn);

    public static Wait Frames(int count) => new(WaitKind.Frames, count);

    /// <summary>Waits in game time, which stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.GameSeconds, seconds);

    /// <summary>Also counts while the game is paused, but not while the window is minimised: then no frames run.</summary>
    public static Wait UnscaledSeconds(float seconds) => new(WaitKind.UnscaledSeconds, seconds);

    /// <summary>Counts real time, even while no frames run.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.RealSeconds, seconds);

    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, condition: condition);

    public static Wait For(Routine routine) => new(WaitKind.Routine, routine: routine);

    /// <summary>Runs these steps as a part of the same routine, then continues.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.Steps, steps: steps);
}
