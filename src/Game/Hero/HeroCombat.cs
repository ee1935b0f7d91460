using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The hero's attacks, which begin by themselves when a target is in reach.</summary>
public sealed class HeroCombat : Component
{
    private static readonly StaticReset Resets = new(() => Swung = null);

    /// <summary>A swing hit a monster or a boss, at this point.</summary>
    public static event Action<HeroCombat, Vector2>? Swung;

    public int Attack { get; set; } = 10;

    /// <summary>How far the hero reaches, up to the target's edge.</summary>
    public float Range { get; set; } = 100 / 86.4f;

    public float AttackRate { get; set; } = 1;

    /// <summary>Swings in a row.</summary>
    public int Combo { get; set; } = 4;

    public float Crit { get; set; }

    public float CritDamage { get; set; } = 150;

    /// <summary>Set each frame by the lantern's powers.</summary>
    public float BonusRate { get; set; } = 1;

    /// <summary>How fast the hero walks during a swing.</summary>
    public float MoveRate => 0.7f;

    /// <summary>A swing or a cast runs.</summary>
    public bool IsActive => false;

    public bool IsCasting => false;

    /// <summary>A target is in reach.</summary>
    public bool HasTarget => FindAny(out _);

    public void Tick(float dt)
    {
    }

    public bool TryStart(int stageIndex) => false;

    public void Cancel()
    {
    }

    public bool FindAny(out Vector2 pos)
    {
        pos = Object.WorldPosition;
        return false;
    }

    /// <summary>An awake monster is close.</summary>
    public bool Fighting() => false;

    internal void TellSwung(Vector2 at) => Swung?.Invoke(this, at);
}
