using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Sorts its object and all descendants as a single thing, so that two characters never overlap limb by limb. Inside the
/// group, parts are sorted against each other. Groups can contain groups.
/// </summary>
public sealed class SortGroup : SortScope
{
    private ScopeMembers? scopeMembers;

    public int Order { get; set; }

    /// <summary>Distance by which the group is moved down for sorting, in world units. A positive value brings it to the front.</summary>
    public float SortOffsetToFront { get; set; }

    internal uint CreationNumber { get; } = ScopeMembers.TakeCreationNumber();

    internal int IndexInScope { get; set; }

    protected override void OnEnabled()
    {
        JoinSortScope();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        LeaveSortScope();
        base.OnDisabled();
    }

    protected override void OnParentsChanged() => UpdateSortScope();

    internal void UpdateSortScope()
    {
        if (scopeMembers == null) return;
        LeaveSortScope();
        JoinSortScope();
    }

    private void JoinSortScope()
    {
        scopeMembers = FindMembers(Object, ignoresGroups: false, except: this);
        IndexInScope = scopeMembers.Add(this);
    }

    private void LeaveSortScope()
    {
        scopeMembers?.Remove(this);
        scopeMembers = null;
    }
}
