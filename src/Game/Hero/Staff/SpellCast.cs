namespace Lampwarren.Game.Hero.Staff;

/// <summary>A spell that is being cast. Places are design pixels.</summary>
public sealed class SpellCast
{
    public required Spell Spell { get; init; }

    /// <summary>The hero's attack.</summary>
    public required int Atk { get; init; }

    public required object Target { get; init; }

    /// <summary>Where the target's middle and feet are, or were when it was seen last.</summary>
    public Vector2 Aim, Feet;

    /// <summary>The head of the staff.</summary>
    public Vector2 Tip;
    public bool HasTip;

    /// <summary>Seconds since it began, and the same before this step.</summary>
    public float T, Prev;

    /// <summary>Time that a stream hasn't used yet.</summary>
    public float Acc;

    public bool Done;

    /// <summary>A moment passed in this step.</summary>
    public bool Crossed(float at) => Prev < at && at <= T;
}
