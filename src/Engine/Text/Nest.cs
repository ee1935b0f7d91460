namespace Lampwarren.Engine.Text;

/// <summary>The values set by open tags; the innermost is on top. When the tags are nested too deeply, inner ones have no effect.</summary>
internal ref struct Nest<T>(Span<T> values)
{
    private readonly Span<T> values = values;
    private int depth;

    public readonly bool IsEmpty => depth == 0;

    /// <summary>Returns the innermost value, or <paramref name="outermost"/> when no tag is open.</summary>
    public readonly T GetTop(T outermost) => depth == 0 ? outermost : values[Math.Min(depth, values.Length) - 1];

    /// <summary>Always returns true, so that it can be part of a condition.</summary>
    public bool Push(T value)
    {
        if (depth < values.Length) values[depth] = value;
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
