using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

// Changes the hero's own figure while he is bound: it shakes, and in ice it stops moving and turns blue.
public sealed partial class HeroBindFx
{
    /// <summary>Two colours count as the same up to this difference in each channel.</summary>
    private const float SameColorTolerance = 0.002f;

    private static readonly Color IceTint = new(0.74f, 0.9f, 1);

    /// <summary>Everything that is tinted blue now (parts of the rig and attached sprites), with its colours.</summary>
    private readonly Dictionary<object, PartColors> tintedParts = [];
    private readonly List<SpriteView> attachedSprites = [];
    private SceneObject? visual;
    private RigPlayer? rig;
    private Vector2 positionBeforeShaking;
    private float animationSpeedBeforeFreezing = 1;
    private bool isShaking, isAnimationFrozen;

    private void ShakeFigure(float offsetX)
    {
        if (visual == null) return;
        if (!isShaking) positionBeforeShaking = visual.Position;
        isShaking = true;
        visual.Position = positionBeforeShaking + new Vector2(offsetX, 0);
    }

    private void StopShake()
    {
        if (!isShaking) return;
        isShaking = false;
        visual!.Position = positionBeforeShaking;
    }

    private void ShowHeroAsFrozen()
    {
        if (rig == null) return;
        // This method runs in each frame. In the first one, remember the speed, because it is 0 from then on.
        if (rig.SpeedFactor != 0) animationSpeedBeforeFreezing = rig.SpeedFactor;
        rig.SpeedFactor = 0;
        isAnimationFrozen = true;
        for (var i = 0; i < rig.Nodes.Count; i++) TintBlue(rig.Nodes[i], rig.Nodes[i].Name);
        attachedSprites.Clear();
        visual!.GetAllInSelfOrChildren(attachedSprites);
        foreach (var view in attachedSprites) TintBlue(view, view.Object.Name);
    }

    private void TintBlue(object part, string partName)
    {
        if (partName == "Shadow") return;
        var now = GetColor(part);
        // If other code has changed the colour since the last frame, for example for a flash, that colour is the new original.
        var isStillTinted = tintedParts.TryGetValue(part, out var known) && IsSameColor(now, known.Tinted);
        var original = isStillTinted ? known.Original : now;
        var tinted = (original * IceTint).WithAlpha(now.A);
        tintedParts[part] = new PartColors(original, tinted);
        SetColor(part, tinted);
    }

    private void Thaw()
    {
        if (!isAnimationFrozen) return;
        isAnimationFrozen = false;
        // Don't replace a speed that other code has set meanwhile.
        if (rig!.SpeedFactor == 0) rig.SpeedFactor = animationSpeedBeforeFreezing;
        foreach (var (part, colors) in tintedParts)
        {
            var now = GetColor(part);
            // If other code has changed the colour since the last frame, leave it.
            if (IsSameColor(now, colors.Tinted)) SetColor(part, colors.Original.WithAlpha(now.A));
        }
        tintedParts.Clear();
    }

    private static Color GetColor(object part) => part is RigNode node ? node.Color : ((SpriteView)part).Color;

    private static void SetColor(object part, Color color)
    {
        if (part is RigNode node) node.Color = color;
        else ((SpriteView)part).Color = color;
    }

    private static bool IsSameColor(Color a, Color b) =>
        MathF.Abs(a.R - b.R) <= SameColorTolerance && MathF.Abs(a.G - b.G) <= SameColorTolerance && MathF.Abs(a.B - b.B) <= SameColorTolerance;

    private readonly record struct PartColors(Color Original, Color Tinted);
}
