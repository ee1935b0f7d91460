using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Base class of components whose object and its descendants are sorted only among themselves, and drawn separately from everything else.</summary>
public abstract class DrawOrderScope : Component
{
    // Only used by UpdateScopesOfDescendants. They are kept because new lists would be garbage.
    private static readonly List<Drawable> DescendantDrawables = [];
    private static readonly List<SortGroup> DescendantGroups = [];

    private protected DrawOrderScope()
    {
    }

    internal ItemsSortedTogether ItemsInScope { get; } = new();

    protected override void OnEnabled() => UpdateScopesOfDescendants();

    // Descendants that are still enabled are then sorted in the next scope above.
    protected override void OnDisabled() => UpdateScopesOfDescendants();

    private void UpdateScopesOfDescendants()
    {
        // This scope has just been switched on or off, so everything below it must find the scope in which it is sorted now.
        Object.GetAllInSelfOrChildren(DescendantDrawables);
        Object.GetAllInSelfOrChildren(DescendantGroups);
        foreach (var item in DescendantDrawables) item.RenewSortingRegistration();
        // If this scope is a group, it is still sorted in the scope around it.
        foreach (var item in DescendantGroups)
            if (item != this) item.RenewSortingRegistration();
        DescendantDrawables.Clear();
        DescendantGroups.Clear();
    }

    /// <summary>Returns the items of the nearest scope at or above the object.</summary>
    /// <param name="skipsSortGroups">Skips groups, so that only a larger scope such as a <see cref="Stage"/> is found.</param>
    /// <param name="excludedScope">Skips this scope, too. A group uses this to find the scope in which it is sorted itself.</param>
    internal static ItemsSortedTogether FindItemsSortedWith(SceneObject? sceneObject, bool skipsSortGroups, Component? excludedScope = null)
    {
        for (var current = sceneObject; current != null; current = current.Parent)
        {
            var components = current.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is DrawOrderScope { IsRunning: true } scope && scope != excludedScope && !(skipsSortGroups && scope is SortGroup))
                    return scope.ItemsInScope;
        }
        return ItemsSortedTogether.OutsideAllScopes;
    }
}
