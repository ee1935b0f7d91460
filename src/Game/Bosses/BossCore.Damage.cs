using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Damage that the hero does to the boss, and the boss to the hero.
public sealed partial class BossCore
{
    private static readonly Color ComboEndColor = Color.Parse("#ffcf6b"), DamageColor = Color.Parse("#fff3c4");

    private float slowdownSecondsLeft, slowdownSpeedShare = 1;
    private bool isUpdating;

    public Vector2 HitPos => ArenaToWorld(new(X, Y));

    public float HitRadius => ToWorldUnits(Def.Foot.X);

    public bool CanHit => !isFightDecided && !IsWakingUp && !IsIgnoringHero && State is not ("dead" or "roar") && !Brain.Ghost();

    private bool IsBodyPassable => State == "dead" || Brain.Ghost() || Brain.NoTouch();

    private bool IsRageDue => HasP2 && Phase == 1 && Hp > 0 && Hp <= maxHp * Def.P2AtOf(Diff);

    /// <summary>Takes a hit of the hero's weapon.</summary>
    public void HitRolled(int amount, bool isHeavy, bool isCritical)
    {
        Damage(amount, isHeavy, isCritical, isMinor: false);
        if (isHeavy || isCritical) Shake(strength: 0.25f);
    }

    /// <summary>Takes damage from any source. Damage by a spell or a power is minor, damage by the hero's weapon isn't.</summary>
    public void Damage(int amount, bool isComboEnd, bool isCritical, bool isMinor, Color? numberColor = null)
    {
        if (State == "dead" || isFightDecided) return;
        flinchSecondsLeft = 0.14f;
        // Several hits in a short time cause only one flash.
        if (whiteFlashCooldownSecondsLeft <= 0) whiteFlashCooldownSecondsLeft = FlashDurationSeconds + SecondsBetweenFlashes;
        Hp = MathF.Max(Hp - amount, 0);
        if (isMinor) GameSfx.Play("magic", volume: 0.7f);
        else
        {
            var isStrong = isComboEnd || isCritical;
            GameSfx.Play(isStrong ? "hitBig" : "hit", volume: isStrong ? 1.1f : 0.9f);
            GameSfx.Buzz(milliseconds: isStrong ? 35 : 12);
        }
        ShowHit(isComboEnd);
        if (IsRageDue) isRageQueued = true;

        var textPosition = ArenaToWorld(new(X + Rand.Visuals.NextFloat(-23, 23), BodyBottom + 0.75f * Def.Height));
        if (isCritical) FieldText.ShowCrit(textPosition, amount + "!", FieldText.Crit);
        else FieldText.ShowDamage(textPosition, amount.ToString(), numberColor ?? (isComboEnd ? ComboEndColor : DamageColor), isComboEnd);
        // A pet's thorns can hit the boss during its own attack, while isUpdating is true. UpdateHeroAndBoss then calls Die after the attack.
        if (Hp <= 0 && !isUpdating) Die();
    }

    /// <summary>Slows the boss's time. A stronger slowdown replaces a weaker one, and an equal one makes it last longer.</summary>
    public void LanternSlow(float seconds, float speedShare)
    {
        const float Same = 0.0001f;
        if (slowdownSecondsLeft <= 0 || speedShare < slowdownSpeedShare - Same) (slowdownSpeedShare, slowdownSecondsLeft) = (speedShare, seconds);
        else if (MathF.Abs(speedShare - slowdownSpeedShare) <= Same) slowdownSecondsLeft = MathF.Max(slowdownSecondsLeft, seconds);
    }

    /// <summary>Damages the hero. Returns true if he lost hit points.</summary>
    public bool HurtHero(float amount, float fromX, float fromY)
    {
        if (isFightDecided || IsIgnoringHero || field?.HeroHealth is not { IsDown: false, Hp: > 0 } health) return false;
        // The guard is the percentage by which the hero's gear reduces damage.
        var guard = HeroStats.Instance?.Guard ?? 0;
        // Exact contains the hit points with their fraction.
        var hpBefore = health.Exact;
        health.Hurt(Math.Max((int)MathF.Round(amount * (1 - guard / 100)), 1), ArenaToWorld(new(fromX, fromY)));
        Shake(strength: 0.16f);
        return health.Exact < hpBefore;
    }

    public bool Hurt(float amount, float fromX, float fromY) => HurtHero(amount, fromX, fromY);

    /// <summary>Slows the hero down to a share of his speed.</summary>
    public void Slow(float seconds, float speedShare) => hero?.SlowFor(seconds, speedShare);

    private void Die()
    {
        State = "dead";
        Anim("Die");
        Brain.OnDead();
        GameSfx.Play("killBig", volume: 1.3f);
        GameSfx.Buzz(milliseconds: 190);
        const float LastFlashSeconds = 0.3f;
        whiteFlashCooldownSecondsLeft = LastFlashSeconds + SecondsBetweenFlashes;
        Shake(strength: 0.4f);
        Burst(X, Y, radiusX: Def.Foot.X, radiusY: Def.Foot.Y, count: 10, size: 243);
        Chips(X, Y, count: 10, force: 1.2f);
        RefreshPose();
        SetFightResult(isWon: true, endDelaySeconds: 2.6f);
        hero?.Object.Get<HeroCombat>()?.Cancel();
    }
}
