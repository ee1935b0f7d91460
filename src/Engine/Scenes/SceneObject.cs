namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A node of the scene tree, with a name, a position, children and components. A tree can be built outside of the scene. Then
/// none of its hooks run until it gets a parent in the running scene, so that all fields are set before the first hook.
/// </summary>
public sealed partial class SceneObject
{
    private static readonly Stack<List<Component>> ListPool = new();
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private bool isActive = true;
    private bool isRoot;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent != null) SetParent(parent, keepWorldPlace: false);
    }

    public string Name { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>False after the object was destroyed. Its fields can still be read.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>True when the object belongs to the running scene, even if it is switched off.</summary>
    public bool IsInScene { get; private set; }

    /// <summary>True when the object and all its parents are switched on and belong to the running scene.</summary>
    public bool IsActiveInScene { get; private set; }

    /// <summary>Whether the object itself is switched on. Its parents may still be switched off.</summary>
    public bool IsActive
    {
        get => isActive;
        set
        {
            if (isActive == value) return;
            isActive = value;
            UpdateActiveStates();
        }
    }

    /// <summary>Index among the children of the parent. The UI draws children in this order.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null) return;
            var all = Parent.children;
            var from = all.IndexOf(this);
            var to = Math.Clamp(value, 0, all.Count - 1);
            if (from == to) return;
            all.RemoveAt(from);
            all.Insert(to, this);
            CallOnParentsChanged();
        }
    }

    /// <summary>Moves the object and everything below it to another parent. Null takes them out of the scene, so that no hooks run.</summary>
    /// <param name="keepWorldPlace">Keeps the place on the screen instead of the position relative to the parent.</param>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = false)
    {
        if (!IsAlive || parent == Parent) return;
        if (parent != null && (!parent.IsAlive || parent.IsSelfOrDescendantOf(this)))
            throw new InvalidOperationException($"{Name} can't become a child of {parent.Name}");
        var world = keepWorldPlace ? WorldMatrix : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (keepWorldPlace) SetWorldMatrix(world);
        MarkWorldMatrixStale();
        CallOnParentsChanged();
        UpdateActiveStates();
    }

    /// <summary>True when this is the other object or is anywhere below it.</summary>
    public bool IsSelfOrDescendantOf(SceneObject other)
    {
        for (var at = this; at != null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component. <paramref name="set"/> fills its fields before its first hook runs.</summary>
    public T Add<T>(Action<T> set) where T : Component, new()
    {
        var component = new T();
        set(component);
        return Add(component);
    }

    public T Add<T>(T component) where T : Component
    {
        if (component.Object != null) throw new InvalidOperationException(typeof(T).Name + " already belongs to an object");
        component.Object = this;
        components.Add(component);
        if (IsActiveInScene)
        {
            component.EnsureCreated();
            component.RefreshIsRunning();
        }
        return component;
    }

    /// <summary>Destroys the object and everything below it at once. OnDisabled and OnDestroyed are called, and no hooks after them.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        Parent?.children.Remove(this);
        DestroyWithoutRemovingFromParent();
    }

    public override string ToString() => Parent == null ? Name : Parent + "/" + Name;

    internal void RemoveComponent(Component component) => components.Remove(component);

    internal void StartAsRoot()
    {
        isRoot = true;
        UpdateActiveStates();
    }

    // Calls the last hooks of everything below and marks it as destroyed. Only the topmost object must leave its parent. Destroy does that.
    private void DestroyWithoutRemovingFromParent()
    {
        // Go backwards, because a child's OnDisabled or OnDestroyed may destroy other children or components of this object. The list may then be so short
        // that the next index is behind its end. In this case, continue at its new end.
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].DestroyWithoutRemovingFromParent();
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].DestroyWithoutRemovingFromObject();
        IsAlive = false;
        IsActiveInScene = false;
        IsInScene = false;
    }

    private void UpdateActiveStates()
    {
        if (!IsAlive) return;
        var changed = ListPool.TryPop(out var list) ? list : [];
        var isParentInScene = isRoot || Parent is { IsInScene: true };
        var isParentActive = isRoot || Parent is { IsActiveInScene: true };
        UpdateStatesAndCollectChanged(isParentInScene, isParentActive, changed);
        // First disable what isn't active any more, children before their parents.
        for (var i = changed.Count - 1; i >= 0; i--)
            if (!changed[i].Object.IsActiveInScene) changed[i].RefreshIsRunning();
        // Then create all new components before the first one is enabled, so that they can use each other. The routines of disabled
        // components stop here, after all calls of OnDisabled.
        for (var i = 0; i < changed.Count; i++)
        {
            if (changed[i].Object.IsActiveInScene) changed[i].EnsureCreated();
            else changed[i].StopRoutines();
        }
        // Last, enable what has become active.
        for (var i = 0; i < changed.Count; i++)
            if (changed[i].Object.IsActiveInScene) changed[i].RefreshIsRunning();
        changed.Clear();
        ListPool.Push(changed);
    }

    private void UpdateStatesAndCollectChanged(bool isInScene, bool isParentActive, List<Component> changed)
    {
        var isActiveNow = isParentActive && isActive;
        if (IsInScene == isInScene && IsActiveInScene == isActiveNow) return;
        IsInScene = isInScene;
        IsActiveInScene = isActiveNow;
        changed.AddRange(components);
        foreach (var child in children) child.UpdateStatesAndCollectChanged(isInScene, isActiveNow, changed);
    }

    private void CallOnParentsChanged()
    {
        for (var i = 0; i < components.Count; i++) components[i].CallSafely(Component.CallParentsChanged);
        for (var i = 0; i < children.Count; i++) children[i].CallOnParentsChanged();
    }
}
