namespace Lampwarren.Game.Hero.Staff;

/// <summary>A spell that is being cast. Positions are in design pixels.</summary>
public sealed class SpellCast
{
    public required Spell Spell { get; init; }

    public required int AttackValue { get; init; }

    /// <summary>The enemy or nest that the spell aims at.</summary>
    public required object TargetEnemyOrNest { get; init; }

    /// <summary>Last known positions of the target's body and feet.</summary>
    public Vector2 AimPoint;
    public Vector2 TargetFeet;

    /// <summary>Where spells leave the staff.</summary>
    public Vector2 StaffTip;
    /// <summary>False as long as the hero's figure doesn't show the staff. <see cref="StaffTip"/> is then a point at his chest.</summary>
    public bool IsStaffTipKnown;

    /// <summary>Seconds since the cast began.</summary>
    public float Time;
    public float TimeAtPreviousFrame;
    public float SecondsSinceLastParticle;

    public bool IsDone;

    /// <summary>Returns whether the cast has reached this time in the current frame.</summary>
    public bool HasJustReached(float time) => TimeAtPreviousFrame < time && time <= Time;
}
