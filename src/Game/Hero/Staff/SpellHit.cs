namespace Lampwarren.Game.Hero.Staff;

/// <summary>Strength and effects of a hit by a spell.</summary>
/// <param name="AttackFactor">Damage divided by the hero's attack value.</param>
public readonly record struct SpellHit(float AttackFactor)
{
    /// <summary>True for a heavy hit, with a louder sound and a shaking screen.</summary>
    public bool IsHeavyHit { get; init; }

    /// <summary>True for one of many small hits. They push enemies less, and lanterns may ignore them (see <see cref="Spell.MainHit"/>).</summary>
    public bool IsMinorHit { get; init; }

    /// <summary>True when the hit shows a ring and flying particles.</summary>
    public bool HasHitEffect { get; init; } = true;
}
