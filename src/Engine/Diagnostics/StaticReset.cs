namespace Lampwarren.Engine.Diagnostics;

/// <summary>
/// A class with changeable static state keeps one of these in a static readonly field. Starting a game runs them all,
/// so that every run in a process begins alike; a test finds classes that forgot theirs.
/// </summary>
public sealed class StaticReset
{
    private static readonly List<StaticReset> All = [];
    private readonly Action reset;

    /// <param name="reset">Puts everything back.</param>
    /// <param name="first">Before all others, because what ends with it still needs them.</param>
    public StaticReset(Action reset, bool first = false)
    {
        this.reset = reset;
        lock (All) All.Insert(first ? 0 : All.Count, this);
    }

    public static void RunAll()
    {
        StaticReset[] now;
        lock (All) now = [.. All];
        foreach (var one in now) one.reset();
    }
}
