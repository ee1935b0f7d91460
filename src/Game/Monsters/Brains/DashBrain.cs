using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Crouches, then charges straight at where the hero was; walls and the hero throw it back.</summary>
public class DashBrain : MonsterBrain
{
    private static readonly Color DustA = Color.FromBytes(184, 168, 144), DustB = Color.FromBytes(138, 122, 104);

    /// <summary>Charges at a hero nearer than this.</summary>
    public float attackRange = 3.2f;
    public float dashSpeed = 9;
    public float dashMax = 4.2f;
    public float bounceTime = 0.28f;
    public float bounceSpeed = 4.5f;
    public float bounceHeight = 18 / GameUnits.HtmlCellPx;
    public float restTime = 0.7f;

    private State state;
    private float t, cd, go, goMax, ghostT;
    private Vector2 dir = Vector2.UnitX;

    private enum State { Chase, Wind, Dash, Bounce, Rest }

    public override bool Dashing => state == State.Dash;

    public override Vector2 Charge => Dashing ? dir * (goMax - go) : default;

    public override int AttackFacing => state is not (State.Wind or State.Dash) ? 0 : dir.X < 0 ? -1 : 1;

    public override float RollDistance => dir.X < 0 ? -go : go;

    public override bool Winding => state == State.Wind;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Wind => MonsterAttackPose.Windup,
        State.Dash => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float TellTime => m.View?.Art?.tell ?? 0.55f;

    public override void ResetState()
    {
        Become(State.Chase);
        cd = Rand.Rules.NextFloat(0.3f, 1);
        go = goMax = ghostT = 0;
    }

    public override void OnWake() => cd = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        if (state is State.Wind or State.Dash or State.Bounce) Become(State.Rest);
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
                Wind(dt, sense);
                break;
            case State.Dash:
                Dash(dt, sense);
                break;
            case State.Bounce:
                Bounce(dt);
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                if (t < restTime) break;
                Become(State.Chase);
                cd = MathF.Max(cd, Rand.Rules.NextFloat(0.8f, 1.6f));
                break;
        }
    }

    protected virtual void OnDashStep(float step)
    {
    }

    /// <summary>The charge is over.</summary>
    /// <param name="hit">It met the hero.</param>
    protected virtual void OnDashEnd(bool hit)
    {
    }

    /// <summary>Of the ring where it meets the hero.</summary>
    protected virtual Color? HitColor => null;

    private bool Meets(Vector2 hero) => Monster.FlatDistance(hero, m.Position) < m.ChargeReach;

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (cd <= 0 && sense.Distance < attackRange && Sees(sense))
        {
            Become(State.Wind);
            dir = Towards(sense.ToHero);
            m.Animation = Monster.Anim.Skill;
        }
        else if (!Meets(sense.HeroPos))
        {
            m.Chase(dt, sense, 1);
        }
        else
        {
            m.Animation = Monster.Anim.Idle;
        }
    }

    private void Wind(float dt, in MonsterSense sense)
    {
        var tell = TellTime;
        m.Move(-dir * ((1 - MathF.Min(t / tell, 1)) * 0.9f * sense.Slow * dt));
        m.Animation = Monster.Anim.Skill;
        Scrape(dt);
        if (t < tell) return;
        go = 0;
        goMax = MathF.Min(dashMax, sense.Distance + 0.8f);
        Become(State.Dash);
        m.Animation = Monster.Anim.Move;
    }

    private void Scrape(float dt)
    {
        if (FieldFx.Instance is not { } fx || !Rand.Looks.RollChance(14 * dt)) return;
        var at = new Vector2(Rand.Looks.NextFloat(-8, 8) - 20 * dir.X, Rand.Looks.NextFloat(-4, 4)) / FieldFx.CellPx;
        var speed = new Vector2(-dir.X * Rand.Looks.NextFloat(20, 50), Rand.Looks.NextFloat(20, 50)) / FieldFx.CellPx;
        fx.Dot(m.Position + at, speed, 160 / FieldFx.CellPx, 0.3f, Rand.Looks.RollChance(0.5f) ? DustA : DustB, 1);
    }

    private void Dash(float dt, in MonsterSense sense)
    {
        m.Animation = Monster.Anim.Move;
        var step = dashSpeed * sense.Slow * dt;
        var moved = m.Move(dir * step).Length();
        go += step;
        OnDashStep(step);
        Afterimages.Leave(m, ref ghostT, dt);
        var hit = Meets(sense.HeroPos);
        var stopped = hit || moved < 0.3f * step;
        if (!stopped && go < goMax) return;
        if (hit)
        {
            Strike();
            MonsterFx.HitRing(m.Position + 0.4f * dir, HitColor);
            FieldFx.Shake(0.12f);
        }
        OnDashEnd(hit);
        Become(stopped ? State.Bounce : State.Rest);
        m.Ghosts.Clear();
    }

    private void Bounce(float dt)
    {
        var a = MathF.Min(t / bounceTime, 1);
        m.Move(-dir * ((1 - a) * bounceSpeed * dt));
        m.Z = MathF.Sin(a * MathF.PI) * bounceHeight;
        if (a < 1) return;
        m.Z = 0;
        Become(State.Rest);
    }
}
