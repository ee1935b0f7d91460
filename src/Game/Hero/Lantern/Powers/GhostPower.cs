using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>
/// When the hero has neither fought nor dug for a while, his next hit becomes an ambush: a critical hit with more damage. From
/// that moment, monsters can't see him for some seconds. In a boss fight, he gets the ambush but stays visible.
/// </summary>
public sealed class GhostPower : LanternPower
{
    private const float HideSeconds = 8;
    private const float HiddenOpacity = 0.38f;
    private const float WispScale = 1.4f, GlowSizePerWispSize = 2.4f;

    private static readonly Color WispColor = new(0.78f, 0.85f, 1);

    /// <summary>Everything that belongs to the hero's figure, also his staff and the shine of his blade.</summary>
    private readonly List<Drawable> heroDrawables = [];
    private float idleTime, hideTimeLeft;
    private bool isAmbushReady, wasHiddenInLastFrame;

    public override bool IsHidingHero => hideTimeLeft > 0;

    public override bool IsAmbushReady => isAmbushReady;

    private float IdleSecondsNeeded => PowerSeconds;

    public override void Update(float dt)
    {
        // An action of the hero makes him visible, but he keeps an ambush that is ready.
        if (IsHeroDown || Owner.Combat is { IsActive: true } || Owner.Miner is { IsActive: true }) RevealHeroAndResetIdleTime();
        else idleTime += dt;
        if (idleTime >= IdleSecondsNeeded && !isAmbushReady)
        {
            isAmbushReady = true;
            if (!BossFight.Fighting)
            {
                hideTimeLeft = HideSeconds;
                GameSfx.Play("blinkOut", volume: 0.9f);
            }
        }
        if (hideTimeLeft <= 0) return;
        hideTimeLeft -= dt;
        // A boss fight that begins makes a hidden hero visible at once.
        if (hideTimeLeft <= 0 || BossFight.Fighting) RevealHeroAndResetIdleTime();
    }

    public override void OnAttack(Vector2 target)
    {
        isAmbushReady = false;
        idleTime = 0;
    }

    // Casting a spell doesn't use the ambush yet. UseUpAmbushBonus is called when the spell hits.
    public override void OnSpellCast(Vector2 target) => idleTime = 0;

    public override void UseUpAmbushBonus() => isAmbushReady = false;

    public override void OnHurt() => RevealHeroAndResetIdleTime();

    public override void ModifyHit(ref bool isCritical, ref float criticalFactor)
    {
        if (!isAmbushReady) return;
        isCritical = true;
        criticalFactor += PowerStrength;
    }

    /// <summary>Draws pale lights that rise around a hero who is hidden or ready for an ambush.</summary>
    public override void DrawEffectsOnHero(LanternFx fx)
    {
        if (!IsHidingHero && !isAmbushReady) return;
        var time = Clock.Time;
        for (var i = 0; i < 5; i++)
        {
            var rise = time.GetCycleProgress(cyclesPerSecond: 0.6f, i / 5f);
            // The glow shrinks from 0.44 to 0.24 cells while it rises.
            var size = ((1 - rise) * 0.06f + 0.07f) * WispScale * GlowSizePerWispSize;
            fx.Put(LanternSprites.Glow, HeroFeet + new Vector2(0.35f * time.GetWave(radiansPerSecond: 1, 2.3f * i), 0.25f + 1.15f * rise), size, size,
                WispColor.WithAlpha(0.5f * (1 - rise)), DrawOrders.LanternEffectsOnHero + 3, isAdditive: true);
        }
    }

    public override void UpdateHeroLook()
    {
        var isHidden = HeroLanternPower.Stealth;
        if (isHidden || wasHiddenInLastFrame) SetHeroOpacity(isHidden ? HiddenOpacity + 0.06f * Clock.Time.GetWave(4) : 1);
        wasHiddenInLastFrame = isHidden;
    }

    public override void OnTakenOff() => SetHeroOpacity(1);

    private void SetHeroOpacity(float opacity)
    {
        heroDrawables.Clear();
        Owner.Object.Find("Visual")?.GetAllInSelfOrChildren(heroDrawables);
        foreach (var drawable in heroDrawables) drawable.Color = drawable.Color.WithAlpha(opacity);
    }

    private void RevealHeroAndResetIdleTime() => (idleTime, hideTimeLeft) = (0, 0);
}
