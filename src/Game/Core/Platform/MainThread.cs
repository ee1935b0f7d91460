using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Platform;

/// <summary>
/// Platform services call back on threads of their own; what they bring is queued here and runs in the next frame.
/// Lives through every change of scene, so long service routines run on it.
/// </summary>
public sealed class MainThread : Component
{
    private static readonly ConcurrentQueue<Action> Queue = new();
    private static readonly StaticReset Resets = new(() =>
    {
        Queue.Clear();
        (Host, threadId) = (null!, 0);
    });
    private static int threadId;

    public static MainThread Host { get; private set; } = null!;

    public static bool IsMain => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Once, before the first scene.</summary>
    public static void Create()
    {
        threadId = Environment.CurrentManagedThreadId;
        Host = new SceneObject("[MainThread]", SceneTree.Persistent).Add<MainThread>();
    }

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
