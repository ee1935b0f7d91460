namespace Lampwarren.Engine.Text;

/// <summary>The values set by open tags that are nested in each other. When there are too many, the inner ones have no effect.</summary>
internal ref struct TagStack<T>(Span<T> values)
{
    private readonly Span<T> valuesOfOpenTags = values;
    private int openTagCount;

    public readonly bool IsEmpty => openTagCount == 0;

    /// <summary>Returns the innermost value, or <paramref name="defaultValue"/> when no tag is open.</summary>
    public readonly T GetInnermost(T defaultValue) => openTagCount == 0 ? defaultValue : valuesOfOpenTags[Math.Min(openTagCount, valuesOfOpenTags.Length) - 1];

    /// <summary>Always returns true, which tells TagReader that the tag is valid.</summary>
    public bool AcceptOpeningTag(T value)
    {
        if (openTagCount < valuesOfOpenTags.Length) valuesOfOpenTags[openTagCount] = value;
        openTagCount++;
        return true;
    }

    /// <summary>Always returns true, because a closing tag is valid even when nothing is open.</summary>
    public bool AcceptClosingTag()
    {
        if (openTagCount > 0) openTagCount--;
        return true;
    }
}
