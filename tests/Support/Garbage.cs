namespace Lampwarren.Tests.Support;

internal static class Garbage
{
    /// <summary>Returns the number of bytes that an action allocates.</summary>
    /// <param name="first">Runs before each measurement and isn't measured.</param>
    public static long MeasureAllocatedBytes(Action measured, Action? first = null)
    {
        // Sometimes the runtime allocates a few bytes of its own. So measure three times, and return the smallest number.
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
