using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Base class of components whose object and its descendants are sorted only among themselves, and drawn separately from everything else.</summary>
public abstract class DrawOrderScope : Component
{
    private static readonly List<Drawable> DescendantDrawables = [];
    private static readonly List<SortGroup> DescendantGroups = [];

    private protected DrawOrderScope()
    {
    }

    internal DrawOrderScopeMembers Members { get; } = new();

    protected override void OnEnabled() => UpdateScopesOfDescendants();

    // Descendants that are still enabled are then sorted in the next scope above.
    protected override void OnDisabled() => UpdateScopesOfDescendants();

    private void UpdateScopesOfDescendants()
    {
        // A scope is an object whose descendants are sorted only among themselves. This one has just been switched on or off. Sort groups are scopes, too,
        // and each is itself sorted in the scope around it.
        // These two lists are only used within this method. They are kept because new ones would be garbage.
        Object.GetAllInSelfOrChildren(DescendantDrawables);
        Object.GetAllInSelfOrChildren(DescendantGroups);
        foreach (var item in DescendantDrawables) item.UpdateDrawOrderScope();
        foreach (var item in DescendantGroups)
            if (item != this) item.UpdateDrawOrderScope();
        DescendantDrawables.Clear();
        DescendantGroups.Clear();
    }

    /// <param name="ignoresGroups">Skips groups, so that only a larger scope such as a <see cref="Stage"/> is found.</param>
    /// <param name="except">A group passes itself here, because it isn't its own member.</param>
    internal static DrawOrderScopeMembers FindMembers(SceneObject? start, bool ignoresGroups, Component? except = null)
    {
        // A scope is an object whose descendants are sorted only among themselves. Find the nearest one at or above the start.
        for (var current = start; current != null; current = current.Parent)
        {
            var components = current.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is DrawOrderScope { IsRunning: true } scope && scope != except && !(ignoresGroups && scope is SortGroup))
                    return scope.Members;
        }
        return DrawOrderScopeMembers.OutsideAllScopes;
    }
}
