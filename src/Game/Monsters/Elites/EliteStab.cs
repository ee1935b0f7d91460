using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Stabs again and again in short dashes, and drips honey on the way.</summary>
public sealed class EliteStab : EliteSkill
{
    /// <summary>Seconds of taking aim; towards their end it no longer turns.</summary>
    public float aim = 0.45f, rageAim = 0.35f, lockBefore = 0.15f;
    public float lengthPx = 400, goTime = 0.26f;
    public float pause = 0.14f;
    public int count = 3, rageCount = 4;
    public float damage = 0.5f;
    /// <summary>The way between two puddles.</summary>
    public float honeyEveryPx = 70;
    public float honeyRadiusPx = 46, honeyLife = 3;
    public Color honey0 = Color.FromBytes(230, 150, 30), honey1 = Color.FromBytes(255, 215, 110);

    private Ph ph;
    private int n;
    private bool hit;
    private float sinceHoney;
    private Vector2 dir;

    private enum Ph { Aim, Go, Pause }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Aim => MonsterAttackPose.Windup,
        Ph.Go => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => ph == Ph.Aim;

    private float AimTime => (Rage ? rageAim : aim) * W;

    public override void Begin(in MonsterSense s)
    {
        (ph, n, t) = (Ph.Aim, 0, 0);
        dir = Aim(s, Vector2.UnitX);
        GameSfx.Play("buzzWarn", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        switch (ph)
        {
            case Ph.Aim:
                m.Animation = Monster.Anim.Skill;
                if (t < AimTime - lockBefore) dir = Aim(s, dir);
                Face(dir);
                if (t < AimTime) return false;
                ph = Ph.Go;
                t = 0;
                hit = false;
                sinceHoney = 0;
                GameSfx.Play("beeDash");
                return false;
            case Ph.Go:
                Go(dt, s);
                return false;
            default:
                m.Animation = Monster.Anim.Idle;
                if (t < pause) return false;
                (ph, t) = (Ph.Aim, 0);
                return n >= (Rage ? rageCount : count);
        }
    }

    private void Go(float dt, in MonsterSense s)
    {
        sinceHoney += Dash(dir, lengthPx / goTime * Px * dt, dt).Length();
        if (sinceHoney >= honeyEveryPx * Px && FieldPools.Instance is { } pools)
        {
            sinceHoney = 0;
            pools.AddPool(FieldPools.Kind.Honey, m.Position, honeyRadiusPx, honeyLife, 0, honey0, honey1);
        }
        if (!hit && Touching(s.HeroPos, 12))
        {
            hit = true;
            Hit(damage, m.Position + 0.4f * dir, 0.12f);
        }
        if (t < goTime) return;
        (ph, t) = (Ph.Pause, 0);
        n++;
        m.Ghosts.Clear();
    }
}
