using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Field;

/// <summary>
/// Everything in the field that the hero can hit, <see cref="Foes"/> apart. A hit may remove its target: walk from the last to
/// the first.
/// </summary>
public static class FieldHittables
{
    private static readonly List<IFieldHittable> List = [];
    private static readonly StaticReset Resets = new(List.Clear);

    /// <summary>In the order in which they came.</summary>
    public static IReadOnlyList<IFieldHittable> All => List;

    public static void Add(IFieldHittable? h)
    {
        if (h != null && !List.Contains(h)) List.Add(h);
    }

    public static void Remove(IFieldHittable? h)
    {
        if (h != null) List.Remove(h);
    }
}
