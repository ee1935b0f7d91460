namespace Lampwarren.Engine.Scenes;

// Searching for components and children. All searches include objects that are switched off.
public sealed partial class SceneObject
{
    /// <summary>Returns the first component of this type on the object itself, or null.</summary>
    public T? Get<T>() where T : class
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) return found;
        return null;
    }

    /// <summary>Returns the first component of this type on the object itself. Throws when there is none.</summary>
    public T Require<T>() where T : class => Get<T>() ?? throw new InvalidOperationException($"{this} has no {typeof(T).Name}");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the first component of this type on this object or below it. A parent comes before its children.</summary>
    public T? GetInSelfOrChildren<T>() where T : class
    {
        if (Get<T>() is { } own) return own;
        for (var i = 0; i < children.Count; i++)
            if (children[i].GetInSelfOrChildren<T>() is { } found) return found;
        return null;
    }

    /// <summary>Adds all components of this type on this object and below it to the list. Parents come before their children.</summary>
    public void GetAllInSelfOrChildren<T>(List<T> into) where T : class
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found) into.Add(found);
        for (var i = 0; i < children.Count; i++) children[i].GetAllInSelfOrChildren(into);
    }

    /// <summary>Returns the component of this type on this object or on the nearest parent that has one.</summary>
    public T? GetInSelfOrParents<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns a child by its name, or a deeper object by a path such as "Visual/Rig/Cat". Null when there is none.</summary>
    public SceneObject? Find(string path)
    {
        var current = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[part];
            SceneObject? next = null;
            foreach (var child in current.children)
            {
                if (!name.SequenceEqual(child.Name)) continue;
                next = child;
                break;
            }
            if (next == null) return null;
            current = next;
        }
        return current;
    }

    /// <summary>Returns the first object with this name at any depth below this one. A parent comes before its children.</summary>
    public SceneObject? FindAtAnyDepth(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindAtAnyDepth(name) is { } found) return found;
        }
        return null;
    }
}
