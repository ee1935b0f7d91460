namespace Lampwarren.Engine.Text;

/// <summary>What opened tags set, innermost last. Deeper than there is room, the outer value stays.</summary>
internal ref struct Nest<T>(Span<T> room)
{
    private readonly Span<T> room = room;
    private int depth;

    public readonly bool Empty => depth == 0;

    public readonly T Top(T outermost) => depth == 0 ? outermost : room[Math.Min(depth, room.Length) - 1];

    public bool Push(T value)
    {
        if (depth < room.Length) room[depth] = value;
        depth++;
        return true;
    }

    /// <summary>Always true: a closing tag is read even where nothing is open.</summary>
    public bool Pop()
    {
        if (depth > 0) depth--;
        return true;
    }
}
