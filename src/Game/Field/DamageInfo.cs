using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Field;

/// <summary>The damage of one hit to an enemy.</summary>
/// <param name="Amount">Hit points that the enemy loses.</param>
/// <param name="From">Position from which the hit comes. Monsters are pushed away from it.</param>
public readonly record struct DamageInfo(int Amount, Vector2 From)
{
    /// <summary>True for a heavy hit. Its damage number is shown larger, and it pushes monsters farther.</summary>
    public bool IsHeavyHit { get; init; }

    /// <summary>True when the damage number is shown as a critical one.</summary>
    public bool IsCritical { get; init; }

    /// <summary>True when the hero hits with his own weapon. Only then, a heavy or critical hit shakes the view in a boss fight.</summary>
    public bool IsWeaponHit { get; init; }

    /// <summary>True for a hit by the hero's lantern, or a small hit of a spell. On a boss, such a hit sounds softer and is never heavy.</summary>
    public bool IsMinorHit { get; init; }

    /// <summary>Strength with which a monster is pushed away; 1 is usual.</summary>
    public float KnockbackStrength { get; init; }

    /// <summary>Colour of the damage number, for special kinds of damage. Null uses the ordinary colours.</summary>
    public Color? DamageNumberColor { get; init; }
}
