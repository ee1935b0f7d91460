namespace Lampwarren.Engine.Drawing;

/// <summary>
/// What sorts against each other: the drawables and groups of one scope. Leaving makes a gap that is closed when the scope is
/// next drawn, or before the lists would grow: nothing may be drawn for hours.
/// </summary>
internal sealed class Members
{
    private static uint lastNumber;

    private readonly List<Drawable?> drawables = [];
    private readonly List<SortGroup?> groups = [];
    private bool gaps;

    /// <summary>What stands under no scope.</summary>
    public static Members World { get; } = new();

    public List<Drawable?> Drawables => drawables;

    public List<SortGroup?> Groups => groups;

    /// <summary>Tells who was created first.</summary>
    public static uint NextNumber() => ++lastNumber;

    public int Join(Drawable one)
    {
        if (drawables.Count == drawables.Capacity) CloseGaps();
        drawables.Add(one);
        return drawables.Count - 1;
    }

    public int Join(SortGroup one)
    {
        if (groups.Count == groups.Capacity) CloseGaps();
        groups.Add(one);
        return groups.Count - 1;
    }

    public void Leave(Drawable one)
    {
        drawables[one.Slot] = null;
        gaps = true;
    }

    public void Leave(SortGroup one)
    {
        groups[one.Slot] = null;
        gaps = true;
    }

    public void CloseGaps()
    {
        if (!gaps) return;
        gaps = false;
        var to = 0;
        for (var i = 0; i < drawables.Count; i++)
        {
            if (drawables[i] is not { } one) continue;
            one.Slot = to;
            drawables[to++] = one;
        }
        drawables.RemoveRange(to, drawables.Count - to);
        to = 0;
        for (var i = 0; i < groups.Count; i++)
        {
            if (groups[i] is not { } one) continue;
            one.Slot = to;
            groups[to++] = one;
        }
        groups.RemoveRange(to, groups.Count - to);
    }
}
