namespace Lampwarren.Tests.Support;

/// <summary>Measures how much memory code allocates.</summary>
internal static class Garbage
{
    /// <summary>
    /// Returns the number of bytes that an action allocates. Sometimes the runtime adds a few of its own, so the action runs three times and
    /// the smallest number counts.
    /// </summary>
    /// <param name="measured">The action to measure.</param>
    /// <param name="first">Runs before each measurement and isn't measured.</param>
    public static long MeasureAllocatedBytes(Action measured, Action? first = null)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            first?.Invoke();
            var before = GC.GetAllocatedBytesForCurrentThread();
            measured();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
