using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

// What a binding does to the hero's own picture: it shakes, and in ice it stands still and turns blue.
public sealed partial class HeroBindFx
{
    /// <summary>A colour this near to the tinted one is still ours.</summary>
    private const float SameColorTolerance = 0.002f;

    private static readonly Color IceTint = new(0.74f, 0.9f, 1);

    /// <summary>Parts of the figure, and sprites that hang on it.</summary>
    private readonly Dictionary<object, PartColors> tintedParts = [];
    private readonly List<SpriteView> attachedSprites = [];
    private SceneObject? visual;
    private RigPlayer? rig;
    private Vector2 restPosition;
    private float animationSpeed = 1;
    private bool isShaking, isAnimationFrozen;

    private void ShakeFigure(float offsetX)
    {
        if (visual == null) return;
        if (!isShaking) restPosition = visual.Position;
        isShaking = true;
        visual.Position = restPosition + new Vector2(offsetX, 0);
    }

    private void StopShake()
    {
        if (!isShaking) return;
        isShaking = false;
        visual!.Position = restPosition;
    }

    private void Freeze()
    {
        if (rig == null) return;
        if (rig.Speed != 0) animationSpeed = rig.Speed;
        rig.Speed = 0;
        isAnimationFrozen = true;
        for (var i = 0; i < rig.Nodes.Count; i++) Freeze(rig.Nodes[i], rig.Nodes[i].Name);
        attachedSprites.Clear();
        visual!.GetAllInSelfOrChildren(attachedSprites);
        foreach (var view in attachedSprites) Freeze(view, view.Object.Name);
    }

    private void Freeze(object part, string name)
    {
        if (name == "Shadow") return;
        // What somebody else painted meanwhile, a flash, is its own colour from now on.
        var now = GetColor(part);
        var own = tintedParts.TryGetValue(part, out var known) && IsSameColor(now, known.Shown) ? known.Own : now;
        var cold = (own * IceTint).WithAlpha(now.A);
        tintedParts[part] = new PartColors(own, cold);
        Paint(part, cold);
    }

    private void Thaw()
    {
        if (!isAnimationFrozen) return;
        isAnimationFrozen = false;
        if (rig!.Speed == 0) rig.Speed = animationSpeed;
        foreach (var (part, tint) in tintedParts)
            if (GetColor(part) is var now && IsSameColor(now, tint.Shown)) Paint(part, tint.Own.WithAlpha(now.A));
        tintedParts.Clear();
    }

    private static Color GetColor(object part) => part is RigNode node ? node.Color : ((SpriteView)part).Color;

    private static void Paint(object part, Color color)
    {
        if (part is RigNode node) node.Color = color;
        else ((SpriteView)part).Color = color;
    }

    private static bool IsSameColor(Color a, Color b) =>
        MathF.Abs(a.R - b.R) <= SameColorTolerance && MathF.Abs(a.G - b.G) <= SameColorTolerance && MathF.Abs(a.B - b.B) <= SameColorTolerance;

    private readonly record struct PartColors(Color Own, Color Shown);
}
