namespace Lampwarren.Game.Hero.Staff;

/// <summary>A spell that is being cast. Positions are in design pixels.</summary>
public sealed class SpellCast
{
    public required Spell Spell { get; init; }

    /// <summary>The hero's attack value.</summary>
    public required int Attack { get; init; }

    /// <summary>The enemy or nest that the spell aims at.</summary>
    public required object Target { get; init; }

    /// <summary>Last known position of the target's body.</summary>
    public Vector2 AimPoint;
    /// <summary>Last known position of the target's feet.</summary>
    public Vector2 TargetFeet;

    /// <summary>Where spells leave the staff.</summary>
    public Vector2 StaffTip;
    public bool IsTipKnown;

    /// <summary>Seconds since the cast began.</summary>
    public float Time;
    /// <summary>The value of <see cref="Time"/> in the previous frame.</summary>
    public float PreviousTime;

    /// <summary>Time that has passed since a continuous stream emitted its last particle, in seconds.</summary>
    public float UnusedStreamTime;

    public bool IsDone;

    /// <summary>Returns whether the cast has reached this time in the current frame.</summary>
    public bool HasJustReached(float time) => PreviousTime < time && time <= Time;
}
