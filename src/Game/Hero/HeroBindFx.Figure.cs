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

    /// <summary>Parts of the figure, and sprites that hang on it.</summary>
    private readonly Dictionary<object, Tint> tinted = [];
    private readonly List<SpriteView> held = [];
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
        for (var i = 0; i < rig.Nodes.Count; i++) Freeze(rig.Nodes[i], rig.Nodes[i].Name);
        held.Clear();
        visual!.GetAllInSelfOrChildren(held);
        foreach (var view in held) Freeze(view, view.Object.Name);
    }

    private void Freeze(object part, string name)
    {
        if (name == "Shadow") return;
        // What somebody else painted meanwhile, a flash, is its own colour from now on.
        var now = ColorOf(part);
        var own = tinted.TryGetValue(part, out var known) && Near(now, known.Shown) ? known.Own : now;
        var cold = (own * IceTint).WithAlpha(now.A);
        tinted[part] = new Tint(own, cold);
        Paint(part, cold);
    }

    private void Thaw()
    {
        if (!frozenAnim) return;
        frozenAnim = false;
        if (rig!.Speed == 0) rig.Speed = animSpeed;
        foreach (var (part, tint) in tinted)
            if (ColorOf(part) is var now && Near(now, tint.Shown)) Paint(part, tint.Own.WithAlpha(now.A));
        tinted.Clear();
    }

    private static Color ColorOf(object part) => part is RigNode node ? node.Color : ((SpriteView)part).Color;

    private static void Paint(object part, Color color)
    {
        if (part is RigNode node) node.Color = color;
        else ((SpriteView)part).Color = color;
    }

    private static bool Near(Color a, Color b) =>
        MathF.Abs(a.R - b.R) <= Same && MathF.Abs(a.G - b.G) <= Same && MathF.Abs(a.B - b.B) <= Same;

    private readonly record struct Tint(Color Own, Color Shown);
}
