using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Creates a cloud of spores where the attack hit.</summary>
public sealed class MushroomPower : SwingPower
{
    protected override void Trigger(Vector2 target)
    {
        SporeClouds.Spawn(target, PowerRangeCells, PowerSeconds, GetDamage(PowerStrength));
        GameSfx.Play("splat");
    }
}
