using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>The running scene. Calls the hooks of its components in each frame. There is only one for each process.</summary>
public static class SceneTree
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset, runsFirst: true);
    private static readonly Pass Updates = new(passIndex: 0, Component.CallUpdate, isLateUpdate: false);
    private static readonly Pass Animations = new(passIndex: 1, Component.CallAnimate, isLateUpdate: false);
    private static readonly Pass LateUpdates = new(passIndex: 2, Component.CallLateUpdate, isLateUpdate: true);
    private static readonly List<Component> NotStarted = [];
    private static readonly List<Routine> Routines = [];

    static SceneTree()
    {
        PersistentRoot = CreateRoot("Persistent");
        SceneRoot = CreateRoot("");
    }

    /// <summary>The root of objects that survive a change of scene.</summary>
    public static SceneObject PersistentRoot { get; private set; }

    /// <summary>The root of the current scene. It has the scene's name.</summary>
    public static SceneObject SceneRoot { get; private set; }

    /// <summary>Value of <see cref="Clock.UnscaledTime"/> when the current scene was opened.</summary>
    public static Instant SceneOpenedAt { get; private set; }

    /// <summary>Raised after late updates and before drawing. Screens update their layout here.</summary>
    public static event Action? UiLayoutRequestedBeforeDrawing;

    /// <summary>Destroys the current scene and starts this one.</summary>
    public static SceneObject OpenScene(SceneObject root)
    {
        SceneRoot.Destroy();
        SceneRoot = root;
        SceneOpenedAt = Clock.UnscaledTime;
        root.StartAsRoot();
        return root;
    }

    /// <summary>Runs a frame, except for input and drawing. Advance the clock first.</summary>
    public static void RunFrame()
    {
        // OnStart may add more components to the list. They start in the same frame.
        for (var i = 0; i < NotStarted.Count; i++)
            if (NotStarted[i].IsRunning) NotStarted[i].EnsureStarted();
        NotStarted.Clear();
        Updates.Run();
        RunRoutines(afterDrawing: false);
        Animations.Run();
        LateUpdates.Run();
        // Exceptions of components are caught where their hooks are called, but those of an event's listeners must be caught here.
        try
        {
            UiLayoutRequestedBeforeDrawing?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e, "layout");
        }
    }

    public static void ContinueRoutinesAfterDrawing() => RunRoutines(afterDrawing: true);

    public static void NotifyPause(bool paused) => CallOnAll(paused ? Component.CallPause : Component.CallResume);

    public static void NotifyQuit() => CallOnAll(Component.CallQuit);

    internal static void StartFrameHooks(Component component)
    {
        var passes = component.HasHookByPass;
        if (passes[0]) Updates.Add(component);
        if (passes[1]) Animations.Add(component);
        if (passes[2]) LateUpdates.Add(component);
        if (!component.WasStarted) NotStarted.Add(component);
    }

    internal static void StopFrameHooks(Component component)
    {
        Updates.Remove(component);
        Animations.Remove(component);
        LateUpdates.Remove(component);
    }

    internal static void Add(Routine routine) => Routines.Add(routine);

    private static SceneObject CreateRoot(string name)
    {
        var root = new SceneObject(name);
        root.StartAsRoot();
        return root;
    }

    private static void RunRoutines(bool afterDrawing)
    {
        // This runs twice in each frame: before drawing for most routines, and after drawing for those that wait for the drawn frame.
        // Routines that are started during this loop are added at the end of the list. They have just run to their first wait, so leave them out.
        var count = Routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Routines[i];
            if (routine.IsDone) continue;
            if (!afterDrawing) routine.Tick();
            else if (routine.IsWaitingForDrawnFrame) routine.RunToNextWait();
        }
        // Now that no loop uses the list, remove the routines that are done.
        var kept = 0;
        for (var i = 0; i < Routines.Count; i++)
        {
            var routine = Routines[i];
            if (routine.IsDone) routine.Owner.Routines?.Remove(routine);
            else Routines[kept++] = routine;
        }
        Routines.RemoveRange(kept, Routines.Count - kept);
    }

    private static void CallOnAll(Action<Component> hook)
    {
        var all = new List<Component>();
        PersistentRoot.GetAllInSelfOrChildren(all);
        SceneRoot.GetAllInSelfOrChildren(all);
        foreach (var component in all.OrderBy(static c => c.GetUpdateOrder(isLateUpdate: false)))
            if (component.IsRunning) component.CallSafely(hook);
    }

    private static void Reset()
    {
        SceneRoot.Destroy();
        PersistentRoot.Destroy();
        Updates.Clear();
        Animations.Clear();
        LateUpdates.Clear();
        NotStarted.Clear();
        foreach (var routine in Routines) routine.Stop();
        Routines.Clear();
        UiLayoutRequestedBeforeDrawing = null;
        SceneOpenedAt = default;
        PersistentRoot = CreateRoot("Persistent");
        SceneRoot = CreateRoot("");
    }
}
