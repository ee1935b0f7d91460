namespace Lampwarren.Engine.Drawing;

/// <summary>
/// The drawables and groups of one <see cref="DrawOrderScope"/>, which are sorted against each other. Removing an item only empties its slot.
/// Empty slots are removed before the scope is drawn. A hidden scope isn't drawn for a long time, so a full list removes them, too.
/// </summary>
internal sealed class ItemsSortedTogether
{
    private static uint lastCreationNumber;

    private readonly List<Drawable?> drawables = [];
    private readonly List<SortGroup?> groups = [];
    private bool hasEmptySlots;

    /// <summary>Contains everything that has no <see cref="DrawOrderScope"/> above it.</summary>
    public static ItemsSortedTogether OutsideAllScopes { get; } = new();

    public List<Drawable?> Drawables => drawables;

    public List<SortGroup?> Groups => groups;

    /// <summary>Returns a higher number at each call, so that drawables can be sorted by creation.</summary>
    public static uint TakeCreationNumber() => ++lastCreationNumber;

    public int Add(Drawable item)
    {
        if (drawables.Count == drawables.Capacity) RemoveEmptySlots();
        drawables.Add(item);
        return drawables.Count - 1;
    }

    public int Add(SortGroup item)
    {
        if (groups.Count == groups.Capacity) RemoveEmptySlots();
        groups.Add(item);
        return groups.Count - 1;
    }

    public void Remove(Drawable item)
    {
        drawables[item.IndexAmongSortedItems] = null;
        hasEmptySlots = true;
    }

    public void Remove(SortGroup item)
    {
        groups[item.IndexAmongSortedItems] = null;
        hasEmptySlots = true;
    }

    public void RemoveEmptySlots()
    {
        if (!hasEmptySlots) return;
        hasEmptySlots = false;
        var newIndex = 0;
        for (var i = 0; i < drawables.Count; i++)
        {
            if (drawables[i] is not { } item) continue;
            item.IndexAmongSortedItems = newIndex;
            drawables[newIndex++] = item;
        }
        drawables.RemoveRange(newIndex, drawables.Count - newIndex);
        newIndex = 0;
        for (var i = 0; i < groups.Count; i++)
        {
            if (groups[i] is not { } item) continue;
            item.IndexAmongSortedItems = newIndex;
            groups[newIndex++] = item;
        }
        groups.RemoveRange(newIndex, groups.Count - newIndex);
    }
}
