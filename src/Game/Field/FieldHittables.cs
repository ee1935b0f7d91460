using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Field;

/// <summary>Everything but enemies that the hero can hit. A hit may remove its target from the list, so loop from the last one to the first.</summary>
public static class FieldHittables
{
    private static readonly List<IFieldHittable> List = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(List.Clear);

    /// <summary>All things that can be hit, in the order in which they were added.</summary>
    public static IReadOnlyList<IFieldHittable> All => List;

    public static void Add(IFieldHittable? hittable)
    {
        if (hittable != null && !List.Contains(hittable)) List.Add(hittable);
    }

    public static void Remove(IFieldHittable? hittable)
    {
        if (hittable != null) List.Remove(hittable);
    }
}
