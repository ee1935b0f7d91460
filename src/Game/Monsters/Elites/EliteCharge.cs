using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Takes aim and charges in a straight line; a wall stops it with a crack of ice.</summary>
public sealed class EliteCharge : EliteSkill
{
    private static readonly Color IceA = Color.FromBytes(207, 232, 255), IceB = Color.FromBytes(159, 216, 255);
    private static readonly Color[] Ice = [IceA, IceB];

    /// <summary>Seconds of taking aim; towards their end it no longer turns.</summary>
    public float wind = 0.65f, lockBefore = 0.2f;
    public float lengthPx = 430, speedPx = 980;
    public float rest = 0.45f;
    public int count = 1, rageCount = 2;
    public float damage = 0.67f;

    private Ph ph;
    private int n;
    private bool hit;
    private float gone;
    private Vector2 dir;

    public EliteCharge() => range = 7;

    private enum Ph { Wind, Go, Rest }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Wind => MonsterAttackPose.Windup,
        Ph.Go => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => ph == Ph.Wind;

    public override bool Dashing => ph == Ph.Go;

    public override Vector2 Charge => Dashing && !hit ? Vector2.Normalize(OnGround(dir)) * (lengthPx * Px - gone) : default;

    public override float RollDistance => dir.X < 0 ? -gone : gone;

    public override void Begin(in MonsterSense s)
    {
        n = 0;
        WindUp(s);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        switch (ph)
        {
            case Ph.Wind:
                m.Animation = Monster.Anim.Skill;
                if (t < wind * W - lockBefore) dir = Aim(s, dir);
                Face(dir);
                if (t >= wind * W) Start();
                return false;
            case Ph.Go:
                Go(dt, s);
                return false;
            default:
                m.Animation = Monster.Anim.Idle;
                if (t < rest) return false;
                if (n >= (Rage ? rageCount : count)) return true;
                WindUp(s);
                return false;
        }
    }

    private void WindUp(in MonsterSense s)
    {
        (ph, t) = (Ph.Wind, 0);
        dir = Aim(s, Vector2.UnitX);
        GameSfx.Play("chargeUp", 0.5f);
    }

    private void Start()
    {
        ph = Ph.Go;
        t = 0;
        gone = 0;
        hit = false;
        GameSfx.Play("dash");
    }

    private void Go(float dt, in MonsterSense s)
    {
        var step = speedPx * Px * s.Slow * dt;
        var moved = Dash(dir, step, dt).Length();
        gone += moved;
        MonsterFx.Spray(m.Position, 30, dt, IceA, IceA);
        if (!hit && Touching(s.HeroPos, 10))
        {
            hit = true;
            Hit(damage, m.Position + 0.4f * dir, 0.15f);
        }
        var blocked = moved < 0.3f * step * OnGround(dir).Length();
        if (blocked)
        {
            FieldFx.Shake(0.25f);
            FieldFx.Instance?.Splash(m.Position, Ice, 12);
            GameSfx.Play("iceCrack");
        }
        if (!blocked && gone < lengthPx * Px) return;
        (ph, t) = (Ph.Rest, 0);
        n++;
        m.Ghosts.Clear();
    }
}
