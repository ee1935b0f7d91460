namespace Lampwarren.Game.Field;

/// <summary>A monster or a boss: it has hit points and fights the hero.</summary>
public interface IEnemy
{
    /// <summary>Position on the ground.</summary>
    Vector2 Position { get; }

    /// <summary>Radius on the ground. All sizes are in cells.</summary>
    float Radius { get; }

    float Height { get; }

    /// <summary>Height above the ground at which hits are shown and shots aim.</summary>
    float AimPointHeight { get; }

    bool CanBeHit { get; }

    bool IsBoss { get; }

    void TakeDamage(in DamageInfo damage);

    /// <summary>Stops a monster for this many seconds. A boss only becomes slower for a while.</summary>
    void FreezeFor(float seconds);

    /// <summary>Slows the enemy for a moment. A lantern's light calls this in each frame while the enemy is in it.</summary>
    void SlowInAura(float moveMul, float atkMul);

    /// <summary>Stuns a monster. Bosses ignore it.</summary>
    void StunFor(float seconds)
    {
    }

    /// <summary>Slows a monster. Bosses ignore it.</summary>
    void SlowFor(float seconds)
    {
    }
}
