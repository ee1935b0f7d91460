using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>The running scene. Calls the hooks of its components in each frame. There is only one for each process.</summary>
public static class SceneTree
{
    private static readonly StaticReset Resets = new(Reset, first: true);
    private static readonly Pass Updates = new(0, Component.Update, late: false);
    private static readonly Pass Animations = new(1, Component.Animate, late: false);
    private static readonly Pass LateUpdates = new(2, Component.LateUpdate, late: true);
    private static readonly List<Component> Newcomers = [];
    private static readonly List<Routine> Routines = [];

    static SceneTree()
    {
        Persistent = NewRoot("Persistent");
        Scene = NewRoot("");
    }

    /// <summary>The root of objects that survive a change of scene.</summary>
    public static SceneObject Persistent { get; private set; }

    /// <summary>The root of the current scene. It has the scene's name.</summary>
    public static SceneObject Scene { get; private set; }

    /// <summary>Value of <see cref="Clock.UnscaledTime"/> when the current scene was opened.</summary>
    public static Instant SceneOpenedAt { get; private set; }

    /// <summary>Raised after late updates and before drawing. Screens update their layout here.</summary>
    public static event Action? Layout;

    /// <summary>Destroys the current scene and starts this one.</summary>
    public static SceneObject Open(SceneObject root)
    {
        Scene.Destroy();
        Scene = root;
        SceneOpenedAt = Clock.UnscaledTime;
        root.WakeAsRoot();
        return root;
    }

    /// <summary>Runs a frame, except for input and drawing. Advance the clock first.</summary>
    public static void RunFrame()
    {
        // OnStart may add more components to the list. They start in the same frame.
        for (var i = 0; i < Newcomers.Count; i++)
            if (Newcomers[i].Running) Newcomers[i].Start();
        Newcomers.Clear();
        Updates.Run();
        RunRoutines(picture: false);
        Animations.Run();
        LateUpdates.Run();
        try
        {
            Layout?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e, "layout");
        }
    }

    /// <summary>Continues the routines that wait until the frame is drawn.</summary>
    public static void PictureDrawn() => RunRoutines(picture: true);

    /// <summary>Tells all components that the program was paused or is back.</summary>
    public static void Pause(bool paused) => TellAll(paused ? Component.PauseNow : Component.ResumeNow);

    /// <summary>Tells all components that the program is about to end.</summary>
    public static void Quit() => TellAll(Component.QuitNow);

    internal static void Enlist(Component component)
    {
        var passes = component.Passes;
        if (passes[0]) Updates.Add(component);
        if (passes[1]) Animations.Add(component);
        if (passes[2]) LateUpdates.Add(component);
        if (!component.WasStarted) Newcomers.Add(component);
    }

    internal static void Dismiss(Component component)
    {
        Updates.Remove(component);
        Animations.Remove(component);
        LateUpdates.Remove(component);
    }

    internal static void Add(Routine routine) => Routines.Add(routine);

    private static SceneObject NewRoot(string name)
    {
        var root = new SceneObject(name);
        root.WakeAsRoot();
        return root;
    }

    private static void RunRoutines(bool picture)
    {
        var count = Routines.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Routines[i];
            if (routine.Done) continue;
            if (!picture) routine.Tick();
            else if (routine.WaitsForPicture) routine.Run();
        }
        // Keep only the routines that aren't done.
        var to = 0;
        for (var i = 0; i < Routines.Count; i++)
        {
            var routine = Routines[i];
            if (routine.Done) routine.Host.Routines?.Remove(routine);
            else Routines[to++] = routine;
        }
        Routines.RemoveRange(to, Routines.Count - to);
    }

    private static void TellAll(Action<Component> hook)
    {
        var all = new List<Component>();
        Persistent.GetAllBelow(all);
        Scene.GetAllBelow(all);
        foreach (var component in all.OrderBy(static c => c.OrderIn(late: false)))
            if (component.Running) component.Guard(hook);
    }

    private static void Reset()
    {
        Scene.Destroy();
        Persistent.Destroy();
        Updates.Clear();
        Animations.Clear();
        LateUpdates.Clear();
        Newcomers.Clear();
        foreach (var routine in Routines) routine.Stop();
        Routines.Clear();
        Layout = null;
        SceneOpenedAt = default;
        Persistent = NewRoot("Persistent");
        Scene = NewRoot("");
    }
}
