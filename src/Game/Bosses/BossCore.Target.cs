using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// The boss as a target of the hero's attacks, spells and powers.
public sealed partial class BossCore : IEnemy
{
    // Frost doesn't freeze a boss. It slows the boss down to a share of its normal speed for a while.
    private const float FrostSlowdownSeconds = 2;
    private const float FrostSpeedShare = 0.6f;
    private const float SlowedByHeroAuraSeconds = 0.15f;

    /// <summary>Middle of the body, also while the boss jumps. Pets aim their stars at it.</summary>
    public Vector2 Chest => ArenaToWorld(new(X, Y + Z + 0.45f * Def.Height));

    Vector2 IEnemy.Position => HitPos;
    float IEnemy.Radius => HitRadius;
    float IEnemy.Height => 1.8f;
    float IEnemy.AimPointHeight => 0.8f;
    bool IEnemy.CanBeHit => CanHit;
    bool IEnemy.IsBoss => true;

    void IEnemy.TakeDamage(in DamageInfo damage)
    {
        if (damage.IsWeaponHit) HitRolled(damage.Amount, damage.IsHeavyHit, damage.IsCritical);
        else Damage(damage.Amount, damage.IsHeavyHit && !damage.IsMinorHit, damage.IsCritical, damage.IsMinorHit, damage.DamageNumberColor);
    }

    void IEnemy.FreezeFor(float seconds) => LanternSlow(FrostSlowdownSeconds, FrostSpeedShare);

    void IEnemy.SlowInAura(float moveMul, float atkMul) => LanternSlow(SlowedByHeroAuraSeconds, atkMul);
}
