using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>
/// Draws any number of copies of one rig, anew in every frame: call <see cref="Begin"/>, then <see cref="Draw"/> for each
/// copy, then <see cref="End"/>. Copies are made once and used again in the order of the calls.
/// </summary>
/// <param name="rig">Null draws nothing.</param>
/// <param name="parent">What the copies stand under; they go with it.</param>
/// <param name="state">The clip that all of them play, each from a moment of its own.</param>
public sealed class RigPool(Boss? rig, SceneObject parent, string state)
{
    private readonly List<(RigView View, SortGroup Group)> items = [];
    private int used;

    public void Begin() => used = 0;

    /// <param name="ground">Where it stands in the world.</param>
    /// <param name="lift">How far it is above the ground.</param>
    /// <param name="heightU">How tall it is, in world units.</param>
    /// <param name="faceRight">It looks right rather than left, whichever way it is painted.</param>
    /// <param name="alpha">Of the whole copy.</param>
    /// <param name="tint">Its alpha doesn't count.</param>
    public void Draw(Vector2 ground, float lift, float heightU, bool faceRight, float alpha = 1, Color? tint = null)
    {
        if (rig == null) return;
        if (used == items.Count) items.Add(Make(rig));
        var (view, group) = items[used++];
        group.ForwardOffset = lift > 0 && GameField.Instance?.World is { } world ? FieldDepth.Flying(world, ground) : 0;
        var size = heightU / rig.HeightUnits;
        view.Object.Parent!.IsActive = true;
        view.Object.Parent.WorldPosition = ground;
        view.Object.Position = new Vector2(0, lift);
        view.Object.Scale = new Vector2(faceRight == rig.Facing > 0 ? size : -size, size);
        view.Color = (tint ?? Color.White).WithAlpha(alpha);
    }

    /// <summary>Hides the copies that weren't drawn.</summary>
    public void End()
    {
        for (var i = used; i < items.Count; i++) items[i].View.Object.Parent!.IsActive = false;
    }

    private (RigView View, SortGroup Group) Make(Boss boss)
    {
        var root = new SceneObject("PoolRig", parent);
        var group = root.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
        player.Play(boss.Rig.Has(state) ? state : "Idle", Rand.Looks.NextShare);
        return (new SceneObject("Flip", root).Add<RigView>(v => v.Player = player), group);
    }
}
