using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Platform;

/// <summary>Runs code on the main thread. Platform services call back on other threads, so their callbacks are queued here.</summary>
public sealed class MainThread : Component
{
    private static readonly ConcurrentQueue<Action> Queue = new();
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Queue.Clear();
        (Host, threadId) = (null!, 0);
    });
    private static int threadId;

    /// <summary>Start routines here if they must survive a change of scene.</summary>
    public static MainThread Host { get; private set; } = null!;

    public static bool IsMain => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Call this once on the main thread, before the first scene is opened.</summary>
    public static void Create()
    {
        threadId = Environment.CurrentManagedThreadId;
        Host = new SceneObject("[MainThread]", SceneTree.PersistentRoot).Add<MainThread>();
    }

    /// <summary>Runs the action on the main thread in the next frame. Can be called from any thread.</summary>
    public static void Run(Action? action)
    {
        if (action != null) Queue.Enqueue(action);
    }

    protected override void OnUpdate()
    {
        while (Queue.TryDequeue(out var action))
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }
}
