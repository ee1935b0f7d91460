using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Sorts its object and all descendants as a single thing, so that two characters never overlap limb by limb. Inside the
/// group, parts are sorted against each other. Groups can contain groups.
/// </summary>
public sealed class SortGroup : DrawOrderScope
{
    private DrawOrderScopeMembers? scopeMembers;

    public int Order { get; set; }

    /// <summary>Distance by which the group is moved down for sorting, in world units. A positive value brings it to the front.</summary>
    public float SortOffsetToFront { get; set; }

    internal uint CreationNumber { get; } = DrawOrderScopeMembers.TakeCreationNumber();

    internal int IndexInDrawOrderScope { get; set; }

    protected override void OnEnabled()
    {
        JoinDrawOrderScope();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        LeaveDrawOrderScope();
        base.OnDisabled();
    }

    protected override void OnParentsChanged() => UpdateDrawOrderScope();

    internal void UpdateDrawOrderScope()
    {
        if (scopeMembers == null) return;
        LeaveDrawOrderScope();
        JoinDrawOrderScope();
    }

    private void JoinDrawOrderScope()
    {
        scopeMembers = FindMembers(Object, ignoresGroups: false, except: this);
        IndexInDrawOrderScope = scopeMembers.Add(this);
    }

    private void LeaveDrawOrderScope()
    {
        scopeMembers?.Remove(this);
        scopeMembers = null;
    }
}
