/*
 * Gives the hero health for critical hits and shows only what he really gained.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Heals the hero at each critical hit, by a share of the damage.</summary>
public sealed class RosePower : LanternPower
{
    private static readonly Color HealEffectColor = Color.FromBytes(255, 138, 176);

    public override void OnHit(IEnemy enemy, int damage, bool isCritical)
    {
        if (!isCritical || Owner.Health is not { } health) return;
        var hpBefore = health.Hp;
        var healedShareOfDamage = PowerStrength;
        // Heals at least 1 point: a share of 0.1 of 4 damage is 0.4, which rounds to 0.
        health.HealPoints(Math.Max(1, MathF.Round(healedShareOfDamage * damage)));
        var gainedHp = health.Hp - hpBefore;
        // When Hp didn't rise, this effect is left out, but the petals still fly.
        if (gainedHp > 0) HealFx.Play(HeroFeet, HealEffectColor, gainedHp);
        LanternFx.Get()?.Scatter(LanternSprites.Petal, HeroChest + new Vector2(0, 0.2f),
            count: 7, size: 0.16f, speed: 1.6f, gravity: 3.2f, duration: 0.8f, Color.White);
    }
}
