using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses.Twins;

// What both twins share: their hit points, the hero's target, damage, death and escape.
public sealed partial class TwinsBrain
{
    private const float MaxHeightToTouchHeroPx = 16;

    // When the bat damages the hero, it regains this share of the damage as hit points.
    private const float BatHealShareOfDamage = 0.5f, EnragedBatHealShareOfDamage = 1;

    /// <summary>When a twin flees, a text appears this far below it and the hero. The text rises, and must not cover them.</summary>
    private const float EscapeTextDistanceBelowFeetPx = 190;

    private const float EscapeTextHalfHeightPx = 56;

    /// <summary>The twin that the hero can hit.</summary>
    internal Twin TargetTwin { get; private set; } = null!;

    /// <summary>Sum of both twins' hit points.</summary>
    private float bossHpInLastFrame;

    private float secondsSinceEscape;

    /// <summary>Whether a twin's touch hurts the hero. A diving bat's doesn't, because it would make him invincible just before the bat lands on him.</summary>
    private bool CanTouchHero(Twin twin) =>
        twin is { Dead: false, Z: <= MaxHeightToTouchHeroPx, State: not "dive" } && attacks.Eclipse is not { HasBurst: false };

    private Twin GetOther(Twin twin) => twin == Bat ? Dragon : Bat;

    /// <summary>Updates the twins while they sleep or return home.</summary>
    private void UpdateOutsideFight(float dt)
    {
        // Boss is an invisible body that both twins share. It walks home after a fight, and each twin moves to its own home beside it.
        const float BossStartX = 608, BossStartY = 1464, SleepAnimationSpeed = 0.45f;
        var offsetFromStart = new Vector2(Boss.X - BossStartX, Boss.Y - BossStartY);
        foreach (var twin in twins)
        {
            twin.Z = 0;
            twin.Position = Vector2.Lerp(twin.Position, twin.Home + offsetFromStart, MathF.Min(3 * dt, 1));
            if (!twin.Dead) twin.Play(Boss.Asleep ? "Sleep" : "Idle", Boss.Asleep ? SleepAnimationSpeed : 1);
        }
        // The next fight begins with the present hit points. The sounds of the last one stop.
        bossHpInLastFrame = Boss.Hp;
        UpdateLoopingSounds();
    }

    private void PlayWakeAnimation()
    {
        foreach (var twin in twins)
        {
            if (twin.Dead) continue;
            twin.FaceTo(HeroPosition.X);
            twin.Play("Idle", Boss.WakeAnimationSpeed);
        }
    }

    private void PassDamageToTargetTwin()
    {
        // The hit points of the boss are the sum of both twins'. A hit of the hero reduces only this sum, so take what is missing since the last frame
        // from the twin that he has hit. If it dies, the rest of the damage is lost.
        var damage = bossHpInLastFrame - Boss.Hp;
        if (damage > 0 && !TargetTwin.Dead)
        {
            TargetTwin.Hp -= damage;
            if (TargetTwin.Hp <= 0) Defeat(TargetTwin);
        }
        // Calculate the sum again. It can also have changed because the bat has regained hit points, or because a twin has died.
        var sum = 0f;
        foreach (var twin in twins)
            if (!twin.Dead) sum += twin.Hp;
        if (Boss.State != "dead")
        {
            // Lag is the pale part of the health bar, which shows hit points that were just lost. It is never shorter than the bar itself.
            Boss.Hp = sum;
            Boss.Lag = MathF.Max(Boss.Lag, sum);
        }
        bossHpInLastFrame = Boss.Hp;
    }

    private void MoveHitAreaToTargetTwin()
    {
        TargetTwin = PickTargetTwin();
        (Boss.X, Boss.Y, Boss.Z) = (TargetTwin.X, TargetTwin.Y, TargetTwin.Z);
        (Boss.Def.Foot, Boss.Def.Height) = (TargetTwin.Def.Foot, TargetTwin.Def.Height);
    }

    private Twin PickTargetTwin()
    {
        // The hero can't reach a twin in the air, so one on the ground comes first.
        var (nearest, nearestDistance) = (TargetTwin, float.MaxValue);
        var isAnyGrounded = false;
        foreach (var twin in twins) isAnyGrounded |= !twin.Dead && twin.Grounded;
        foreach (var twin in twins)
        {
            if (twin.Dead || isAnyGrounded && !twin.Grounded) continue;
            var distance = GroundGeometry.GetDistance(twin.Position, HeroPosition);
            if (distance < nearestDistance) (nearest, nearestDistance) = (twin, distance);
        }
        return nearest;
    }

    /// <summary>Damages a hero who touches the twin that isn't his target. The boss's body is at the target twin and does the same there.</summary>
    private void DamageHeroOnTouch()
    {
        if (Boss.Over || Boss.WakeT > 0 || HeroDash.Dashing) return;
        foreach (var twin in twins)
            if (twin != TargetTwin && CanTouchHero(twin)) HitHero(twin, twin.GroundArea, Boss.Def.ContactDamage);
    }

    /// <summary>Damages the hero if he is in the area, and heals the bat if it was its attack. Returns true if he is in the area.</summary>
    private bool HitHero<T>(Twin attacker, in T shape, float damage) where T : struct, IShape
    {
        if (!IsHeroIn(shape)) return false;
        var amount = MathF.Round(Boss.Atk * damage);
        if (!HurtHero(amount, shape.At.X, shape.At.Y) || attacker != Bat || Bat.Dead) return true;
        Bat.Hp = MathF.Min(Bat.Hp + amount * (Bat.Enraged ? EnragedBatHealShareOfDamage : BatHealShareOfDamage), Bat.Max);
        GameSfx.Play("drain");
        return true;
    }

    /// <summary>Lets a twin without hit points die, which enrages the other one. A twin that fights alone flees instead.</summary>
    private void Defeat(Twin twin)
    {
        if (twin.Dead) return;
        (twin.Dead, twin.Hp) = (true, 0);
        if (IsSingleTwinFight)
        {
            // It survives, because the hero meets it again later, in the fight against both twins.
            BeginEscape(twin);
            return;
        }
        twin.Play("Die");
        twin.Z = 0;
        Boss.Shake(strength: 0.4f);
        Boss.Burst(twin.X, twin.Y, radiusX: 70, radiusY: 30, count: 10, size: 140);
        Boss.Chips(twin.X, twin.Y, count: 10, force: 1.2f);
        GameSfx.Play("killBig");
        if (GetOther(twin).Dead || Boss.State == "dead") return;
        // The other twin becomes enraged. RageQ lets the boss roar as soon as it has time for it.
        GetOther(twin).SetEnraged(true);
        Boss.RageQ = true;
    }

    private void UpdateTwins(float dt)
    {
        darknessOpacity = Lerp(darknessOpacity, Bat.Enraged && !Bat.Dead ? 1 : 0, MathF.Min(2 * dt, 1));
        foreach (var twin in twins)
        {
            twin.ShownHp += (twin.Hp - twin.ShownHp) * MathF.Min(3 * dt, 1);
            if (!twin.Dead || twin.Gone) continue;
            if (IsSingleTwinFight) UpdateEscape(twin, dt);
            else twin.UpdateDeath(dt);
        }
    }

    private void BeginEscape(Twin twin)
    {
        secondsSinceEscape = 0;
        twin.Play("Idle");
        Boss.Shake(strength: 0.25f);
        GameSfx.Play("roar");
        // Show the text below both the twin and the hero, because the victory banner covers the area above them.
        var belowFeet = new Vector2(twin.X, MathF.Min(twin.Y, HeroPosition.Y) - EscapeTextDistanceBelowFeetPx);
        var textPosition = MoveIntoView(belowFeet, new Vector2(0, EscapeTextHalfHeightPx));
        FieldText.Show(Boss.ArenaToWorld(textPosition), Loc.Get("bossfx_twins_flee"), EscapeTextColor, big: true);
    }

    private void UpdateEscape(Twin twin, float dt)
    {
        const float TakeOffSeconds = 0.8f, FadeStartSeconds = 1.5f, FadeSeconds = 0.7f;
        secondsSinceEscape += dt;
        if (secondsSinceEscape > TakeOffSeconds)
        {
            var secondsOfFlight = secondsSinceEscape - TakeOffSeconds;
            if (!twin.IsPlaying("Move")) twin.Play("Move", speed: 1.4f);
            twin.Z += (900 * secondsOfFlight + 260) * dt;
            twin.Position += new Vector2((300 * secondsOfFlight + 180) * twin.Face, 120) * dt;
        }
        twin.Fade = Clamp(1 - (secondsSinceEscape - FadeStartSeconds) / FadeSeconds, 0, 1);
    }

    private void ResetTwins()
    {
        (attacks, groundEffects) = (new Attacks(), new GroundEffects());
        foreach (var twin in twins) twin.ResetForNextFight();
        // If only one twin fights, it always is the hero's target, and the other one stays away.
        if (IsSingleTwinFight) GetOther(TargetTwin).RemoveFromFight();
        else TargetTwin = Dragon;
        finishedBatRounds = 0;
        roundsTowardsEclipse = 0;
        darknessOpacity = 0;
        wasLastDragonRoundFireRain = false;
        wasMeteorCalledInThisRound = false;
    }
}
