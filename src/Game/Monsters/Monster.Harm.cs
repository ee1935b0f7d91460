using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters;

// Damage to a monster, what slows or stops it, and its damage to the hero.
public sealed partial class Monster
{
    private const float LanternAuraSlowdownSeconds = 0.15f;
    private const float MinAuraSpeedFactor = 0.05f;

    private float slowSecondsLeft, stunSecondsLeft, freezeSecondsLeft, auraActionSpeedFactor = 1, auraWalkSpeedFactor = 1;
    private Instant auraSlowEndsAt;

    public bool Stunned => stunSecondsLeft > 0 && !IsDead;

    public bool IsFrozen => freezeSecondsLeft > 0 && !IsDead;

    /// <summary>Whether the slowing light of a lantern reaches the monster.</summary>
    public bool InAura => Clock.Time < auraSlowEndsAt && !IsDead;

    void IEnemy.TakeDamage(in DamageInfo damage) =>
        Damage(damage.Amount, damage.IsHeavyHit, damage.From, damage.KnockbackStrength, damage.IsCritical, damage.DamageNumberColor);

    /// <summary>Damages the monster. All damage to monsters goes through this method.</summary>
    /// <param name="isHeavy">Heavy hits have a larger number and stronger effects, and push the monster farther.</param>
    public void Damage(int amount, bool isHeavy, Vector2 from, float knockbackFactor, bool isCritical, Color? numberColor = null)
    {
        if (!isSpawned || IsDead || IsUnderground) return;
        // The player can't prevent an attack by hitting first: during its windup, the monster feels only a small share of the knockback.
        if (grade == Grade.Mob && brain is { Winding: true }) knockbackFactor *= Stats.windKnock;
        Hp -= amount;
        flashStrength = 1;
        squashStrength = isHeavy ? 1.3f : 1;
        var pushDirection = Position - from;
        pushDirection = pushDirection.LengthSquared() > 1e-6f ? Vector2.Normalize(pushDirection) : Vector2.UnitX;
        knockbackVelocityShare = pushDirection * ((isHeavy ? 0.8f : 0.4f) * knockbackFactor);
        // An ordinary monster wakes up when it is hit. An elite only wakes up when it sees the hero.
        if (grade == Grade.Mob) Wake();
        MonsterFx.Damaged(this, isHeavy);
        ShowDamageNumber(amount, isHeavy, isCritical, numberColor);
        Damaged?.Invoke(this, amount, isHeavy);
        if (Hp <= 0) Die();
    }

    public void SlowFor(float seconds) => slowSecondsLeft = MathF.Max(slowSecondsLeft, seconds);

    public void StunFor(float seconds) => stunSecondsLeft = MathF.Max(stunSecondsLeft, seconds);

    public void FreezeFor(float seconds) => freezeSecondsLeft = MathF.Max(freezeSecondsLeft, seconds);

    /// <summary>Slows the monster for a moment. A lantern calls this in every frame in which its light reaches the monster.</summary>
    public void SlowInAura(float moveMul, float atkMul)
    {
        auraSlowEndsAt = Clock.Time + LanternAuraSlowdownSeconds;
        auraWalkSpeedFactor = Math.Clamp(moveMul, MinAuraSpeedFactor, 1);
        auraActionSpeedFactor = Math.Clamp(atkMul, MinAuraSpeedFactor, 1);
    }

    public void HitHero(int amount)
    {
        if (amount > 0) GameField.Instance?.HeroHealth?.Hurt(amount, Position);
    }

    private void ShowDamageNumber(int amount, bool isHeavy, bool isCritical, Color? numberColor)
    {
        var position = Position + new Vector2(Rand.Visuals.NextFloat(-0.2f, 0.2f), Height + 0.2f);
        if (isCritical) FieldText.ShowCrit(position, amount + "!", FieldText.Crit);
        else FieldText.ShowDamage(position, amount.ToString(), numberColor ?? (isHeavy ? FieldText.BigHit : FieldText.White), isHeavy);
    }

    private void Die()
    {
        secondsDead = 0;
        IsDead = true;
        AfterimagePositionsWithHeight.Clear();
        // A monster that is in the air or in the ground dies on the ground, where the player sees it.
        IsUnderground = false;
        Z = BuriedShare = 0;
        view?.HideAimMound(); // the heap of earth where a digging monster is about to come up
        brain?.OnDeath();
        MonsterFx.Killed(this);
        var elite = grade == Grade.Elite;
        GameSfx.Play(elite ? "killBig" : "kill");
        GameSfx.Buzz(elite ? 70 : 28);
        Killed?.Invoke(this);
    }
}
