using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters;

// What it does in each frame: sleep, wake, fight, calm down.
public sealed partial class Monster
{
    private const float WakeGap = 0.2f, SpawnTime = 0.5f, Slowed = 0.3f;

    private float wakeTimer;

    protected override void OnUpdate()
    {
        if (GameField.Frozen || GameField.Instance is not { Hero: { } hero, World: not null } field) return;
        var heroAt = hero.Object.WorldPosition;
        var away = Vector2.Abs(heroAt - Position);
        var far = away.X > ActiveX || away.Y > ActiveY;
        if (far && !IsDead) return;

        var dt = Clock.Delta;
        white = MathF.Max(white - 5 * dt, 0);
        squash = MathF.Max(squash - 7 * dt, 0);
        lag += MathF.Min(5 * dt, 1) * (Hp - lag);
        if (IsDead) dieT += dt;
        else Live(field, heroAt, dt);
        Render();
        if (IsDead && (far || dieT >= DieTime)) PoolManager.Instance.Despawn(Object);
    }

    private void Live(GameField field, Vector2 heroAt, float dt)
    {
        var aura = InAura;
        if (aura) dt *= auraAtk;
        if (freezeT <= 0) Age += dt * (slowT > 0 ? Slowed : 1);
        StepKnock(field, dt);
        if (Held(dt)) return;

        var fighting = BossFight.Fighting;
        if (IsAsleep)
        {
            Animation = Anim.Idle;
            if (!fighting) LookUp(field, heroAt, dt);
            return;
        }
        Face = heroAt.X < Position.X ? -1 : 1;
        if (spawnT >= 0)
        {
            Animation = Anim.Idle;
            spawnT += dt;
            if (spawnT > SpawnTime) spawnT = -1;
            return;
        }
        var slow = slowT > 0 ? Slowed : 1;
        if (aura) slow *= auraMove / auraAtk;
        slowT = MathF.Max(slowT - dt, 0);

        if ((fighting && !NoLoot) || field.InCampArea(heroAt) || HeroLanternPower.Stealth)
        {
            CalmDown();
            ReturnHome(field, dt, slow);
            return;
        }
        brain!.Tick(dt, new MonsterSense(heroAt, heroAt - Position, slow));
        Touch(heroAt);
    }

    /// <summary>Stunned or frozen. A sleeper sleeps on all the same.</summary>
    private bool Held(float dt)
    {
        if (stunT <= 0 && freezeT <= 0) return false;
        stunT = MathF.Max(stunT - dt, 0);
        freezeT = MathF.Max(freezeT - dt, 0);
        if (IsAsleep) return false;
        Animation = Anim.Idle;
        Z = 0;
        Ghosts.Clear();
        return true;
    }

    private void CalmDown()
    {
        brain!.Calm();
        Ghosts.Clear();
        Under = false;
        Z = Hide = 0;
    }

    private void LookUp(GameField field, Vector2 heroAt, float dt)
    {
        wakeTimer -= dt;
        if (wakeTimer > 0) return;
        wakeTimer = WakeGap;
        var here = Position;
        if (Clock.Time < NoWakeUntil || Vector2.DistanceSquared(heroAt, here) > Sight * Sight) return;
        if (!field.World!.LineClear(heroAt, here + new Vector2(0, 0.2f), 0.3f)) return;
        Wake();
        if (!Site) Rouse(here);
    }

    private void Rouse(Vector2 here)
    {
        for (var i = List.Count - 1; i >= 0; i--)
        {
            var one = List[i];
            if (one == this || !one.IsAsleep || one.IsDead || one.Site || one.grade != Grade.Mob) continue;
            if (Clock.Time < one.NoWakeUntil) continue;
            if (Vector2.DistanceSquared(one.Position, here) < WakeNear * WakeNear) one.Wake();
        }
    }

    /// <summary>Running into a monster hurts; the hero's pause after a blow keeps it from hurting in every frame.</summary>
    private void Touch(Vector2 heroAt)
    {
        if (!brain!.BodyHits || Under || Hide >= 0.5f || Z > 0) return;
        if (Vector2.Distance(heroAt, Position) < Stats.radius + HeroRadius && !WillStrike(heroAt))
            HitHero((int)MathF.Round(Stats.attack * Stats.contact));
    }

    /// <summary>Its charge leads to him: a touch just before would leave him safe from the heavier blow.</summary>
    private bool WillStrike(Vector2 heroAt)
    {
        var (from, to) = (Position, Position + brain!.Charge);
        return to != from && GroundGeometry.GetDistanceToLine(heroAt, from, to) < ChargeReach;
    }
}
