using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Collects what a camera sees, sorts it by order, ground y and creation, and draws the entries in that sequence.
/// </summary>
public sealed class SortList
{
    private const int InsertionSortLimit = 32;

    // The radix sort uses these two.
    private readonly int[] byteCounts = new int[256];
    private Key[] sortBuffer = new Key[256];

    private Key[] keys = new Key[256];
    private Entry[] entries = new Entry[256];
    private int count;
    private Rect view;
    private DrawList drawList = null!;
    private CoverHoles? openings;
    private Func<Vector2, float>? getSortY;

    /// <summary>Whether any part of this area of the world is visible.</summary>
    public bool IsVisible(in Rect bounds) => view.Overlaps(bounds);

    /// <summary>Whether any part of the area is visible and not hidden by something opaque of a higher order.</summary>
    public bool IsVisible(in Rect bounds, int order) =>
        view.Overlaps(bounds) && (openings == null || order >= openings.CoverOrder || openings.MayOverlap(bounds));

    /// <summary>Returns the value by which something at this point of the ground is sorted. See <see cref="Camera.GetSortY"/>.</summary>
    public float GetSortY(Vector2 point) => getSortY == null ? point.Y : getSortY(point);

    /// <param name="owner">Its <see cref="Drawable.Draw"/> is called to draw the entry.</param>
    /// <param name="order">Lower orders are drawn first.</param>
    /// <param name="groundY">In world units. Among entries of the same order, higher ones are drawn first.</param>
    /// <param name="part">Passed on to <see cref="Drawable.Draw"/>. Entries that are equal otherwise are drawn in the order of their calls.</param>
    public void Add(Drawable owner, int order, float groundY, int part = 0) =>
        Add(new Entry { Drawable = owner, PartNumber = part, FirstVertex = -1 }, owner.CreationNumber, order, groundY);

    /// <summary>Adds a sprite without any special settings. This is faster than the general method.</summary>
    internal void Add(Drawable owner, int order, Sprite sprite, in Matrix3x2 place)
    {
        var corners = drawList.WriteSpriteVertices(sprite, place, owner.Color);
        Add(new Entry { Drawable = owner, FirstVertex = corners }, owner.CreationNumber, order, place.M32);
    }

    /// <summary>Draws the root and its descendants. Without a root it draws the world, except what is below a <see cref="Stage"/>.</summary>
    /// <param name="coverHoles">
    /// Holes in something that hides all things with a lower order. These are drawn only inside the holes. Null if nothing is hidden.
    /// </param>
    /// <param name="getSortYAt">See <see cref="Camera.GetSortY"/>.</param>
    internal void Draw(DrawList list, Rect visibleArea, SceneObject? root, CoverHoles? coverHoles = null, Func<Vector2, float>? getSortYAt = null)
    {
        drawList = list;
        view = visibleArea;
        var members = SortScope.FindMembers(root, ignoresGroups: false);
        var drawsAllMembers = root == null || root.Get<SortScope>() is { IsRunning: true };
        Draw(members, drawsAllMembers ? null : root, coverHoles, getSortYAt);
    }

    /// <summary>Draws the members of a scope in their order. When it is the turn of a group, all of its members are drawn.</summary>
    /// <param name="onlyWithin">Draws only this object and its descendants. Null draws all members.</param>
    private void Draw(ScopeMembers members, SceneObject? onlyWithin, CoverHoles? coverHoles, Func<Vector2, float>? getSortYAt)
    {
        var first = count;
        // Collecting reads these two fields. They don't apply inside a group: the order of a part within its group says nothing about
        // whether the cover hides it.
        openings = coverHoles;
        getSortY = getSortYAt;
        Collect(members, onlyWithin);
        Sort(first);
        var end = count;
        for (var i = first; i < end; i++)
        {
            var (rank, _, entryIndex) = keys[i];
            if (coverHoles != null)
            {
                var isHidden = GetOrderRank(rank) < GetRank(coverHoles.CoverOrder);
                drawList.Depth = isHidden ? DepthMode.OnlyInHoles : DepthMode.Off;
            }
            ref readonly var entry = ref entries[entryIndex];
            var isGroup = entry.Drawable == null;
            if (isGroup) Draw(entry.Group!.Members, onlyWithin: null, coverHoles: null, getSortYAt: null);
            else if (entry.FirstVertex >= 0) drawList.DrawWrittenSprite(entry.FirstVertex);
            else Draw(entry.Drawable!, entry.PartNumber);
        }
        Array.Clear(entries, first, end - first);
        count = first;
    }

    private void Draw(Drawable drawable, int part)
    {
        drawList.ResetState(drawable.Material, drawable.OwnValues);
        try
        {
            drawable.Draw(drawList, part);
        }
        catch (Exception e)
        {
            Log.Exception(e, drawable.GetType().Name);
        }
    }

    private void Collect(ScopeMembers members, SceneObject? onlyWithin)
    {
        members.RemoveEmptySlots();
        var drawables = members.Drawables;
        for (var i = 0; i < drawables.Count; i++)
        {
            // Collecting a drawable can disable others. Their slots are null then.
            if (drawables[i] is not { IsForcedOff: false } item || (onlyWithin != null && !item.Object.IsSelfOrDescendantOf(onlyWithin))) continue;
            var countBefore = count;
            try
            {
                item.Collect(this);
            }
            catch (Exception e)
            {
                // Remove what it has added before it failed.
                count = countBefore;
                Log.Exception(e, item.GetType().Name);
            }
        }
        var groups = members.Groups;
        for (var i = 0; i < groups.Count; i++)
        {
            if (groups[i] is { } item && (onlyWithin == null || item.Object.IsSelfOrDescendantOf(onlyWithin)))
                Add(new Entry { Group = item, FirstVertex = -1 }, item.CreationNumber, item.Order, GetSortY(item.Object.WorldPosition) - item.SortOffsetToFront);
        }
    }

    private void Add(in Entry entry, uint creationNumber, int order, float groundY)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref sortBuffer, count * 2);
            Array.Resize(ref entries, count * 2);
        }
        keys[count] = new Key(GetRank(order, groundY), creationNumber, count);
        entries[count++] = entry;
    }

    /// <summary>Returns the sort key. Entries with a smaller one are drawn first.</summary>
    private static ulong GetRank(int order, float groundY)
    {
        // Convert the float to an integer with the same order, then invert it, because a higher y is farther back.
        var bits = BitConverter.SingleToUInt32Bits(groundY + 0f);
        bits = (bits & 0x80000000) != 0 ? bits : ~bits & 0x7fffffff;
        return (ulong)GetRank(order) << 32 | bits;
    }

    private static uint GetOrderRank(ulong rank) => (uint)(rank >> 32);

    // Inverts the sign bit. Compared as unsigned numbers, negative orders then come before positive ones.
    private static uint GetRank(int order) => (uint)(order ^ int.MinValue);

    private void Sort(int first)
    {
        var length = count - first;
        if (length < 2) return;
        var unsorted = keys.AsSpan(first, length);
        if (length > InsertionSortLimit)
        {
            RadixSort(unsorted, sortBuffer.AsSpan(first, length));
            return;
        }
        for (var i = 1; i < length; i++)
        {
            var key = unsorted[i];
            var index = i;
            for (; index > 0 && IsBefore(key, unsorted[index - 1]); index--) unsorted[index] = unsorted[index - 1];
            unsorted[index] = key;
        }
    }

    private static bool IsBefore(in Key a, in Key b) => a.Rank != b.Rank ? a.Rank < b.Rank : a.CreationNumber < b.CreationNumber;

    // Radix sort: sorts by one byte after the other, beginning with the least significant. Bytes that are equal in all keys are
    // skipped.
    private void RadixSort(Span<Key> from, Span<Key> to)
    {
        // Find out which bits differ at all, and whether the keys are already sorted by their creation number.
        ulong differentRankBits = 0;
        uint differentNumberBits = 0, last = 0;
        var isSortedByNumber = true;
        foreach (ref readonly var key in from)
        {
            differentRankBits |= key.Rank ^ from[0].Rank;
            differentNumberBits |= key.CreationNumber ^ from[0].CreationNumber;
            isSortedByNumber &= key.CreationNumber >= last;
            last = key.CreationNumber;
        }
        var isSwapped = false;
        // Sort by creation number first and then by rank. Keys with the same rank then stay sorted by creation.
        for (var shift = 0; shift < 32 && !isSortedByNumber; shift += 8)
        {
            if ((differentNumberBits >> shift & 255) == 0) continue;
            Array.Clear(byteCounts);
            foreach (ref readonly var key in from) byteCounts[(byte)(key.CreationNumber >> shift)]++;
            ConvertCountsToIndices();
            foreach (ref readonly var key in from) to[byteCounts[(byte)(key.CreationNumber >> shift)]++] = key;
            Swap(ref from, ref to, ref isSwapped);
        }
        for (var shift = 0; shift < 64; shift += 8)
        {
            if ((differentRankBits >> shift & 255) == 0) continue;
            Array.Clear(byteCounts);
            foreach (ref readonly var key in from) byteCounts[(byte)(key.Rank >> shift)]++;
            ConvertCountsToIndices();
            foreach (ref readonly var key in from) to[byteCounts[(byte)(key.Rank >> shift)]++] = key;
            Swap(ref from, ref to, ref isSwapped);
        }
        // "from" is the sorted span now. After an odd number of swaps, "to" is the one that the caller wants to be sorted.
        if (isSwapped) from.CopyTo(to);
    }

    // Step of the radix sort: turns the number of keys with each byte value into the index where the first of these keys goes.
    private void ConvertCountsToIndices()
    {
        var sum = 0;
        foreach (ref var entry in byteCounts.AsSpan()) (entry, sum) = (sum, sum + entry);
    }

    private static void Swap(ref Span<Key> a, ref Span<Key> b, ref bool isSwapped)
    {
        var other = a;
        a = b;
        b = other;
        isSwapped = !isSwapped;
    }

    private readonly record struct Key(ulong Rank, uint CreationNumber, int EntryIndex);

    private struct Entry
    {
        public Drawable? Drawable;
        public SortGroup? Group;
        public int PartNumber;

        /// <summary>Index of the first vertex if the vertices of a simple sprite are already written, otherwise -1.</summary>
        public int FirstVertex;
    }
}
