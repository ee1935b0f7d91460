using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Override only the hooks you need: a component is listed for a
/// pass only when it overrides that hook. An exception in a hook is logged and ends only that call.
/// </summary>
public abstract class Component : FrameHooks
{
    internal static readonly Action<Component> Update = static c => c.OnUpdate();
    internal static readonly Action<Component> Animate = static c => c.OnAnimate();
    internal static readonly Action<Component> LateUpdate = static c => c.OnLateUpdate();
    internal static readonly Action<Component> ParentsChanged = static c => c.OnParentsChanged();
    internal static readonly Action<Component> QuitNow = static c => c.OnQuit();
    internal static readonly Action<Component> PauseNow = static c => c.OnPause(true);
    internal static readonly Action<Component> ResumeNow = static c => c.OnPause(false);
    private static readonly ConcurrentDictionary<Type, bool[]> Known = new();
    private bool enabled = true;

    /// <summary>The object this component sits on; stays readable after it was destroyed.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>False once destroyed.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>A component can be switched off alone; then it gets no passes.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            RefreshRunning();
        }
    }

    /// <summary>Enabled, alive, and its object is switched on in a living scene.</summary>
    public bool Running { get; private set; }

    internal bool WasCreated { get; private set; }
    internal bool WasStarted { get; private set; }
    internal int[] PassSlots { get; } = [-1, -1, -1];

    /// <summary>Whether it takes part in each pass: all components of a type do, or none.</summary>
    internal bool[] Passes => Known.GetOrAdd(GetType(), static (_, component) => component.Overridden(), this);

    internal List<Routine>? Routines { get; private set; }

    /// <summary>Lowest first in every pass; name the numbers in one table of the game.</summary>
    protected virtual int ScriptOrder => 0;

    /// <summary>The place in the late pass, where it differs: the field camera goes before all that read it.</summary>
    protected virtual int LateOrder => ScriptOrder;

    /// <summary>Once, when the object first stands switched on in a living scene; parents first, all before any start.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first update or late update.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>The object or one above it got another parent.</summary>
    protected virtual void OnParentsChanged() { }

    /// <summary>The program was minimised or lost the focus (true), or is back (false).</summary>
    protected virtual void OnPause(bool paused) { }

    /// <summary>The program is about to end; what must be saved is saved here.</summary>
    protected virtual void OnQuit() { }

    /// <summary>Runs the steps at once up to their first wait, then goes on frame by frame.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!Alive || !Object.ActiveInTree)
        {
            routine.Stop();
            return routine;
        }
        (Routines ??= []).Add(routine);
        SceneTree.Add(routine);
        routine.Run();
        return routine;
    }

    public void StopRoutines()
    {
        if (Routines == null) return;
        for (var i = Routines.Count - 1; i >= 0; i--) Routines[i].Stop();
        Routines.Clear();
    }

    /// <summary>Removes only this component.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        Object.Forget(this);
        End();
    }

    internal int OrderIn(bool late) => late ? LateOrder : ScriptOrder;

    internal void Create()
    {
        if (WasCreated || !Alive) return;
        WasCreated = true;
        Guard(static c => c.OnCreated());
    }

    internal void Start()
    {
        if (WasStarted) return;
        WasStarted = true;
        Guard(static c => c.OnStart());
    }

    /// <summary>Brings the passes and the enabled hooks in line with the switches of component and object.</summary>
    internal void RefreshRunning()
    {
        var now = Alive && enabled && WasCreated && Object.ActiveInTree;
        if (now == Running) return;
        Running = now;
        if (now)
        {
            SceneTree.Enlist(this);
            Guard(static c => c.OnEnabled());
        }
        else
        {
            SceneTree.Dismiss(this);
            Guard(static c => c.OnDisabled());
        }
    }

    internal void End()
    {
        if (!Alive) return;
        if (Running)
        {
            Running = false;
            SceneTree.Dismiss(this);
            Guard(static c => c.OnDisabled());
            // The hook may have destroyed it already.
            if (!Alive) return;
        }
        StopRoutines();
        Alive = false;
        if (WasCreated) Guard(static c => c.OnDestroyed());
    }

    private bool[] Overridden() =>
        [(Action)OnUpdate != (Action)base.OnUpdate, (Action)OnAnimate != (Action)base.OnAnimate, (Action)OnLateUpdate != (Action)base.OnLateUpdate];

    internal void Guard(Action<Component> hook)
    {
        try
        {
            hook(this);
        }
        catch (Exception e)
        {
            Log.Exception(e, GetType().Name);
        }
    }
}
