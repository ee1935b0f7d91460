using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters;

// What others do to it, and it to the hero.
public sealed partial class Monster
{
    private const float AuraLasts = 0.15f, LeastAura = 0.05f;

    private float slowT, stunT, freezeT, auraAtk = 1, auraMove = 1;
    private Instant auraUntil;

    public bool Stunned => stunT > 0 && !IsDead;

    public bool IsFrozen => freezeT > 0 && !IsDead;

    /// <summary>Within the slowing light of a lantern.</summary>
    public bool InAura => Clock.Time < auraUntil && !IsDead;

    void IEnemy.TakeDamage(in DamageInfo damage) => Damage(damage.Amount, damage.IsHeavy, damage.From, damage.Knockback, damage.IsCritical, damage.NumberColor);

    /// <summary>All harm to a monster comes through here.</summary>
    /// <param name="amount">Hit points it costs.</param>
    /// <param name="big">A heavy blow.</param>
    /// <param name="from">Where it came from.</param>
    /// <param name="knock">How hard it pushes; 1 is usual.</param>
    /// <param name="crit">Shown as critical.</param>
    /// <param name="tint">Of the number, for harm of a special kind.</param>
    public void Damage(int amount, bool big, Vector2 from, float knock, bool crit, Color? tint = null)
    {
        if (!inField || IsDead || Under) return;
        if (grade == Grade.Mob && brain is { Winding: true }) knock *= Stats.windKnock;
        Hp -= amount;
        white = 1;
        squash = big ? 1.3f : 1;
        var away = Position - from;
        away = away.LengthSquared() > 1e-6f ? Vector2.Normalize(away) : Vector2.UnitX;
        knockVel = away * ((big ? 0.8f : 0.4f) * knock);
        if (grade == Grade.Mob) Wake();
        MonsterFx.Damaged(this, big);
        ShowNumber(amount, big, crit, tint);
        Damaged?.Invoke(this, amount, big);
        if (Hp <= 0) Die();
    }

    public void SlowFor(float seconds) => slowT = MathF.Max(slowT, seconds);

    public void StunFor(float seconds) => stunT = MathF.Max(stunT, seconds);

    public void FreezeFor(float seconds) => freezeT = MathF.Max(freezeT, seconds);

    /// <summary>Lasts only a moment: the light renews it in every frame.</summary>
    public void AuraSlow(float moveMul, float atkMul)
    {
        auraUntil = Clock.Time + AuraLasts;
        auraMove = Math.Clamp(moveMul, LeastAura, 1);
        auraAtk = Math.Clamp(atkMul, LeastAura, 1);
    }

    public void HitHero(int amount)
    {
        if (amount > 0) GameField.Instance?.HeroHealth?.Hurt(amount, Position);
    }

    private void ShowNumber(int amount, bool big, bool crit, Color? tint)
    {
        var at = Position + new Vector2(Rand.Looks.NextFloat(-0.2f, 0.2f), Height + 0.2f);
        if (crit) FieldText.ShowCrit(at, amount + "!", FieldText.Crit);
        else FieldText.ShowDamage(at, amount.ToString(), tint ?? (big ? FieldText.BigHit : FieldText.White), big);
    }

    private void Die()
    {
        dieT = 0;
        IsDead = true;
        Ghosts.Clear();
        Under = false;
        Z = Hide = 0;
        view?.HideAimMound();
        brain?.OnDeath();
        MonsterFx.Killed(this);
        var elite = grade == Grade.Elite;
        GameSfx.Play(elite ? "killBig" : "kill");
        GameSfx.Buzz(elite ? 70 : 28);
        Killed?.Invoke(this);
    }
}
