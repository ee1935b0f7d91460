using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Collects what a camera sees, sorts it by order, ground y and creation, and draws the entries in that sequence.</summary>
public sealed class SortList
{
    private const int InsertionSortLimit = 32;

    // RadixSort uses these three.
    private readonly int[] byteCounts = new int[256], targetIndices = new int[256];
    private Key[] sortBuffer = new Key[256];

    private Key[] keys = new Key[256];
    private Entry[] entries = new Entry[256];
    private int count;
    private Rect view;
    private DrawList drawList = null!;
    private HolesInDarkness? holesInDarkness;
    private Func<Vector2, float>? getSortY;

    public bool IsVisible(in Rect bounds) => view.Overlaps(bounds);

    /// <summary>Whether the camera may see a part of the area. Things with a lower order than the darkness are visible only in its holes.</summary>
    public bool IsVisible(in Rect bounds, int orderComparedToDarkness) => view.Overlaps(bounds)
        && (holesInDarkness == null || orderComparedToDarkness >= holesInDarkness.DarknessDrawOrder || holesInDarkness.MayOverlap(bounds));

    /// <summary>Returns the y by which something at this position on the ground is sorted. See <see cref="Camera.GetSortY"/>.</summary>
    public float GetSortY(Vector2 point) => getSortY == null ? point.Y : getSortY(point);

    /// <param name="owner">Its <see cref="Drawable.Draw"/> is called to draw the entry.</param>
    /// <param name="order">Lower orders are drawn first.</param>
    /// <param name="groundY">In world units. At the same order, entries with a higher y are drawn first, because they are farther away.</param>
    /// <param name="part">Passed on to <see cref="Drawable.Draw"/>. Entries that are equal otherwise are drawn in the order of their calls.</param>
    public void Add(Drawable owner, int order, float groundY, int part = 0) =>
        Add(new Entry { Drawable = owner, PartIndexInDrawable = part, FirstVertexInDrawList = DrawList.NoVertexIndex },
            owner.CreationNumber, order, groundY);

    /// <summary>Adds a sprite that needs only a position and a colour. Faster, because its <see cref="Drawable.Draw"/> isn't called.</summary>
    internal void Add(Drawable owner, int order, Sprite sprite, in Matrix3x2 place)
    {
        var corners = drawList.WriteSpriteVertices(sprite, place, owner.Color);
        Add(new Entry { Drawable = owner, FirstVertexInDrawList = corners }, owner.CreationNumber, order, place.M32);
    }

    /// <summary>Draws the root and its descendants. Without a root it draws the world, except what is below a <see cref="Stage"/>.</summary>
    /// <param name="holes">
    /// Holes in the darkness, which hides all things with a lower order. Hidden things are drawn only inside the holes. Null if there is no darkness.
    /// </param>
    /// <param name="getSortYAt">See <see cref="Camera.GetSortY"/>.</param>
    internal void Draw(DrawList list, Rect visibleArea, SceneObject? root, HolesInDarkness? holes = null, Func<Vector2, float>? getSortYAt = null)
    {
        drawList = list;
        view = visibleArea;
        var members = DrawOrderScope.FindItemsSortedWith(root, skipsSortGroups: false);
        var drawsAllMembers = root == null || root.Get<DrawOrderScope>() is { IsRunning: true };
        Draw(members, drawsAllMembers ? null : root, holes, getSortYAt);
    }

    /// <summary>Sorts and draws the members of a scope, which are drawables and groups. When it is the turn of a group, all of its members are drawn.</summary>
    /// <param name="rootToDraw">Draws only this object and its descendants. Null draws all members.</param>
    private void Draw(ItemsSortedTogether members, SceneObject? rootToDraw, HolesInDarkness? holes, Func<Vector2, float>? getSortYAt)
    {
        // For each group, the loop below calls this method again. Each call appends its members to "entries", from index "first" on, and removes
        // them at its end.
        var first = count;
        // IsVisible and GetSortY read these two fields, but only while Collect runs. So the inner calls may change them.
        holesInDarkness = holes;
        getSortY = getSortYAt;
        Collect(members, rootToDraw);
        Sort(first);
        var end = count;
        for (var i = first; i < end; i++)
        {
            var key = keys[i];
            // To save time, draw things below the darkness only inside its holes. Members of a group keep the mode that was set for the group.
            if (holes != null) drawList.Depth = key.Order < holes.DarknessDrawOrder ? DepthMode.OnlyInHoles : DepthMode.Off;
            ref readonly var entry = ref entries[key.EntryIndex];
            var isGroup = entry.Drawable == null;
            // The vertices of simple sprites were already written while they were collected.
            var hasVertices = entry.FirstVertexInDrawList != DrawList.NoVertexIndex;
            if (isGroup) Draw(entry.Group!.ItemsInScope, rootToDraw: null, holes: null, getSortYAt: null);
            else if (hasVertices) drawList.DrawSpriteFromVertices(entry.FirstVertexInDrawList);
            else Draw(entry.Drawable!, entry.PartIndexInDrawable);
        }
        Array.Clear(entries, first, end - first);
        count = first;
    }

    /// <param name="partIndex">The drawable has passed this number to <see cref="Add(Drawable, int, float, int)"/>.</param>
    private void Draw(Drawable drawable, int partIndex)
    {
        drawList.ResetStateTo(drawable.Material, drawable.ShaderValuesOrNull);
        try
        {
            drawable.Draw(drawList, partIndex);
        }
        catch (Exception e)
        {
            // A single broken object mustn't stop the whole frame.
            Log.Exception(e, drawable.GetType().Name);
        }
    }

    private void Collect(ItemsSortedTogether members, SceneObject? rootToDraw)
    {
        members.RemoveEmptySlots();
        var drawables = members.Drawables;
        for (var i = 0; i < drawables.Count; i++)
        {
            // A slot is null if its drawable was disabled during this loop, by the AddTo method of another one.
            if (drawables[i] is not { IsHidden: false } item || (rootToDraw != null && !item.Object.IsSelfOrDescendantOf(rootToDraw))) continue;
            var countBefore = count;
            try
            {
                item.AddTo(this);
            }
            catch (Exception e)
            {
                // Remove what it has added before it failed.
                count = countBefore;
                Log.Exception(e, item.GetType().Name);
            }
        }
        CollectSortGroups(members, rootToDraw);
    }

    private void CollectSortGroups(ItemsSortedTogether members, SceneObject? rootToDraw)
    {
        // The parts of a group are drawn together, with nothing else between them. So add one entry for the whole group. Slots of removed groups are null.
        var groups = members.Groups;
        for (var i = 0; i < groups.Count; i++)
        {
            if (groups[i] is not { } group || (rootToDraw != null && !group.Object.IsSelfOrDescendantOf(rootToDraw))) continue;
            var groundY = GetSortY(group.Object.WorldPosition) - group.SortOffsetToFront;
            // A group has no vertices of its own.
            Add(new Entry { Group = group, FirstVertexInDrawList = DrawList.NoVertexIndex }, group.CreationNumber, group.DrawOrder, groundY);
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
        // Inverting the sign bit of the order puts negative orders before positive ones, because ranks are compared as unsigned numbers.
        return (ulong)(uint)(order ^ int.MinValue) << 32 | bits;
    }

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
        // Only a few keys: an insertion sort is the quickest.
        for (var i = 1; i < length; i++)
        {
            var key = unsorted[i];
            var index = i;
            for (; index > 0 && IsBefore(key, unsorted[index - 1]); index--) unsorted[index] = unsorted[index - 1];
            unsorted[index] = key;
        }
    }

    private static bool IsBefore(in Key a, in Key b) => a.Rank != b.Rank ? a.Rank < b.Rank : a.CreationNumber < b.CreationNumber;

    private void RadixSort(Span<Key> unsorted, Span<Key> buffer)
    {
        // Radix sort: one pass for each byte of the keys, beginning with the least important one. A pass puts all keys with the byte 0
        // first, then those with 1, and so on. It keeps the sequence of keys with the same byte, so the earlier passes still count.
        // Each pass moves all keys to the other span: to the buffer, back again, and so on.
        Span<Key> from = unsorted, to = buffer;
        // To save passes, find out which bits differ at all, and whether the keys are already sorted by their creation number.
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
        var areKeysInBuffer = false;
        // First sort by the four bytes of the creation number. Sorting by rank afterwards keeps this sequence among keys with the same rank.
        for (var shift = 0; shift < 32 && !isSortedByNumber; shift += 8)
        {
            var haveSameByte = (differentNumberBits >> shift & 255) == 0;
            if (haveSameByte) continue;
            // Count the keys with each value of the byte. This tells where the keys with that value begin in the result. Then move the keys there.
            Array.Clear(byteCounts);
            foreach (ref readonly var key in from) byteCounts[(byte)(key.CreationNumber >> shift)]++;
            FindTargetIndices();
            foreach (ref readonly var key in from) to[targetIndices[(byte)(key.CreationNumber >> shift)]++] = key;
            Swap(ref from, ref to, ref areKeysInBuffer);
        }
        // Then sort by the eight bytes of the rank.
        for (var shift = 0; shift < 64; shift += 8)
        {
            var haveSameByte = (differentRankBits >> shift & 255) == 0;
            if (haveSameByte) continue;
            Array.Clear(byteCounts);
            foreach (ref readonly var key in from) byteCounts[(byte)(key.Rank >> shift)]++;
            FindTargetIndices();
            foreach (ref readonly var key in from) to[targetIndices[(byte)(key.Rank >> shift)]++] = key;
            Swap(ref from, ref to, ref areKeysInBuffer);
        }
        // The caller expects the sorted keys in the span that contained the unsorted ones.
        if (areKeysInBuffer) buffer.CopyTo(unsorted);
    }

    private void FindTargetIndices()
    {
        // Radix sort looks at one byte of the keys at a time. "byteCounts" says how many keys have each value of this byte. In the result, the keys with
        // value 0 come first, then those with 1, and so on.
        var index = 0;
        for (var value = 0; value < byteCounts.Length; value++)
        {
            targetIndices[value] = index;
            index += byteCounts[value];
        }
    }

    private static void Swap(ref Span<Key> a, ref Span<Key> b, ref bool areKeysInBuffer)
    {
        var other = a;
        a = b;
        b = other;
        areKeysInBuffer = !areKeysInBuffer;
    }

    private readonly record struct Key(ulong Rank, uint CreationNumber, int EntryIndex)
    {
        public int Order => (int)(uint)(Rank >> 32) ^ int.MinValue;
    }

    private struct Entry
    {
        public Drawable? Drawable;
        public SortGroup? Group;
        public int PartIndexInDrawable;

        /// <summary>Index of the first vertex if the vertices of a simple sprite are already written, or <see cref="DrawList.NoVertexIndex"/>.</summary>
        public int FirstVertexInDrawList;
    }
}
