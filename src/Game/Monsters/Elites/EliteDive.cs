using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Digs itself in, follows the hero in the sand, bursts out under him and shoots its stings.</summary>
public sealed class EliteDive : EliteSkill
{
    public PixelShotArt? sting;
    public float sink = 0.5f;
    /// <summary>Seconds in the sand.</summary>
    public float under = 1.6f, rageUnder = 1.3f;
    public float speedPx = 250, rageSpeedPx = 330;
    public float popRadiusPx = 100, lockWarn = 0.55f;
    public float upTime = 0.35f, upPx = 90;
    /// <summary>Seconds between landing and the stings.</summary>
    public float tell = 0.35f;
    public int stings = 3, rageStings = 5;
    /// <summary>Between two stings, in radians.</summary>
    public float spread = 0.28f;
    public float stingSpeedPx = 440;
    public float rest = 0.4f;
    public float damage = 0.83f, stingDamage = 0.4f;

    private Ph ph;

    public EliteDive() => range = 10;

    private enum Ph { Sink, Under, Lock, Up, Tell, Rest }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Sink or Ph.Tell => MonsterAttackPose.Windup,
        Ph.Up => MonsterAttackPose.Strike,
        Ph.Rest when t < 0.3f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => ph is Ph.Sink or Ph.Tell;

    public override bool BodyHits => ph is Ph.Tell or Ph.Rest;

    public override void Begin(in MonsterSense s)
    {
        Become(Ph.Sink);
        GameSfx.Play("burrow");
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        switch (ph)
        {
            case Ph.Sink:
                Sink(dt);
                break;
            case Ph.Under:
                Follow(dt, s);
                break;
            case Ph.Lock:
                Lock(dt, s);
                break;
            case Ph.Up:
                Leap();
                break;
            case Ph.Tell:
                m.Animation = Monster.Anim.Skill;
                if (t < tell * W) break;
                Sting(s);
                Become(Ph.Rest);
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                return t >= rest;
        }
        m.View?.SetMound(m.Hide > 0.2f, ph == Ph.Sink ? m.Hide : 0.6f, SandDiveBrain.Sand, SandDiveBrain.SandTop);
        return false;
    }

    public override void Stop()
    {
        base.Stop();
        m.Under = false;
        m.Z = m.Hide = 0;
        m.View?.SetMound(false, 0, SandDiveBrain.Sand, SandDiveBrain.SandTop);
    }

    private void Become(Ph next) => (ph, t) = (next, 0);

    private void Spray(float rate, float dt) =>
        MonsterFx.Spray(m.Position, rate, dt, SandDiveBrain.Sand, SandDiveBrain.SandTop);

    private void Sink(float dt)
    {
        m.Animation = Monster.Anim.Skill;
        m.Hide = Math.Clamp(t / sink, 0, 1);
        Spray(18, dt);
        if (t < sink) return;
        Become(Ph.Under);
        m.Under = true;
    }

    private void Follow(float dt, in MonsterSense s)
    {
        var speed = (Rage ? rageSpeedPx : speedPx) * Px * s.Slow;
        if (s.Distance > 0.1f) m.Move(s.ToHero / s.Distance * (speed * dt));
        m.Animation = Monster.Anim.Move;
        Spray(18, dt);
        if (t < (Rage ? rageUnder : under)) return;
        Become(Ph.Lock);
        GameSfx.Play("lockOn", 0.6f);
    }

    private void Lock(float dt, in MonsterSense s)
    {
        OwnWarn.ShowSmooth(m.Position, popRadiusPx, Math.Clamp(t / (lockWarn * W), 0, 1));
        Spray(30, dt);
        if (t < lockWarn * W) return;
        OwnWarn.Hide();
        Become(Ph.Up);
        m.Under = false;
        m.Hide = 0;
        if (Monster.FlatDistance(s.HeroPos, m.Position) < popRadiusPx * Px) Hit(damage, m.Position);
        FieldFx.Instance?.Splash(m.Position, SandDiveBrain.Splash, 20);
        FieldFx.Shake(0.3f);
        GameSfx.Play("burst");
    }

    private void Leap()
    {
        m.Animation = Monster.Anim.Move;
        var u = Math.Clamp(t / upTime, 0, 1);
        m.Z = u < 1 ? upPx * Px * MathF.Sin(MathF.PI * u) : 0;
        if (u >= 1) Become(Ph.Tell);
    }

    private void Sting(in MonsterSense s)
    {
        var way = Aim(s, Vector2.UnitX);
        var (middle, n) = (MathF.Atan2(way.Y, way.X), Rage ? rageStings : stings);
        for (var i = 0; i < n && Shot() is { } shot; i++)
        {
            var (sin, cos) = MathF.SinCos(middle + (i - (n - 1) / 2f) * spread);
            shot.Line(sting, m.Position, LaunchZ, new Vector2(cos, sin), stingSpeedPx, false, Dmg(stingDamage), 0, 0);
        }
        GameSfx.Play("stingShot");
    }
}
