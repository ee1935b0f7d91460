using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Collects what a camera sees, sorts it by order, ground y and creation, and lets each entry draw in turn.</summary>
public sealed class SortList
{
    private const int FewEntries = 32;

    private readonly int[] counts = new int[256];
    private Key[] keys = new Key[256], spare = new Key[256];
    private Entry[] entries = new Entry[256];
    private int count;
    private Rect view;
    private DrawList into = null!;
    private Openings? openings;
    private Func<Vector2, float>? depths;

    /// <summary>Whether any of this part of the world is in view.</summary>
    public bool Sees(in Rect bounds) => view.Overlaps(bounds);

    /// <summary>Also leaves out what something of a higher order covers.</summary>
    public bool Sees(in Rect bounds, int order) =>
        view.Overlaps(bounds) && (openings == null || order >= openings.Order || openings.Show(bounds));

    /// <summary>Where something that stands at this point of the ground is sorted; see <see cref="Camera.Depths"/>.</summary>
    public float Ground(Vector2 feet) => depths == null ? feet.Y : depths(feet);

    /// <param name="owner">Draws the entry when its turn comes.</param>
    /// <param name="order">Lower orders are drawn first.</param>
    /// <param name="groundY">In the world; within an order, higher ones are drawn first.</param>
    /// <param name="part">Handed back to <see cref="Drawable.Draw"/>; entries alike in all else keep their call order.</param>
    public void Add(Drawable owner, int order, float groundY, int part = 0) =>
        Add(new Entry { Drawable = owner, Part = part, Corners = -1 }, owner.Number, order, groundY);

    /// <summary>A sprite that needs nothing but its place and colour.</summary>
    internal void Add(Drawable owner, int order, Sprite sprite, in Matrix3x2 place)
    {
        var corners = into.Corners(sprite, place, owner.Color);
        Add(new Entry { Drawable = owner, Corners = corners }, owner.Number, order, place.M32);
    }

    /// <summary>Draws what stands at and below the root, or the world without its stages.</summary>
    /// <param name="through">What is covered is seen only through these.</param>
    /// <param name="grounds">See <see cref="Camera.Depths"/>.</param>
    internal void Draw(DrawList list, Rect seen, SceneObject? root, Openings? through = null, Func<Vector2, float>? grounds = null)
    {
        into = list;
        view = seen;
        var members = SortScope.Find(root, pastGroups: false);
        var whole = root == null || root.Get<SortScope>() is { Running: true };
        Draw(members, whole ? null : root, through, grounds);
    }

    private void Draw(Members members, SceneObject? within, Openings? through, Func<Vector2, float>? grounds)
    {
        var first = count;
        // Orders within a group say nothing about what covers it.
        openings = through;
        depths = grounds;
        Collect(members, within);
        Sort(first);
        var end = count;
        for (var i = first; i < end; i++)
        {
            var (rank, _, item) = keys[i];
            if (through != null) into.Depth = rank >> 32 < Rank(through.Order) ? Depth.Covered : Depth.Free;
            ref readonly var entry = ref entries[item];
            if (entry.Drawable == null) Draw(entry.Group!.Members, null, null, null);
            else if (entry.Corners >= 0) into.Early(entry.Corners);
            else Draw(entry.Drawable, entry.Part);
        }
        Array.Clear(entries, first, end - first);
        count = first;
    }

    private void Draw(Drawable drawable, int part)
    {
        into.Begin(drawable.Material, drawable.OwnValues);
        try
        {
            drawable.Draw(into, part);
        }
        catch (Exception e)
        {
            Log.Exception(e, drawable.GetType().Name);
        }
    }

    private void Collect(Members members, SceneObject? within)
    {
        members.CloseGaps();
        var drawables = members.Drawables;
        for (var i = 0; i < drawables.Count; i++)
        {
            // One that was collected before may have switched this one off.
            if (drawables[i] is not { ForcedOff: false } one || (within != null && !one.Object.IsWithin(within))) continue;
            var before = count;
            try
            {
                one.Collect(this);
            }
            catch (Exception e)
            {
                count = before;
                Log.Exception(e, one.GetType().Name);
            }
        }
        var groups = members.Groups;
        for (var i = 0; i < groups.Count; i++)
        {
            if (groups[i] is { } one && (within == null || one.Object.IsWithin(within)))
                Add(new Entry { Group = one, Corners = -1 }, one.Number, one.Order, Ground(one.Object.WorldPosition) - one.Forward);
        }
    }

    private void Add(in Entry entry, uint number, int order, float groundY)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref spare, count * 2);
            Array.Resize(ref entries, count * 2);
        }
        keys[count] = new Key(Rank(order, groundY), number, count);
        entries[count++] = entry;
    }

    /// <summary>Smaller ranks are drawn first.</summary>
    private static ulong Rank(int order, float groundY)
    {
        // Floats as whole numbers that compare alike, then turned around: higher ground is farther back.
        var bits = BitConverter.SingleToUInt32Bits(groundY + 0f);
        bits = (bits & 0x80000000) != 0 ? bits : ~bits & 0x7fffffff;
        return (ulong)Rank(order) << 32 | bits;
    }

    private static uint Rank(int order) => (uint)(order ^ int.MinValue);

    private void Sort(int first)
    {
        var length = count - first;
        if (length < 2) return;
        var some = keys.AsSpan(first, length);
        if (length > FewEntries)
        {
            SortMany(some, spare.AsSpan(first, length));
            return;
        }
        for (var i = 1; i < length; i++)
        {
            var key = some[i];
            var at = i;
            for (; at > 0 && Before(key, some[at - 1]); at--) some[at] = some[at - 1];
            some[at] = key;
        }
    }

    private static bool Before(in Key a, in Key b) => a.Rank != b.Rank ? a.Rank < b.Rank : a.Number < b.Number;

    // Byte by byte from the least important one, leaving out bytes that are alike everywhere.
    private void SortMany(Span<Key> from, Span<Key> to)
    {
        ulong ranks = 0;
        uint numbers = 0, last = 0;
        var inOrder = true;
        foreach (ref readonly var key in from)
        {
            ranks |= key.Rank ^ from[0].Rank;
            numbers |= key.Number ^ from[0].Number;
            inOrder &= key.Number >= last;
            last = key.Number;
        }
        var turned = false;
        for (var shift = 0; shift < 32 && !inOrder; shift += 8)
        {
            if ((numbers >> shift & 255) == 0) continue;
            Array.Clear(counts);
            foreach (ref readonly var key in from) counts[(byte)(key.Number >> shift)]++;
            AddUp();
            foreach (ref readonly var key in from) to[counts[(byte)(key.Number >> shift)]++] = key;
            Swap(ref from, ref to, ref turned);
        }
        for (var shift = 0; shift < 64; shift += 8)
        {
            if ((ranks >> shift & 255) == 0) continue;
            Array.Clear(counts);
            foreach (ref readonly var key in from) counts[(byte)(key.Rank >> shift)]++;
            AddUp();
            foreach (ref readonly var key in from) to[counts[(byte)(key.Rank >> shift)]++] = key;
            Swap(ref from, ref to, ref turned);
        }
        if (turned) from.CopyTo(to);
    }

    // How many have each byte becomes where the first of them goes.
    private void AddUp()
    {
        var sum = 0;
        foreach (ref var place in counts.AsSpan()) (place, sum) = (sum, sum + place);
    }

    private static void Swap(ref Span<Key> a, ref Span<Key> b, ref bool turned)
    {
        var other = a;
        a = b;
        b = other;
        turned = !turned;
    }

    private readonly record struct Key(ulong Rank, uint Number, int Item);

    private struct Entry
    {
        public Drawable? Drawable;
        public SortGroup? Group;
        public int Part;

        /// <summary>Where the corners of a plain sprite lie already; else less than 0.</summary>
        public int Corners;
    }
}
