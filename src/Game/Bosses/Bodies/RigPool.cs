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
/// Draws many copies of one figure. In each frame, call <see cref="Begin"/>, then <see cref="Draw"/> for each copy, then
/// <see cref="End"/>. The objects of the copies are kept and used again in the next frame.
/// </summary>
/// <param name="rig">The figure. If it is null, nothing is drawn.</param>
/// <param name="parent">Parent of the copies. They are destroyed together with it.</param>
/// <param name="animation">Animation of all copies. Each copy begins at a random moment of it, so that they don't all move alike.</param>
public sealed class RigPool(Boss? rig, SceneObject parent, string animation)
{
    private readonly List<(RigView View, SortGroup Group)> copies = [];
    private int usedCount;

    public void Begin() => usedCount = 0;

    /// <summary>Draws one more copy in this frame. Lengths are world units.</summary>
    /// <param name="lift">Height above the ground.</param>
    /// <param name="tint">Colour by which the copy is multiplied. Its alpha is ignored.</param>
    public void Draw(Vector2 ground, float lift, float heightInUnits, bool faceRight, float alpha = 1, Color? tint = null)
    {
        if (rig == null) return;
        // Each call in a frame shows the next copy. If all of them are already in use, create another one.
        if (usedCount == copies.Count) copies.Add(CreateCopy(rig));
        var (view, group) = copies[usedCount++];
        // Move a flying copy forward in the drawing order, so that no wall hides a part of it.
        group.SortOffsetToFront = lift > 0 && GameField.Instance?.World is { } world ? FieldDepth.GetFlyerSortOffset(world, ground) : 0;
        var size = heightInUnits / rig.HeightInUnits;
        // The parent stays on the ground, and the figure itself is lifted above it.
        var parentOnGround = view.Object.Parent!;
        parentOnGround.IsActive = true;
        parentOnGround.WorldPosition = ground;
        view.Object.Position = new Vector2(0, lift);
        var isMirrored = faceRight != (rig.Facing > 0);
        view.Object.Scale = new Vector2(isMirrored ? -size : size, size);
        view.Color = (tint ?? Color.White).WithAlpha(alpha);
    }

    /// <summary>Hides the copies of the last frame that weren't drawn in this one.</summary>
    public void End()
    {
        for (var i = usedCount; i < copies.Count; i++) copies[i].View.Object.Parent!.IsActive = false;
    }

    private (RigView View, SortGroup Group) CreateCopy(Boss boss)
    {
        var root = new SceneObject("PoolRig", parent);
        var group = root.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
        player.Play(boss.Rig.Has(animation) ? animation : "Idle", Rand.Visuals.NextFraction);
        return (new SceneObject("Flip", root).Add<RigView>(v => v.Player = player), group);
    }
}
