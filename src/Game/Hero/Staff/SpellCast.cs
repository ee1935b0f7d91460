namespace Lampwarren.Game.Hero.Staff;

/// <summary>A spell that is being cast. Positions are in design pixels.</summary>
public sealed class SpellCast
{
    public required Spell Spell { get; init; }

    /// <summary>The hero's attack value.</summary>
    public required int AttackValue { get; init; }

    /// <summary>The enemy or nest that the spell aims at.</summary>
    public required object Target { get; init; }

    /// <summary>Last known position of the target's body.</summary>
    public Vector2 AimPoint;
    /// <summary>Last known position of the target's feet.</summary>
    public Vector2 TargetFeet;

    /// <summary>Where spells leave the staff.</summary>
    public Vector2 StaffTip;
    /// <summary>False as long as the hero's figure doesn't show the staff. <see cref="StaffTip"/> is then a point at his chest.</summary>
    public bool IsStaffTipKnown;

    /// <summary>Seconds since the cast began.</summary>
    public float Time;
    /// <summary>The value of <see cref="Time"/> in the previous frame.</summary>
    public float TimeAtPreviousFrame;

    /// <summary>Time that has passed since a continuous stream emitted its last particle, in seconds.</summary>
    public float SecondsSinceLastParticle;

    public bool IsDone;

    /// <summary>Returns whether the cast has reached this time in the current frame.</summary>
    public bool HasJustReached(float time) => TimeAtPreviousFrame < time && time <= Time;
}
