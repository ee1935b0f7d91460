using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Platform;

/// <summary>
/// Runs work on other threads while the game continues. Before the game ends, it waits for all of this work.
/// A <see cref="HeadlessGame"/> also waits after each frame.
/// </summary>
public static class BackgroundTasks
{
    private static readonly List<Task> Tasks = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(WaitForAll);
    private static int runningTaskCount;

    /// <summary>Whether any work is still running. Can be read from any thread.</summary>
    public static bool IsBusy => Volatile.Read(ref runningTaskCount) > 0;

    /// <summary>Starts the work on a worker thread. If it throws, the exception is in the returned task.</summary>
    public static Task Run(Action work)
    {
        Tasks.RemoveAll(static task => task.IsCompleted);
        // The list may only be used on the main thread. Other threads read this count instead.
        Interlocked.Increment(ref runningTaskCount);
        var task = Task.Run(() =>
        {
            try
            {
                work();
            }
            finally
            {
                Interlocked.Decrement(ref runningTaskCount);
            }
        });
        Tasks.Add(task);
        return task;
    }

    public static void WaitForAll()
    {
        foreach (var task in Tasks) ((IAsyncResult)task).AsyncWaitHandle.WaitOne();
        Tasks.Clear();
    }
}
