using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Base class of components whose object and descendants are sorted separately from everything else.</summary>
public abstract class SortScope : Component
{
    private static readonly List<Drawable> DescendantDrawables = [];
    private static readonly List<SortGroup> DescendantGroups = [];

    private protected SortScope()
    {
    }

    internal ScopeMembers Members { get; } = new();

    protected override void OnEnabled() => UpdateScopesOfDescendants();

    // Descendants that are still enabled move to the next scope above.
    protected override void OnDisabled() => UpdateScopesOfDescendants();

    /// <summary>Lets all drawables and groups at or below this object find their scope again.</summary>
    private void UpdateScopesOfDescendants()
    {
        Object.GetAllInSelfOrChildren(DescendantDrawables);
        Object.GetAllInSelfOrChildren(DescendantGroups);
        foreach (var item in DescendantDrawables) item.UpdateSortScope();
        foreach (var item in DescendantGroups)
            if (item != this) item.UpdateSortScope();
        DescendantDrawables.Clear();
        DescendantGroups.Clear();
    }

    /// <summary>Returns the members of the nearest scope at or above this object. What is drawn there is sorted among them.</summary>
    /// <param name="except">A group passes itself here, because it isn't its own member.</param>
    internal static ScopeMembers FindMembers(SceneObject? start, bool ignoresGroups, Component? except = null)
    {
        for (var current = start; current != null; current = current.Parent)
        {
            var components = current.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is SortScope { IsRunning: true } scope && scope != except && !(ignoresGroups && scope is SortGroup))
                    return scope.Members;
        }
        return ScopeMembers.Unscoped;
    }
}
