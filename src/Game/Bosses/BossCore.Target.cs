using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// The boss as a target of the hero's attacks, spells and powers.
public sealed partial class BossCore : IEnemy
{
    /// <summary>Frost doesn't freeze a boss: it slows the boss's time to this share, for this number of seconds.</summary>
    private const float FrostTime = 2, FrostSlow = 0.6f;

    private const float AuraSlowTime = 0.15f;

    /// <summary>Middle of the body, also while the boss jumps. Stars fly to it.</summary>
    public Vector2 Chest => Paint.U(X, Y + Z + 0.45f * Def.Height);

    Vector2 IEnemy.Position => HitPos;

    float IEnemy.Radius => HitRadius;

    float IEnemy.Height => 1.8f;

    float IEnemy.HitHeight => 0.8f;

    bool IEnemy.CanBeHit => CanHit;

    bool IEnemy.IsBoss => true;

    void IEnemy.TakeDamage(in DamageInfo damage)
    {
        if (damage.IsWeaponHit) HitRolled(damage.Amount, damage.IsHeavy, damage.IsCritical);
        else Damage(damage.Amount, damage.IsHeavy && !damage.IsMinor, damage.IsCritical, damage.IsMinor, damage.NumberColor);
    }

    void IEnemy.FreezeFor(float seconds) => LanternSlow(FrostTime, FrostSlow);

    void IEnemy.AuraSlow(float moveMul, float atkMul) => LanternSlow(AuraSlowTime, atkMul);
}
