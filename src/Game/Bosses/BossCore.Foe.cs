using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

// As a target of the hero's blows, spells and powers.
public sealed partial class BossCore : IFoe
{
    /// <summary>What frost does to him: his time runs slower for a while.</summary>
    private const float FrostTime = 2, FrostSlow = 0.6f;

    private const float AuraLasts = 0.15f;

    /// <summary>The middle of his body, high above the ground while he leaps: stars fly there.</summary>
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

    void IFoe.AuraSlow(float moveMul, float atkMul) => LanternSlow(AuraLasts, atkMul);
}
