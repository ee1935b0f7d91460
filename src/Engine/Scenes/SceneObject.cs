namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A node of the scene tree, with a name, a position, children and components. A tree can be built outside of the scene. Then
/// none of its hooks run until it gets a parent in the running scene, so that all fields are set before the first hook.
/// </summary>
public sealed partial class SceneObject
{
    private static readonly Stack<List<Component>> Rented = new();
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private bool active = true;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent != null) SetParent(parent, false);
    }

    public string Name { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>False after the object was destroyed. Its fields can still be read.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>True when the object belongs to the running scene, even if it is switched off.</summary>
    public bool Awake { get; private set; }

    /// <summary>True when the object and all its parents are switched on and belong to the running scene.</summary>
    public bool ActiveInTree { get; private set; }

/// <summary>Whether the object itself is switched on. Its parents may still be switched off.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            RefreshTree();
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
            TellParentsChanged();
        }
    }

    /// <summary>Moves the object and everything below it to another parent. Null takes them out of the scene, so that no hooks run.</summary>
    /// <param name="keepWorld">Keeps the place on the screen instead of the position relative to the parent.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (!Alive || parent == Parent) return;
        if (parent != null && (!parent.Alive || parent.IsWithin(this)))
            throw new InvalidOperationException($"{Name} can't be put under {parent.Name}");
        var world = keepWorld ? WorldMatrix : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (keepWorld) TakeWorld(world);
        MarkMoved();
        TellParentsChanged();
        RefreshTree();
    }

    public bool IsWithin(SceneObject other)
    /// <summary>True when this is the other object or lies anywhere below it.</summary>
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
        if (component.Object != null) throw new InvalidOperationException(typeof(T).Name + " already sits on an object");
        component.Object = this;
        components.Add(component);
        if (ActiveInTree)
        {
            component.Create();
            component.RefreshRunning();
        }
        return component;
    }

    /// <summary>Destroys the object and everything below it at once. OnDisabled and OnDestroyed are called, and no hooks after them.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        Parent?.children.Remove(this);
        End();
    }

    public override string ToString() => Parent == null ? Name : Parent + "/" + Name;

    internal void Forget(Component component) => components.Remove(component);

    /// <summary>Makes this object the root of the running scene.</summary>
    internal void WakeAsRoot()
    {
        isRoot = true;
        RefreshTree();
    }

    private void End()
    // Calls the last hooks of everything below and marks it as destroyed.
    {
        // Go backwards, because a hook may destroy other children or components of this object.
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].End();
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].End();
        Alive = false;
        ActiveInTree = false;
        Awake = false;
    }

    private bool isRoot;

    /// <summary>
    /// Call it when something changed whether this object is active in the scene. Calls the hooks of the whole tree: first OnDisabled,
    /// children before parents, then OnCreated, parents before children, then OnEnabled.
    /// </summary>
    private void RefreshTree()
    {
        if (!Alive) return;
        var found = Rented.TryPop(out var list) ? list : [];
        Collect(isRoot || Parent is { Awake: true }, isRoot || Parent is { ActiveInTree: true }, found);
        // Children are disabled before their parents.
        for (var i = found.Count - 1; i >= 0; i--)
            if (!found[i].Object.ActiveInTree) found[i].RefreshRunning();
        for (var i = 0; i < found.Count; i++)
        {
            if (found[i].Object.ActiveInTree) found[i].Create();
            else found[i].StopRoutines();
        }
        for (var i = 0; i < found.Count; i++)
            if (found[i].Object.ActiveInTree) found[i].RefreshRunning();
        found.Clear();
        Rented.Push(found);
    }

    private void Collect(bool awake, bool parentActive, List<Component> into)
    // Updates both states here and below, and collects the components of all objects for which one of them changed.
    {
        var now = parentActive && active;
        if (Awake == awake && ActiveInTree == now) return;
        Awake = awake;
        ActiveInTree = now;
        into.AddRange(components);
        foreach (var child in children) child.Collect(awake, now, into);
    }

    private void TellParentsChanged()
    {
        for (var i = 0; i < components.Count; i++) components[i].Guard(Component.ParentsChanged);
        for (var i = 0; i < children.Count; i++) children[i].TellParentsChanged();
    }
}
