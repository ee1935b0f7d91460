using Lampwarren.Content.Bosses;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.Bosses.Twins;

/// <summary>The visible body of a twin. It stands among the figures, and is told in each frame where.</summary>
internal sealed class RigActor
{
    private readonly SceneObject root;
    private readonly RigView? view;
    private readonly RigFlash? flash;
    private readonly Boss? boss;

    public RigActor(string rig, SceneObject parent)
    {
        root = new SceneObject("Twin", parent);
        root.Add<SortGroup>(static g => g.Order = DrawOrders.Figures);
        boss = Content.Bosses.Bosses.OfRig(rig);
        if (boss == null) return;
        var player = new RigPlayer(boss.Rig, RigSkins.GetBoss(boss));
        player.Play("Idle");
        view = new SceneObject("Flip", root).Add<RigView>(v => v.Player = player);
        flash = new RigFlash(view);
    }

    /// <param name="name">"Idle" where it has no such motion.</param>
    /// <param name="speed">1 is as it was drawn.</param>
    /// <param name="restart">From its beginning.</param>
    public void Play(string name, float speed, bool restart)
    {
        if (view == null) return;
        if (restart) view.Player.Play(boss!.Rig.Has(name) ? name : "Idle");
        view.Player.Speed = speed;
    }

    public void SetRage(bool on)
    {
        if (view != null) view.Player.Skin = RigSkins.GetBoss(boss!, on);
    }

    /// <param name="foot">Its point on the ground, in the world.</param>
    /// <param name="z">How far it is above it.</param>
    /// <param name="heightU">How tall it is.</param>
    /// <param name="face">−1 looks left, 1 right.</param>
    /// <param name="alpha">How much of it is to be seen.</param>
    /// <param name="white">How strongly it flashes.</param>
    /// <param name="red">The same.</param>
    /// <param name="see">It stands before the hero.</param>
    public void Place(Vector2 foot, float z, float heightU, int face, float alpha, float white, float red, bool see)
    {
        root.IsActive = alpha > 0;
        if (view == null || alpha <= 0) return;
        root.WorldPosition = foot;
        var size = heightU / boss!.HeightUnits;
        view.Object.Position = new Vector2(0, z);
        view.Object.Scale = new Vector2(size * face * boss.Facing, size);
        flash!.Apply(alpha, white, red, see);
    }
}
