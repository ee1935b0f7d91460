using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Sinks into the sand before the hero, races at him below it, and bursts out.</summary>
public sealed class SandDiveBrain : MonsterBrain
{
    internal static readonly Color Sand = Color.FromBytes(200, 160, 96), SandTop = Color.FromBytes(232, 200, 128);

    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float UsualTell = 0.6f, AttackRange = 4.5f, DiveSpeed = 2.2f, DiveTime = 1.4f, Meets = 0.7f, Reach = 0.95f;
    private const float PopTime = 0.3f, LeapHeight = 48 * Px, RestTime = 0.9f;

    internal static readonly Color[] Splash = [Sand, SandTop];

    private State state;
    private float t, cd;

    private enum State { Chase, Wind, Dive, Pop, Rest }

    public override bool Winding => state == State.Wind;

    public override bool BodyHits => m is { Under: false, Hide: < 0.5f, Z: <= 0 };

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Wind => MonsterAttackPose.Windup,
        State.Pop => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float TellTime => m.View?.Art?.tell ?? UsualTell;

    public override void ResetState()
    {
        Become(State.Chase);
        cd = Rand.Rules.NextFloat(0.3f, 1);
        m.Under = false;
        m.Z = m.Hide = 0;
        m.View?.SetMound(false, 0, Sand, SandTop);
    }

    public override void OnWake() => cd = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        if (state is State.Wind or State.Dive) Become(State.Pop);
        m.View?.SetMound(false, 0, Sand, SandTop);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        t += dt;
        cd -= dt;
        switch (state)
        {
            case State.Chase:
                Approach(dt, sense);
                break;
            case State.Wind:
                m.Animation = Monster.Anim.Skill;
                m.Hide = MathF.Min(t / TellTime, 1);
                if (t < TellTime) break;
                Become(State.Dive);
                m.Under = true;
                break;
            case State.Dive:
                m.Chase(dt, sense, DiveSpeed);
                MonsterFx.Spray(m.Position, 18, dt, Sand, SandTop);
                if (sense.Distance < Meets || t > DiveTime) BurstOut(sense.HeroPos);
                break;
            case State.Pop:
                Leap();
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                if (t < RestTime) break;
                Become(State.Chase);
                cd = MathF.Max(cd, Rand.Rules.NextFloat(0.8f, 1.6f));
                break;
        }
        m.View?.SetMound(m.Hide > 0.2f, state == State.Dive ? 0.6f : m.Hide, Sand, SandTop);
    }

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (cd <= 0 && sense.Distance < AttackRange && Sees(sense)) Become(State.Wind);
        else if (Monster.FlatDistance(sense.HeroPos, m.Position) > m.Stats.radius + Monster.HeroRadius + 10 * Px) m.Chase(dt, sense, 1);
        else m.Animation = Monster.Anim.Idle;
    }

    private void BurstOut(Vector2 heroAt)
    {
        Become(State.Pop);
        m.Under = false;
        if (Monster.FlatDistance(heroAt, m.Position) < Reach)
        {
            Strike();
            MonsterFx.HitRing(m.Position);
        }
        FieldFx.Instance?.Splash(m.Position, Splash, 10);
    }

    private void Leap()
    {
        m.Under = false;
        m.Animation = Monster.Anim.Move;
        var a = MathF.Min(t / PopTime, 1);
        m.Hide = 1 - a;
        m.Z = MathF.Sin(a * MathF.PI) * LeapHeight;
        if (a < 1) return;
        m.Z = 0;
        Become(State.Rest);
    }
}
