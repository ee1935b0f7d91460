using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Leaves a cloud of spores where the blow landed.</summary>
public sealed class MushroomPower : SwingPower
{
    protected override void Fire(Vector2 at)
    {
        SporeClouds.Spawn(at, Row.AbRange, Row.AbTime, Damage(Row.AbValue));
        GameSfx.Play("splat");
    }
}
