using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// The boss as a target of the hero's attacks, spells and powers.
public sealed partial class BossCore : IFoe
{
    /// <summary>Frost doesn't freeze a boss: it slows the boss's time to this share, for this number of seconds.</summary>
    private const float FrostTime = 2, FrostSlow = 0.6f;

    private const float AuraSlowTime = 0.15f;

    /// <summary>Middle of the body, also while the boss jumps. Stars fly to it.</summary>
    public Vector2 Chest => Paint.U(X, Y + Z + 0.45f * Def.Height);

    Vector2 IFoe.Position => HitPos;

    float IFoe.Radius => HitRadius;

    float IFoe.Height => 1.8f;

    float IFoe.Middle => 0.8f;

    bool IFoe.CanBeHit => CanHit;

    bool IFoe.IsBoss => true;

    void IFoe.Harm(in Harm harm)
    {
        if (harm.Own) HitRolled(harm.Amount, harm.Big, harm.Crit);
        else Damage(harm.Amount, harm.Big && !harm.Quiet, harm.Crit, harm.Quiet, harm.Tint);
    }

    void IFoe.FreezeFor(float seconds) => LanternSlow(FrostTime, FrostSlow);

    void IFoe.AuraSlow(float moveMul, float atkMul) => LanternSlow(AuraSlowTime, atkMul);
}
