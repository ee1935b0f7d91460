using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters;

// What a monster does in each frame: sleep, wake up, fight, or return home.
public sealed partial class Monster
{
    private const float WakeCheckIntervalSeconds = 0.2f;
    private const float SpawnDurationSeconds = 0.5f;
    private const float SlowedSpeedFactor = 0.3f;

    private float secondsUntilWakeCheck;

    protected override void OnUpdate()
    {
        if (GameField.Frozen || GameField.Instance is not { Hero: { } hero, World: not null } field) return;
        var heroAt = hero.Object.WorldPosition;
        var distance = Vector2.Abs(heroAt - Position);
        // Monsters far from the hero do nothing. But a dead one must still return to the pool.
        var isFar = distance.X > ActiveX || distance.Y > ActiveY;
        if (isFar && !IsDead) return;

        var dt = Clock.DeltaSeconds;
        flashStrength = MathF.Max(flashStrength - 5 * dt, 0);
        squashStrength = MathF.Max(squashStrength - 7 * dt, 0);
        shownHp += MathF.Min(5 * dt, 1) * (Hp - shownHp);
        if (IsDead) secondsDead += dt;
        else UpdateLiving(field, heroAt, dt);
        Render();
        if (IsDead && (isFar || secondsDead >= DieTime)) PoolManager.Instance.Despawn(Object);
    }

    private void UpdateLiving(GameField field, Vector2 heroAt, float dt)
    {
        // Some lanterns have an aura, a light that slows everything the monster does. Its steps have a factor of their own, see GetSpeedFactor.
        if (InAura) dt *= auraActionSpeedFactor;
        if (freezeSecondsLeft <= 0) Age += dt * (slowSecondsLeft > 0 ? SlowedSpeedFactor : 1);
        TickKnockback(field, dt);
        if (ContinueStunOrFreeze(dt)) return;

        if (IsAsleep)
        {
            Animation = Anim.Idle;
            if (!BossFight.Fighting) WakeIfHeroInSight(field, heroAt, dt);
            return;
        }
        Face = heroAt.X < Position.X ? -1 : 1;
        if (TryGrowFromGround(dt)) return;

        var speedFactor = GetSpeedFactor();
        slowSecondsLeft = MathF.Max(slowSecondsLeft - dt, 0);
        if (MustLeaveHeroAlone(field, heroAt))
        {
            CalmDown();
            ReturnHome(field, dt, speedFactor);
            return;
        }
        brain!.Tick(dt, new MonsterSense(heroAt, heroAt - Position, speedFactor));
        HurtHeroOnTouch(heroAt);
    }

    private float GetSpeedFactor()
    {
        var factor = slowSecondsLeft > 0 ? SlowedSpeedFactor : 1;
        // UpdateLiving has already multiplied dt by auraActionSpeedFactor. Undo this, so that only auraWalkSpeedFactor slows the monster's steps.
        if (InAura) factor *= auraWalkSpeedFactor / auraActionSpeedFactor;
        return factor;
    }

    /// <summary>Monsters leave the hero alone in the camp, while he is invisible, and during a boss fight. Only the boss's own helpers go on.</summary>
    private bool MustLeaveHeroAlone(GameField field, Vector2 heroAt) =>
        (BossFight.Fighting && !IsMinion) || field.InCampArea(heroAt) || HeroLanternPower.Stealth;

    /// <summary>Lets a new monster grow out of the ground. Returns true if it is still growing, because it can't act then.</summary>
    private bool TryGrowFromGround(float dt)
    {
        if (secondsGrowingFromGround == null) return false;
        Animation = Anim.Idle;
        secondsGrowingFromGround += dt;
        if (secondsGrowingFromGround > SpawnDurationSeconds) secondsGrowingFromGround = null;
        return true;
    }

    /// <summary>Counts down stun and freeze. Returns true if the monster can't act in this frame because of them.</summary>
    private bool ContinueStunOrFreeze(float dt)
    {
        if (stunSecondsLeft <= 0 && freezeSecondsLeft <= 0) return false;
        stunSecondsLeft = MathF.Max(stunSecondsLeft - dt, 0);
        freezeSecondsLeft = MathF.Max(freezeSecondsLeft - dt, 0);
        // A sleeping monster simply sleeps on. All others stand still.
        if (IsAsleep) return false;
        Animation = Anim.Idle;
        Z = 0;
        AfterimagePositionsWithHeight.Clear();
        return true;
    }

    private void CalmDown()
    {
        brain!.Calm();
        AfterimagePositionsWithHeight.Clear();
        IsUnderground = false;
        Z = BuriedShare = 0;
    }

    private void WakeIfHeroInSight(GameField field, Vector2 heroAt, float dt)
    {
        secondsUntilWakeCheck -= dt;
        if (secondsUntilWakeCheck > 0) return;
        secondsUntilWakeCheck = WakeCheckIntervalSeconds;
        var here = Position;
        if (Clock.Time < NoWakeUntil || Vector2.DistanceSquared(heroAt, here) > Sight * Sight) return;
        var eyes = here + new Vector2(0, 0.2f);
        if (!field.World!.LineClear(heroAt, eyes, step: 0.3f)) return;
        Wake();
        if (!IsHouseOrDenGuard) WakeNeighbours(here);
    }

    private void WakeNeighbours(Vector2 position)
    {
        for (var i = ActiveMonsters.Count - 1; i >= 0; i--)
        {
            var other = ActiveMonsters[i];
            // Elites and the guards of houses and dens wake only when they see the hero themselves.
            if (other == this || !other.IsAsleep || other.IsDead || other.IsHouseOrDenGuard || other.grade != Grade.Mob) continue;
            if (Clock.Time < other.NoWakeUntil) continue;
            if (Vector2.DistanceSquared(other.Position, position) < WakeNear * WakeNear) other.Wake();
        }
    }

    /// <summary>Hurts the hero when he touches the monster. He is invincible for a moment after each hit, so this doesn't happen in every frame.</summary>
    private void HurtHeroOnTouch(Vector2 heroAt)
    {
        if (!brain!.BodyHits || IsUnderground || BuriedShare >= 0.5f || Z > 0) return;
        if (Vector2.Distance(heroAt, Position) < Stats.radius + HeroRadius && !WillChargeHit(heroAt))
            HitHero((int)MathF.Round(Stats.attack * Stats.contact));
    }

    /// <summary>Whether a charge is about to hit the hero. A touch must not hurt him then, or he would be invincible when the stronger charge hits.</summary>
    private bool WillChargeHit(Vector2 heroAt)
    {
        var (from, to) = (Position, Position + brain!.RemainingChargePath);
        return to != from && GroundGeometry.GetDistanceToLine(heroAt, from, to) < ChargeHitDistance;
    }
}
