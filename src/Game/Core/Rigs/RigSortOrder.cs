using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>
/// Gives each part of a rig its own drawing order. Parts for which the artist chose the same order are then drawn in the order of the tree.
/// This happens in every frame, because clips may change the orders.
/// </summary>
public sealed class RigSortOrder : Component
{
    /// <summary>Distance between the final drawing orders of two parts whose own orders differ by 1.</summary>
    public const int Step = 64;

    private readonly List<RigNode> parts = [];

    protected override int UpdateOrder => UpdateOrders.RigPartDrawOrder;

    /// <summary>Finds all parts with a sprite below this object. Leaves out nested groups, which sort their own parts.</summary>
    public void Collect()
    {
        parts.Clear();
        var views = new List<RigView>();
        Object.GetAllInSelfOrChildren(views);
        var group = Object.GetInSelfOrParents<SortGroup>();
        foreach (var view in views)
            if (view.Object.GetInSelfOrParents<SortGroup>() == group) parts.AddRange(view.Player.Nodes.Where(n => n.HasSprite));
        // OnLateUpdate adds the index of each part to its order times "Step". Warn as soon as one more part wouldn't fit: its index would reach into
        // the next order, so it could cover parts that must be in front of it.
        if (parts.Count >= Step)
            Log.Warn($"[RigSortOrder] 그림이 {parts.Count}개라 계층 번호가 순서 간격({Step})을 넘습니다. {Object.Name}");
    }

    /// <summary>Call this after copying a figure. It gives the copy the same pose, which includes the drawing orders of the parts.</summary>
    public static void FixCopy(SceneObject source, SceneObject copy)
    {
        if (source.Get<RigSortOrder>() is not { parts.Count: > 0 } || copy.Get<RigSortOrder>() is not { } sort) return;
        if (source.GetInSelfOrChildren<RigView>() is { } from && copy.GetInSelfOrChildren<RigView>() is { } to) to.Player.CopyPoseFrom(from.Player);
        sort.Collect();
    }

    protected override void OnCreated() => Collect();

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < parts.Count; i++) parts[i].DrawOrderOverride = parts[i].DrawOrder * Step + i;
    }
}
