/*
 * Runs a rain of fire in two phases. After a windup, the cast marks spots through the base class,
 * which shows a warning on each and calls SetOnFire when that warning is full. SetOnFire hurts the
 * hero if he is within the circle, and leaves a burning pool. Begin must come before the first
 * Tick, because it resets the phase and its clock.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Lets fire break out on marked spots around the hero. The ground goes on burning there.</summary>
public sealed class EliteFire : EliteRain
{
    public float wind = 0.45f;
    public float radiusPx = 74, poolRadiusPx = 76, poolLife = 4;
    public float damage = 0.4f, poolDamage = 0.23f;
    public Color fire0 = Color.FromBytes(230, 70, 20), fire1 = Color.FromBytes(255, 200, 70);

    // Created once, because a new delegate for each strike would cost memory.
    private readonly Action<Vector2> cachedSetOnFireCallback;
    private Phase phase;

    public EliteFire()
    {
        secondsBetweenStrikes = 0.22f;
        warningSeconds = 0.75f;
        normalStrikeCount = 5;
        rageStrikeCount = 7;
        cachedSetOnFireCallback = SetOnFire;
    }

    private enum Phase { Windup, Cast }

    public override MonsterAttackPose Pose => phase == Phase.Windup ? MonsterAttackPose.Windup : MonsterAttackPose.Strike;

    public override bool Winding => phase == Phase.Windup;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase) = (Phase.Windup, 0);
        GameSfx.Play("chargeUp", volume: 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when all marked spots have caught fire.
        SecondsInPhase += dt;
        TickWarnings(dt);
        if (phase == Phase.Windup)
        {
            monster.Animation = Monster.Anim.Skill;
            if (SecondsInPhase < wind) return false;
            phase = Phase.Cast;
            // This sets SecondsInPhase back to 0, so strike times count from here. It also fixes
            // the number of strikes: a rage that starts during the cast adds none.
            BeginRain();
            GameSfx.Play("fireFloor", volume: 0.7f);
            return false;
        }
        monster.Animation = Monster.Anim.Idle;
        // With 5 strikes, spots fall due 0, 0.22, 0.44, 0.66 and 0.88 seconds into the cast.
        // TickWarnings has already run in this frame, so a new warning first advances in the next
        // one.
        MarkDueStrikes(sense, aimAheadSeconds: 0.6f, minHeroDistancePx: 90, maxHeroDistancePx: 230, radiusPx, cachedSetOnFireCallback,
            isWarningBlinking: false);
        var minCastSeconds = secondsBetweenStrikes * StrikeCount + 0.3f; // matters only if the warnings are very short
        return HasFinishedAllStrikes && SecondsInPhase >= minCastSeconds;
    }

    private void SetOnFire(Vector2 position)
    {
        // Uses the hero's position at the moment of the strike, not of the marking, so he can
        // escape by leaving the circle.
        if (Monster.FlatDistance(HeroPos, position) < radiusPx * CellsPerPx) HitHero(damage, position);
        FieldPools.Instance?.AddPool(FieldPools.Kind.Fire, position, poolRadiusPx, poolLife, GetDamage(poolDamage), fillColor: fire0, edgeColor: fire1);
        FieldFx.Instance?.Splash(position, [fire0, fire1], count: 10);
        GameSfx.Play("fireDrop", volume: 0.6f);
    }
}
