using System.Collections.Concurrent;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

// The life of a component:
// 1. OnCreated, once, when its object is first active in the running scene.
// 2. OnEnabled, and OnDisabled when the component or its object is switched off. Both may happen many times.
// 3. OnStart, once, before its first frame.
// 4. OnUpdate, OnAnimate and OnLateUpdate in each frame while it runs.
// 5. OnDestroyed, once.

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Override only the hooks you need: a frame skips the others. An exception
/// in a hook is logged and ends only that call.
/// </summary>
public abstract class Component : FrameHooks
{
    internal static readonly Action<Component> CallUpdate = static c => c.OnUpdate();
    internal static readonly Action<Component> CallAnimate = static c => c.OnAnimate();
    internal static readonly Action<Component> CallLateUpdate = static c => c.OnLateUpdate();
    internal static readonly Action<Component> CallParentsChanged = static c => c.OnParentsChanged();
    internal static readonly Action<Component> CallQuit = static c => c.OnQuit();
    internal static readonly Action<Component> CallPause = static c => c.OnPause(true);
    internal static readonly Action<Component> CallResume = static c => c.OnPause(false);
    private static readonly ConcurrentDictionary<Type, bool[]> OverriddenHooksByType = new();
    private bool enabled = true;

    /// <summary>The object to which this component belongs. Can still be read after the component was destroyed.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public bool IsAlive { get; private set; } = true;

    /// <summary>Switches only this component on or off. While it is off, no frame calls its hooks.</summary>
    public bool IsEnabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            RefreshIsRunning();
        }
    }

    /// <summary>True while the component is enabled and its object is active in the running scene.</summary>
    public bool IsRunning { get; private set; }

    internal bool WasCreated { get; private set; }
    internal bool WasStarted { get; private set; }

    /// <summary>For each <see cref="Pass"/>: the index of this component in the pass's list, or −1 when it isn't in the list.</summary>
    internal int[] UpdateListIndexByPass { get; } = [-1, -1, -1];

    /// <summary>For each <see cref="Pass"/>: whether the component's type overrides the hook of this pass.</summary>
    internal bool[] HasHookByPass => OverriddenHooksByType.GetOrAdd(GetType(), static (_, component) => component.FindOverriddenHooks(), this);

    internal List<Routine>? Routines { get; private set; }

    /// <summary>Components with a lower number come first in every pass. The game's numbers are in UpdateOrders.</summary>
    protected virtual int UpdateOrder => 0;

    /// <summary>Replaces <see cref="UpdateOrder"/> for late updates. For example, the field camera moves before everything that needs its position.</summary>
    protected virtual int LateUpdateOrder => UpdateOrder;

    /// <summary>
    /// Called once, when the object is first active in the scene. Parents come first. All components of a tree are created before any starts.
    /// </summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Called once, before the first update or late update.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>Called when this object or one above it got another parent, or another position among its siblings.</summary>
    protected virtual void OnParentsChanged() { }

    /// <summary>Called with true when the program was minimised or lost the focus, and with false when it is back.</summary>
    protected virtual void OnPause(bool paused) { }

    /// <summary>Called before the program ends. Save here what must not be lost.</summary>
    protected virtual void OnQuit() { }

    /// <summary>Runs the steps up to their first wait at once, then continues them in later frames.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        // An inactive component gets a routine that has already stopped.
        var routine = new Routine(this, steps);
        if (!IsAlive || !Object.IsActiveInScene)
        {
            routine.Stop();
            return routine;
        }
        (Routines ??= []).Add(routine);
        SceneTree.Add(routine);
        routine.RunToNextWait();
        return routine;
    }

    public void StopRoutines()
    {
        if (Routines == null) return;
        for (var i = Routines.Count - 1; i >= 0; i--) Routines[i].Stop();
        Routines.Clear();
    }

    /// <summary>Removes this component from its object. The object itself stays.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        Object.RemoveComponent(this);
        DestroyWithoutRemovingFromObject();
    }

    internal int GetUpdateOrder(bool isLateUpdate) => isLateUpdate ? LateUpdateOrder : UpdateOrder;

    internal void EnsureCreated()
    {
        if (WasCreated || !IsAlive) return;
        WasCreated = true;
        CallSafely(static c => c.OnCreated());
    }

    internal void EnsureStarted()
    {
        if (WasStarted) return;
        WasStarted = true;
        CallSafely(static c => c.OnStart());
    }

    /// <summary>Starts or stops the frame hooks when the component or its object was switched on or off.</summary>
    internal void RefreshIsRunning()
    {
        var now = IsAlive && enabled && WasCreated && Object.IsActiveInScene;
        if (now == IsRunning) return;
        IsRunning = now;
        if (now)
        {
            SceneTree.StartFrameHooks(this);
            CallSafely(static c => c.OnEnabled());
        }
        else
        {
            SceneTree.StopFrameHooks(this);
            CallSafely(static c => c.OnDisabled());
        }
    }

    /// <summary>Calls the last hooks and marks the component as destroyed. The caller must remove it from its object if that stays alive.</summary>
    internal void DestroyWithoutRemovingFromObject()
    {
        if (!IsAlive) return;
        if (IsRunning)
        {
            IsRunning = false;
            SceneTree.StopFrameHooks(this);
            CallSafely(static c => c.OnDisabled());
            // OnDisabled may have destroyed the component already.
            if (!IsAlive) return;
        }
        StopRoutines();
        IsAlive = false;
        if (WasCreated) CallSafely(static c => c.OnDestroyed());
    }

    private bool[] FindOverriddenHooks() =>
        [(Action)OnUpdate != (Action)base.OnUpdate, (Action)OnAnimate != (Action)base.OnAnimate, (Action)OnLateUpdate != (Action)base.OnLateUpdate];

    internal void CallSafely(Action<Component> hook)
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
