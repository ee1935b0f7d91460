using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>
/// Marks the area on the ground that an attack is going to hit. A disc grows inside a ring, and the attack hits when the disc fills the
/// ring. Each attacker creates its own warning and calls one of the Show methods in every frame.
/// </summary>
public sealed class GroundWarn : Component
{
    /// <summary>Draw order of the warning's lowest sprite. The two sprites above it have the next two numbers.</summary>
    public const int Order = DrawOrders.GroundWarnings;

    private static readonly Color DiscInBlinkingRingColor = Color.FromBytes(255, 60, 60), BlinkingRingColor = Color.FromBytes(255, 90, 90),
        BlinkingRingPaleColor = Color.FromBytes(255, 176, 160);
    private static readonly Color AreaColor = Color.FromBytes(255, 50, 40).WithAlpha(0.22f),
        DiscInSteadyRingColor = Color.FromBytes(255, 60, 40).WithAlpha(0.4f), SteadyRingColor = Color.FromBytes(255, 80, 64);

    private SpriteView areaDisc = null!, fillingDisc = null!, ring = null!;

    /// <summary>Creates a warning that is hidden until a Show method is called.</summary>
    public static GroundWarn Create(SceneObject? parent)
    {
        var made = new SceneObject("GroundWarn") { IsActive = false };
        var warn = made.Add<GroundWarn>();
        warn.areaDisc = warn.AddSprite("Fill", Order);
        warn.fillingDisc = warn.AddSprite("Grow", Order + 1);
        warn.ring = warn.AddSprite("Ring", Order + 2);
        made.SetParent(parent ?? SceneTree.SceneRoot);
        return warn;
    }

    public void Hide() => Object.IsActive = false;

    /// <summary>Shows the area as a growing disc in a blinking ring.</summary>
    /// <param name="progress">0 at the beginning of the warning, 1 when the attack hits.</param>
    public void ShowPixel(Vector2 position, float radiusPx, float progress)
    {
        ShowAt(position);
        areaDisc.IsEnabled = false;
        ShowDisc(fillingDisc, radiusPx * progress, DiscInBlinkingRingColor.WithAlpha(0.12f + 0.2f * progress));
        ring.IsEnabled = true;
        RangeRings.Apply(ring, radiusPx);
        var paleColor = IsGroundGlowingRed ? Color.White : BlinkingRingPaleColor;
        ring.Color = Clock.Time.CountCycles(10) % 2 == 1 ? BlinkingRingColor : paleColor;
    }

    /// <summary>Shows the area of an elite's skill as a growing disc in a steady ring. The whole area is tinted from the beginning.</summary>
    public void ShowSmooth(Vector2 position, float radiusPx, float progress)
    {
        ShowAt(position);
        ShowDisc(areaDisc, radiusPx, AreaColor);
        ShowDisc(fillingDisc, radiusPx * progress, DiscInSteadyRingColor);
        // An earlier call of ShowPixel may have left a shader on the ring. Here, the ring is an ordinary sprite without a shader.
        RangeRings.Release(ring);
        ring.IsEnabled = true;
        ring.Sprite = PixelSprites.RingLine;
        ring.Color = IsGroundGlowingRed ? Color.White : SteadyRingColor;
        ring.Object.Scale = GetGroundScale(radiusPx);
    }

    /// <summary>A heat wave makes the ground glow red. Warnings are then more opaque and have a white ring.</summary>
    private static bool IsGroundGlowingRed => GameField.Instance is { Hazards.Wave: "heat" };

    private static Vector2 GetGroundScale(float radiusPx) => new Vector2(1, GameUnits.GroundYScale) * (2 * radiusPx / GameUnits.HtmlCellPx);

    private static void ShowDisc(SpriteView disc, float radiusPx, Color color)
    {
        disc.IsEnabled = true;
        disc.Sprite = PixelSprites.Disc;
        disc.Color = IsGroundGlowingRed ? color.WithAlpha(2 * color.A) : color;
        disc.Object.Scale = GetGroundScale(radiusPx);
    }

    private SpriteView AddSprite(string name, int order) => new SceneObject(name, Object).Add<SpriteView>(s => s.DrawOrder = order);

    private void ShowAt(Vector2 position)
    {
        Object.IsActive = true;
        Object.WorldPosition = position;
    }
}
