using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

// What a binding does to the hero's own picture: it shakes, and in ice it stands still and turns blue.
public sealed partial class HeroBindFx
{
    /// <summary>A colour this near to the tinted one is still ours.</summary>
    private const float Same = 0.002f;

    private static readonly Color IceTint = new(0.74f, 0.9f, 1);

    private readonly Dictionary<RigNode, Tint> tinted = [];
    private SceneObject? visual;
    private RigPlayer? rig;
    private Vector2 visualBase;
    private float animSpeed = 1;
    private bool shaking, frozenAnim;

    private void Shake(float dx)
    {
        if (visual == null) return;
        if (!shaking) visualBase = visual.Position;
        shaking = true;
        visual.Position = visualBase + new Vector2(dx, 0);
    }

    private void StopShake()
    {
        if (!shaking) return;
        shaking = false;
        visual!.Position = visualBase;
    }

    private void Freeze()
    {
        if (rig == null) return;
        if (rig.Speed != 0) animSpeed = rig.Speed;
        rig.Speed = 0;
        frozenAnim = true;
        for (var i = 0; i < rig.Nodes.Count; i++)
        {
            var part = rig.Nodes[i];
            if (part.Name == "Shadow") continue;
            // What somebody else painted meanwhile, a flash, is its own colour from now on.
            var own = tinted.TryGetValue(part, out var known) && Near(part.Color, known.Shown) ? known.Own : part.Color;
            var shownAs = (own * IceTint).WithAlpha(part.Color.A);
            tinted[part] = new Tint(own, shownAs);
            part.Color = shownAs;
        }
    }

    private void Thaw()
    {
        if (!frozenAnim) return;
        frozenAnim = false;
        if (rig!.Speed == 0) rig.Speed = animSpeed;
        foreach (var (part, tint) in tinted)
            if (Near(part.Color, tint.Shown)) part.Color = tint.Own.WithAlpha(part.Color.A);
        tinted.Clear();
    }

    private static bool Near(Color a, Color b) =>
        MathF.Abs(a.R - b.R) <= Same && MathF.Abs(a.G - b.G) <= Same && MathF.Abs(a.B - b.B) <= Same;

    private readonly record struct Tint(Color Own, Color Shown);
}
