using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Something that sorts what stands at and below its object apart from the rest.</summary>
public abstract class SortScope : Component
{
    private static readonly List<Drawable> Below = [];
    private static readonly List<SortGroup> GroupsBelow = [];

    private protected SortScope()
    {
    }

    internal Members Members { get; } = new();

    protected override void OnEnabled() => Regather();

    // Those below that are still on go to the scope above.
    protected override void OnDisabled() => Regather();

    /// <summary>What stood here before finds its scope again.</summary>
    private void Regather()
    {
        Object.GetAllBelow(Below);
        Object.GetAllBelow(GroupsBelow);
        foreach (var one in Below) one.Rejoin();
        foreach (var one in GroupsBelow)
            if (one != this) one.Rejoin();
        Below.Clear();
        GroupsBelow.Clear();
    }

    /// <summary>Where something at this object belongs: the nearest scope at or above it.</summary>
    /// <param name="not">A scope doesn't stand in itself.</param>
    internal static Members Find(SceneObject? from, bool pastGroups, Component? not = null)
    {
        for (var at = from; at != null; at = at.Parent)
        {
            var all = at.Components;
            for (var i = 0; i < all.Count; i++)
                if (all[i] is SortScope { Running: true } scope && scope != not && !(pastGroups && scope is SortGroup))
                    return scope.Members;
        }
        return Members.World;
    }
}
