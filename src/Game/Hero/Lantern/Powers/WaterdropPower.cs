using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Sends out a wave in all directions that damages the enemies around the hero.</summary>
public sealed class WaterdropPower : SwingPower
{
    private static readonly Color WaveColor = Color.FromBytes(109, 202, 255), DamageNumberColor = Color.FromBytes(154, 220, 255);

    protected override void Trigger(Vector2 target)
    {
        LanternFx.Get()?.Wave(HeroFeet, PowerRangeCells, WaveColor, duration: 0.55f);
        HitEnemiesAround(HeroFeet, PowerRangeCells, GetDamage(PowerStrength), knockback: 0.8f, DamageNumberColor);
        GameSfx.Play("ringPulse", volume: 1.1f);
    }
}
