using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Auras;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Auras;

/// <summary>Draws the lights of an aura: a glow and stars behind the hero, and a shine on the weapon that he holds.</summary>
internal sealed class AuraLights : Drawable
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const int BehindHeroOrder = -500;
    private const int GlowPartOfDrawable = 0, ShinePartOfDrawable = 1;

    private readonly RigView rig;
    private readonly RigNode heldItem;
    private readonly WeaponAuraParticles aura;
    private float pulseBrightness = 1;

    public AuraLights(RigView rig, RigNode item, WeaponAuraParticles aura)
    {
        (this.rig, this.heldItem, this.aura) = (rig, item, aura);
        Material = Material.Additive;
    }

    public AuraBlade Blade { get; set; }

    public override Rect LocalBounds => rig.LocalBounds;

    protected override void AddTo(SortList list)
    {
        // The lights are close to the hero, so they are visible when his figure is.
        if (IsHidden || !list.IsVisible(rig.Bounds)) return;
        // Some auras flicker in each frame. Keep the last brightness while the game is paused.
        if (Clock.DeltaSeconds > 0) pulseBrightness = aura.Pulse;
        var groundY = Object.WorldPosition.Y;
        list.Add(this, BehindHeroOrder, groundY, GlowPartOfDrawable);
        // Draw the shine directly after the held item. If it has an DrawOrderOverride, that replaces the order from the animation.
        var heldItemOrder = heldItem.DrawOrderOverride ?? heldItem.DrawOrder;
        list.Add(this, heldItemOrder + 1, groundY, ShinePartOfDrawable);
    }

    protected override void Draw(DrawList list, int part)
    {
        if (aura.Current is not { } kind) return;
        var strength = kind.GlowOpacity * pulseBrightness;
        if (part == ShinePartOfDrawable) DrawShineOnItem(list, strength);
        else DrawGlowAndStarsBehindBlade(list, strength);
    }

    private void DrawShineOnItem(DrawList list, float strength)
    {
        if (heldItem.Sprite is { } sprite) list.DrawSprite(sprite, rig.ToWorld(heldItem), aura.GlowColor.Fade(strength * 0.55f * Color.A));
    }

    private void DrawGlowAndStarsBehindBlade(DrawList list, float strength)
    {
        const float Width = 30 / PxPerCell;
        var length = Vector2.Distance(Blade.Hilt, Blade.Tip) * 1.35f + Width;
        var color = aura.GlowColor.Fade(Math.Clamp(strength * 1.1f, 0, 1));
        AuraBlade.DrawGlow(list, FxSprites.SoftGlow, Blade.Middle, new Vector2(length, Width), Blade.Angle, color);
        Blade.DrawOrbitingStars(list, aura, isInFront: false);
    }
}
