using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Collects what a camera sees, sorts it by order, ground y and creation, and lets each entry draw in turn.</summary>
public sealed class SortList
{
    private const int FewEntries = 32;

    private readonly int[] counts = new int[12 * 256];
    private Key[] keys = new Key[256], spare = new Key[256];
    private Component[] owners = new Component[256];
    private int[] parts = new int[256];
    private int count;
    private Rect view;

    /// <summary>Whether any of this part of the world is in view.</summary>
    public bool Sees(in Rect bounds) => view.Overlaps(bounds);

    /// <param name="owner">Draws the entry when its turn comes.</param>
    /// <param name="order">Lower orders are drawn first.</param>
    /// <param name="groundY">In the world; within an order, higher ones are drawn first.</param>
    /// <param name="part">Handed back to <see cref="Drawable.Draw"/>; entries alike in all else keep their call order.</param>
    public void Add(Drawable owner, int order, float groundY, int part = 0) => Add(owner, owner.Number, order, groundY, part);

    /// <summary>Draws what stands at and below the root, or the world without its stages.</summary>
    internal void Draw(DrawList into, Rect seen, SceneObject? root)
    {
        view = seen;
        var members = SortScope.Find(root, pastGroups: false);
        var whole = root == null || root.Get<SortScope>() is { Running: true };
        Draw(into, members, whole ? null : root);
    }

    private void Draw(DrawList into, Members members, SceneObject? within)
    {
        var first = count;
        var all = members.Closed();
        for (var i = 0; i < all.Count; i++)
        {
            var one = all[i]!;
            if (within != null && !one.Object.IsWithin(within)) continue;
            if (one is SortGroup group) Add(group, group.Number, group.Order, group.Object.WorldPosition.Y, 0);
            else if (one is Drawable { ForcedOff: false } drawable) Collect(drawable);
        }
        Sort(first);
        var end = count;
        for (var i = first; i < end; i++)
        {
            var item = keys[i].Item;
            var owner = owners[item];
            if (owner is SortGroup group) Draw(into, group.Members, null);
            else DrawOne(into, (Drawable)owner, parts[item]);
        }
        Array.Clear(owners, first, end - first);
        count = first;
    }

    private void Collect(Drawable drawable)
    {
        var before = count;
        try
        {
            drawable.Collect(this);
        }
        catch (Exception e)
        {
            count = before;
            Log.Exception(e, drawable.GetType().Name);
        }
    }

    private static void DrawOne(DrawList into, Drawable drawable, int part)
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

    private void Add(Component owner, uint number, int order, float groundY, int part)
    {
        if (count == keys.Length)
        {
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref spare, count * 2);
            Array.Resize(ref owners, count * 2);
            Array.Resize(ref parts, count * 2);
        }
        keys[count] = new Key(Rank(order, groundY), number, count);
        owners[count] = owner;
        parts[count++] = part;
    }

    /// <summary>Smaller ranks are drawn first.</summary>
    private static ulong Rank(int order, float groundY)
    {
        // Floats as whole numbers that compare alike, then turned around: higher ground is farther back.
        var bits = BitConverter.SingleToUInt32Bits(groundY + 0f);
        bits = (bits & 0x80000000) != 0 ? bits : ~bits & 0x7fffffff;
        return (ulong)(uint)(order ^ int.MinValue) << 32 | bits;
    }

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
        Array.Clear(counts);
        foreach (ref readonly var key in from)
        {
            for (var b = 0; b < 4; b++) counts[b * 256 + (int)(key.Number >> b * 8 & 255)]++;
            for (var b = 0; b < 8; b++) counts[(b + 4) * 256 + (int)(key.Rank >> b * 8 & 255)]++;
        }
        var turned = false;
        for (var b = 0; b < 12; b++)
        {
            var places = counts.AsSpan(b * 256, 256);
            if (places[Digit(from[0], b)] == from.Length) continue;
            for (int i = 0, sum = 0; i < 256; i++) (places[i], sum) = (sum, sum + places[i]);
            foreach (ref readonly var key in from) to[places[Digit(key, b)]++] = key;
            var swap = from;
            from = to;
            to = swap;
            turned = !turned;
        }
        if (turned) from.CopyTo(to);
    }

    private static int Digit(in Key key, int b) =>
        (int)(b < 4 ? key.Number >> b * 8 : key.Rank >> (b - 4) * 8) & 255;

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Key(ulong Rank, uint Number, int Item);
}
