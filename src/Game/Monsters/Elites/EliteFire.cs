using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Fire breaks out around the hero, and goes on burning.</summary>
public sealed class EliteFire : EliteRain
{
    public float wind = 0.45f;
    public float radiusPx = 74, poolRadiusPx = 76, poolLife = 4;
    public float damage = 0.4f, poolDamage = 0.23f;
    public Color fire0 = Color.FromBytes(230, 70, 20), fire1 = Color.FromBytes(255, 200, 70);

    private readonly Action<Vector2> ignite;
    private Ph ph;

    public EliteFire()
    {
        gap = 0.22f;
        warn = 0.75f;
        count = 5;
        rageCount = 7;
        ignite = Ignite;
    }

    private enum Ph { Wind, Cast }

    public override MonsterAttackPose Pose => ph == Ph.Wind ? MonsterAttackPose.Windup : MonsterAttackPose.Strike;

    public override bool Winding => ph == Ph.Wind;

    public override void Begin(in MonsterSense s)
    {
        (ph, t) = (Ph.Wind, 0);
        GameSfx.Play("chargeUp", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        TickWarns(dt);
        if (ph == Ph.Wind)
        {
            m.Animation = Monster.Anim.Skill;
            if (t < wind) return false;
            ph = Ph.Cast;
            BeginRain();
            GameSfx.Play("fireFloor", 0.7f);
            return false;
        }
        m.Animation = Monster.Anim.Idle;
        Rain(s, 0.6f, 90, 230, radiusPx, ignite, smooth: true);
        return AllDown && t >= gap * Total + 0.3f;
    }

    private void Ignite(Vector2 p)
    {
        if (Monster.FlatDistance(HeroPos, p) < radiusPx * Px) Hit(damage, p);
        FieldPools.Instance?.AddPool(FieldPools.Kind.Fire, p, poolRadiusPx, poolLife, Dmg(poolDamage), fire0, fire1);
        FieldFx.Instance?.Splash(p, [fire0, fire1], 10);
        GameSfx.Play("fireDrop", 0.6f);
    }
}
