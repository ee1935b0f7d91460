namespace Lampwarren.Engine.Diagnostics;

/// <summary>
/// Resets the static state of a class. Every class with static fields that change has a StaticFieldReset in a static readonly field. All of
/// them run when a game starts, so that several games in one process begin in the same state. A test finds classes without one.
/// </summary>
public sealed class StaticFieldReset
{
    private static readonly List<StaticFieldReset> All = [];
    private readonly Action reset;

    /// <param name="reset">Sets the static fields back to their initial values.</param>
    /// <param name="runsFirst">Runs this one before the others. Needed if it ends something that still uses their state.</param>
    public StaticFieldReset(Action reset, bool runsFirst = false)
    {
        this.reset = reset;
        lock (All) All.Insert(runsFirst ? 0 : All.Count, this);
    }

    public static void RunAll()
    {
        StaticFieldReset[] resets;
        lock (All) resets = [.. All];
        foreach (var item in resets) item.reset();
    }
}
