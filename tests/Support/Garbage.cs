namespace Lampwarren.Tests.Support;

internal static class Garbage
{
    /// <summary>Bytes that something asks for each time. Once in a long while the runtime counts some of its own, so the least of three tells.</summary>
    /// <param name="what">What is measured.</param>
    /// <param name="first">Done before each time, and not measured.</param>
    public static long Of(Action what, Action? first = null)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 3; i++)
        {
            first?.Invoke();
            var before = GC.GetAllocatedBytesForCurrentThread();
            what();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
