namespace Lampwarren.Engine.Scenes;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(0.5f);</c></summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float amount = 0, Func<bool>? until = null, Routine? routine = null, IEnumerator<Wait>? steps = null)
    {
        Kind = kind;
        Amount = amount;
        Condition = until;
        Routine = routine;
        Steps = steps;
    }

    internal WaitKind Kind { get; }
    internal float Amount { get; }
    internal Func<bool>? Condition { get; }
    internal Routine? Routine { get; }
    internal IEnumerator<Wait>? Steps { get; }

    /// <summary>The next frame.</summary>
    public static Wait Frame => new(WaitKind.Frames, 1);

    /// <summary>After this frame's picture was drawn.</summary>
    public static Wait Picture => new(WaitKind.Picture);

    public static Wait Frames(int count) => new(WaitKind.Frames, count);

    /// <summary>Game time: stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Scaled, seconds);

    /// <summary>As long as the player sees something move: a window that is away stops it, like the frames.</summary>
    public static Wait UnscaledSeconds(float seconds) => new(WaitKind.Unscaled, seconds);

    /// <summary>For what goes on without the game.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.Real, seconds);

    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, until: condition);

    public static Wait For(Routine routine) => new(WaitKind.Routine, routine: routine);

    /// <summary>Runs these steps within the same routine, then goes on.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.Steps, steps: steps);
}
