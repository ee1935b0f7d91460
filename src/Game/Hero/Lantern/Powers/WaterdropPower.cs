using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>A wave runs out around the hero.</summary>
public sealed class WaterdropPower : SwingPower
{
    private static readonly Color Water = Color.FromBytes(109, 202, 255), Number = Color.FromBytes(154, 220, 255);

    protected override void Fire(Vector2 at)
    {
        LanternFx.Get()?.Wave(Feet, Row.AbRange, Water, 0.55f);
        HitAround(Feet, Row.AbRange, Damage(Row.AbValue), 0.8f, Number);
        GameSfx.Play("ringPulse", 1.1f);
    }
}
