using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Bosses.Twins;

/// <summary>Shows the figure of a twin, the bat or the dragon. Call <see cref="Place"/> in each frame.</summary>
internal sealed class RigActor
{
    private readonly SceneObject root;
    private readonly RigView? view;
    private readonly RigFlash? flash;
    private readonly Boss? boss;

    public RigActor(string rig, SceneObject parent)
    {
        root = new SceneObject("Twin", parent);
        root.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        boss = Content.Bosses.Bosses.FindByRig(rig);
        if (boss == null) return;
        var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
        player.Play("Idle");
        // Place lifts and mirrors only this child, because root has to stay at the point on the ground below the figure.
        view = new SceneObject("Flip", root).Add<RigView>(v => v.Player = player);
        flash = new RigFlash(view);
    }

    /// <param name="animation">Name of the animation. If the figure doesn't have it, "Idle" is played.</param>
    /// <param name="restart">Whether to start the animation from its beginning. Otherwise only the speed changes.</param>
    public void Play(string animation, float speed, bool restart)
    {
        if (view == null) return;
        if (restart) view.Player.Play(boss!.Rig.Has(animation) ? animation : "Idle");
        view.Player.SpeedFactor = speed;
    }

    public void SetEnraged(bool isEnraged)
    {
        if (view != null) view.Player.Skin = RigSkins.GetBoss(boss!, isEnraged);
    }

    /// <summary>Moves the figure. Lengths are world units.</summary>
    /// <param name="facing">−1 looks left, 1 looks right.</param>
    /// <param name="canCoverHero">Whether the figure may cover the hero. It is then transparent around him.</param>
    public void Place(Vector2 ground, float lift, float heightInUnits, int facing, float alpha, float whiteFlash, float redFlash, bool canCoverHero)
    {
        root.IsActive = alpha > 0;
        if (view == null || alpha <= 0) return;
        root.WorldPosition = ground;
        var size = heightInUnits / boss!.HeightInUnits;
        view.Object.Position = new Vector2(0, lift);
        // Mirror the figure if its sprites look in the other direction. A negative scale mirrors it.
        var isMirrored = facing != boss.Facing;
        view.Object.Scale = new Vector2(isMirrored ? -size : size, size);
        flash!.Apply(alpha, whiteFlash, redFlash, canCoverHero);
    }
}
