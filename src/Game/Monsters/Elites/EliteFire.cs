using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Lets fire break out on marked spots around the hero. The ground goes on burning there.</summary>
public sealed class EliteFire : EliteRain
{
    /// <summary>Seconds of windup before the attack.</summary>
    public float wind = 0.45f;
    public float radiusPx = 74, poolRadiusPx = 76, poolLife = 4;
    /// <summary>Damage of a hit, as a share of the elite's attack.</summary>
    public float damage = 0.4f, poolDamage = 0.23f;
    public Color fire0 = Color.FromBytes(230, 70, 20), fire1 = Color.FromBytes(255, 200, 70);

    private readonly Action<Vector2> ignite;
    private Phase phase;

    public EliteFire()
    {
        secondsBetweenStrikes = 0.22f;
        warningSeconds = 0.75f;
        normalStrikeCount = 5;
        rageStrikeCount = 7;
        ignite = Ignite;
    }

    private enum Phase { Windup, Cast }

    public override MonsterAttackPose Pose => phase == Phase.Windup ? MonsterAttackPose.Windup : MonsterAttackPose.Strike;

    public override bool Winding => phase == Phase.Windup;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase) = (Phase.Windup, 0);
        GameSfx.Play("chargeUp", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        SecondsInPhase += dt;
        TickWarns(dt);
        if (phase == Phase.Windup)
        {
            m.Animation = Monster.Anim.Skill;
            if (SecondsInPhase < wind) return false;
            phase = Phase.Cast;
            BeginRain();
            GameSfx.Play("fireFloor", 0.7f);
            return false;
        }
        m.Animation = Monster.Anim.Idle;
        MarkDueStrikes(sense, leadSeconds: 0.6f, minDistancePx: 90, maxDistancePx: 230, radiusPx, ignite, isSmooth: true);
        return HaveAllStruck && SecondsInPhase >= secondsBetweenStrikes * StrikeCount + 0.3f;
    }

    private void Ignite(Vector2 position)
    {
        if (Monster.FlatDistance(HeroPos, position) < radiusPx * Px) Hit(damage, position);
        FieldPools.Instance?.AddPool(FieldPools.Kind.Fire, position, poolRadiusPx, poolLife, Dmg(poolDamage), fire0, fire1);
        FieldFx.Instance?.Splash(position, [fire0, fire1], 10);
        GameSfx.Play("fireDrop", 0.6f);
    }
}
