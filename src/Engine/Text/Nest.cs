namespace Lampwarren.Engine.Text;

/// <summary>The values set by open tags; the innermost is on top. When the tags are nested too deeply, inner ones have no effect.</summary>
internal ref struct Nest<T>(Span<T> room)
{
    private readonly Span<T> room = room;
    private int depth;

    public readonly bool IsEmpty => depth == 0;

    /// <summary>Returns the innermost value, or <paramref name="outermost"/> when no tag is open.</summary>
    public readonly T GetTop(T outermost) => depth == 0 ? outermost : room[Math.Min(depth, room.Length) - 1];

    /// <summary>Always returns true, so that it can be part of a condition.</summary>
    public bool Push(T value)
    {
        if (depth < room.Length) room[depth] = value;
        depth++;
        return true;
    }

    /// <summary>Always returns true, because a closing tag is valid even when nothing is open.</summary>
    public bool Pop()
    {
        if (depth > 0) depth--;
        return true;
    }
}
