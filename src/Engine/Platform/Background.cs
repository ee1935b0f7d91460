using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>Work that goes on beside the frames. The headless game waits for it, so that its runs can be repeated.</summary>
public static class Background
{
    private static readonly List<Task> Running = [];
    private static readonly StaticReset Resets = new(Finish);
    private static int underWay;

    /// <summary>Asked on any thread.</summary>
    public static bool IsBusy => Volatile.Read(ref underWay) > 0;

    /// <summary>Begins it on a worker; what it throws is for whoever looks at the task.</summary>
    public static Task Run(Action work)
    {
        Running.RemoveAll(static task => task.IsCompleted);
        Interlocked.Increment(ref underWay);
        var begun = Task.Run(() =>
        {
            try
            {
                work();
            }
            finally
            {
                Interlocked.Decrement(ref underWay);
            }
        });
        Running.Add(begun);
        return begun;
    }

    public static void Finish()
    {
        foreach (var task in Running) ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        Running.Clear();
    }
}
