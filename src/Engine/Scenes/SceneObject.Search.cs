namespace Lampwarren.Engine.Scenes;

// Finding components and children.
public sealed partial class SceneObject
{
    public T? Get<T>() where T : class
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) return found;
        return null;
    }

    public T Require<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"{this} has no {typeof(T).Name}");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first in this object or below it, a node before its children, switched-off objects included.</summary>
    public T? GetBelow<T>() where T : class
    {
        if (Get<T>() is { } own) return own;
        for (var i = 0; i < children.Count; i++)
            if (children[i].GetBelow<T>() is { } found) return found;
        return null;
    }

    /// <summary>Adds all in this object and below it to the list, in tree order, switched-off objects included.</summary>
    public void GetAllBelow<T>(List<T> into) where T : class
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) into.Add(found);
        for (var i = 0; i < children.Count; i++) children[i].GetAllBelow(into);
    }

    /// <summary>The nearest in this object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>A child by its name, or further down by a path such as "Visual/Rig/Cat".</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[part];
            SceneObject? next = null;
            foreach (var child in at.children)
            {
                if (!name.SequenceEqual(child.Name)) continue;
                next = child;
                break;
            }
            if (next == null) return null;
            at = next;
        }
        return at;
    }

    /// <summary>The first object of this name below, a node before its children.</summary>
    public SceneObject? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindDeep(name) is { } found) return found;
        }
        return null;
    }
}
