using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>What sorts against each other: the drawables and groups of one scope. Leaving makes a gap that is closed later.</summary>
internal sealed class Members
{
    private static uint lastNumber;

    private readonly List<Component?> all = [];
    private int gaps;

    /// <summary>What stands under no scope.</summary>
    public static Members World { get; } = new();

    /// <summary>Tells who was created first.</summary>
    public static uint NextNumber() => ++lastNumber;

    public int Join(Component component)
    {
        all.Add(component);
        return all.Count - 1;
    }

    public void Leave(int slot)
    {
        all[slot] = null;
        gaps++;
    }

    /// <summary>All of them, without gaps.</summary>
    public List<Component?> Closed()
    {
        if (gaps == 0) return all;
        gaps = 0;
        var to = 0;
        for (var i = 0; i < all.Count; i++)
        {
            var one = all[i];
            if (one == null) continue;
            if (one is Drawable drawable) drawable.Slot = to;
            else ((SortGroup)one).Slot = to;
            all[to++] = one;
        }
        all.RemoveRange(to, all.Count - to);
        return all;
    }
}
