using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>
/// Spreads the drawing orders of a rig's parts, so that parts of equal order keep their places in the tree and orders
/// changed by a clip are followed.
/// </summary>
public sealed class RigSortOrder : Component
{
    public const int Step = 64;

    private readonly List<RigNode> renderers = [];

    protected override int ScriptOrder => ScriptOrders.RigSort;

    /// <summary>Takes all picture parts below this object that belong to the same sorting group.</summary>
    public void Collect()
    {
        renderers.Clear();
        var views = new List<RigView>();
        Object.GetAllInSelfOrChildren(views);
        var group = Object.GetInSelfOrParents<SortGroup>();
        foreach (var view in views)
            if (view.Object.GetInSelfOrParents<SortGroup>() == group) renderers.AddRange(view.Player.Nodes.Where(n => n.HasSprite));
        if (renderers.Count >= Step)
            Log.Warn($"[RigSortOrder] 그림이 {renderers.Count}개라 계층 번호가 순서 간격({Step})을 넘습니다. {Object.Name}");
    }

    /// <summary>Gives a copied figure the pose, and with it the orders, of its source.</summary>
    public static void FixCopy(SceneObject source, SceneObject copy)
    {
        if (source.Get<RigSortOrder>() is not { renderers.Count: > 0 } || copy.Get<RigSortOrder>() is not { } sort) return;
        if (source.GetInSelfOrChildren<RigView>() is { } from && copy.GetInSelfOrChildren<RigView>() is { } to) to.Player.CopyPose(from.Player);
        sort.Collect();
    }

    protected override void OnCreated() => Collect();

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < renderers.Count; i++) renderers[i].SortingOrder = renderers[i].Order * Step + i;
    }
}
