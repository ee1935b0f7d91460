namespace Lampwarren.Engine.Scenes;

/// <summary>
/// A node of the scene: a name, a place, children and components. A tree built apart stays asleep; it wakes as a whole
/// when it is put under a living parent, so that all fields are set before the first hook runs.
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

    /// <summary>False once destroyed; fields stay readable.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>Part of the running scene rather than a tree that still sleeps.</summary>
    public bool Awake { get; private set; }

    /// <summary>Switched on itself and in all parents, in a living scene.</summary>
    public bool ActiveInTree { get; private set; }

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

    /// <summary>The place among the children of the parent: UI draws in this order.</summary>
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

    /// <summary>Puts the object, with all below it, under another parent; null takes it out of the scene, asleep.</summary>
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
    {
        for (var at = this; at != null; at = at.Parent)
            if (at == other) return true;
        return false;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component whose fields <paramref name="set"/> fills before its first hook runs.</summary>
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

    /// <summary>Ends the object and all below it at once: disabled and destroyed hooks run, no pass sees it again.</summary>
    public void Destroy()
    {
        if (!Alive) return;
        Parent?.children.Remove(this);
        End();
    }

    public override string ToString() => Parent == null ? Name : Parent + "/" + Name;

    internal void Forget(Component component) => components.Remove(component);

    /// <summary>Makes this the top of a living scene.</summary>
    internal void WakeAsRoot()
    {
        isRoot = true;
        RefreshTree();
    }

    private void End()
    {
        // From the last to the first, so that a hook that destroys neighbours does no harm.
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].End();
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i, components.Count) - 1) components[i].End();
        Alive = false;
        ActiveInTree = false;
        Awake = false;
    }

    private bool isRoot;

    /// <summary>Brings the whole subtree in line: all created hooks first, parents before children, then the enabled ones.</summary>
    private void RefreshTree()
    {
        if (!Alive) return;
        var found = Rented.TryPop(out var list) ? list : [];
        Collect(isRoot || Parent is { Awake: true }, isRoot || Parent is { ActiveInTree: true }, found);
        // What is switched off goes children first.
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
