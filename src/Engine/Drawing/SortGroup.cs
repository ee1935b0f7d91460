using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Sorts its object and all descendants as a single thing, so that two characters never overlap limb by limb. Inside the
/// group, parts are sorted against each other. Groups can contain groups.
/// </summary>
public sealed class SortGroup : DrawOrderScope
{
    private ItemsSortedTogether? itemsSortedTogether;

    public int DrawOrder { get; set; }

    /// <summary>Distance by which the group is moved down for sorting, in world units. A positive value brings it to the front.</summary>
    public float SortOffsetToFront { get; set; }

    internal uint CreationNumber { get; } = ItemsSortedTogether.TakeCreationNumber();

    internal int IndexAmongSortedItems { get; set; }

    protected override void OnEnabled()
    {
        RegisterForSorting();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        UnregisterFromSorting();
        base.OnDisabled();
    }

    protected override void OnParentsChanged() => RenewSortingRegistration();

    internal void RenewSortingRegistration()
    {
        if (itemsSortedTogether == null) return;
        UnregisterFromSorting();
        RegisterForSorting();
    }

    private void RegisterForSorting()
    {
        itemsSortedTogether = FindItemsSortedWith(Object, skipsSortGroups: false, excludedScope: this);
        IndexAmongSortedItems = itemsSortedTogether.Add(this);
    }

    private void UnregisterFromSorting()
    {
        itemsSortedTogether?.Remove(this);
        itemsSortedTogether = null;
    }
}
