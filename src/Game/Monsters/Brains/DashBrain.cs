using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Crouches, then charges straight at where the hero was; walls and the hero throw it back.</summary>
public class DashBrain : MonsterBrain
{
    private static readonly Color DustColor = Color.FromBytes(184, 168, 144), DustDarkColor = Color.FromBytes(138, 122, 104);

    /// <summary>Charges at a hero nearer than this.</summary>
    public float attackRange = 3.2f;
    public float dashSpeed = 9;
    public float dashMax = 4.2f;
    public float bounceTime = 0.28f;
    public float bounceSpeed = 4.5f;
    public float bounceHeight = 18 / GameUnits.HtmlCellPx;
    public float restTime = 0.7f;

    private State state;
    private float stateTime, cooldown, dashDistance, dashLength, afterimageTimer;
    private Vector2 direction = Vector2.UnitX;

    private enum State { Chase, Windup, Dash, Bounce, Rest }

    public override bool Dashing => state == State.Dash;

    public override Vector2 RemainingCharge => Dashing ? direction * (dashLength - dashDistance) : default;

    public override int AttackFacing => state is not (State.Windup or State.Dash) ? 0 : direction.X < 0 ? -1 : 1;

    public override float RollDistance => direction.X < 0 ? -dashDistance : dashDistance;

    public override bool Winding => state == State.Windup;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => MonsterAttackPose.Windup,
        State.Dash => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float TellTime => m.View?.Art?.tell ?? 0.55f;

    public override void ResetState()
    {
        SetState(State.Chase);
        cooldown = Rand.Rules.NextFloat(0.3f, 1);
        dashDistance = dashLength = afterimageTimer = 0;
    }

    public override void OnWake() => cooldown = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        if (state is State.Windup or State.Dash or State.Bounce) SetState(State.Rest);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        stateTime += dt;
        cooldown -= dt;
        switch (state)
        {
            case State.Chase:
                Approach(dt, sense);
                break;
            case State.Windup:
                TickWindup(dt, sense);
                break;
            case State.Dash:
                TickDash(dt, sense);
                break;
            case State.Bounce:
                TickBounce(dt);
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                if (stateTime < restTime) break;
                SetState(State.Chase);
                cooldown = MathF.Max(cooldown, Rand.Rules.NextFloat(0.8f, 1.6f));
                break;
        }
    }

    protected virtual void OnDashStep(float distance)
    {
    }

    /// <summary>The charge is over.</summary>
    /// <param name="hasHitHero">It met the hero.</param>
    protected virtual void OnDashEnd(bool hasHitHero)
    {
    }

    /// <summary>Of the ring where it meets the hero.</summary>
    protected virtual Color? HitColor => null;

    private bool TouchesHero(Vector2 heroAt) => Monster.FlatDistance(heroAt, m.Position) < m.ChargeHitDistance;

    private void SetState(State next)
    {
        state = next;
        stateTime = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (cooldown <= 0 && sense.Distance < attackRange && CanSeeHero(sense))
        {
            SetState(State.Windup);
            direction = GetDirection(sense.ToHero);
            m.Animation = Monster.Anim.Skill;
        }
        else if (!TouchesHero(sense.HeroPos))
        {
            m.Chase(dt, sense, 1);
        }
        else
        {
            m.Animation = Monster.Anim.Idle;
        }
    }

    private void TickWindup(float dt, in MonsterSense sense)
    {
        var tell = TellTime;
        m.Move(-direction * ((1 - MathF.Min(stateTime / tell, 1)) * 0.9f * sense.Slow * dt));
        m.Animation = Monster.Anim.Skill;
        ThrowDust(dt);
        if (stateTime < tell) return;
        dashDistance = 0;
        dashLength = MathF.Min(dashMax, sense.Distance + 0.8f);
        SetState(State.Dash);
        m.Animation = Monster.Anim.Move;
    }

    private void ThrowDust(float dt)
    {
        if (FieldFx.Instance is not { } fx || !Rand.Looks.RollChance(14 * dt)) return;
        var at = new Vector2(Rand.Looks.NextFloat(-8, 8) - 20 * direction.X, Rand.Looks.NextFloat(-4, 4)) / FieldFx.CellPx;
        var speed = new Vector2(-direction.X * Rand.Looks.NextFloat(20, 50), Rand.Looks.NextFloat(20, 50)) / FieldFx.CellPx;
        fx.Dot(m.Position + at, speed, 160 / FieldFx.CellPx, 0.3f, Rand.Looks.RollChance(0.5f) ? DustColor : DustDarkColor, 1);
    }

    private void TickDash(float dt, in MonsterSense sense)
    {
        m.Animation = Monster.Anim.Move;
        var step = dashSpeed * sense.Slow * dt;
        var moved = m.Move(direction * step).Length();
        dashDistance += step;
        OnDashStep(step);
        Afterimages.AddWhenDue(m, ref afterimageTimer, dt);
        var hit = TouchesHero(sense.HeroPos);
        var stopped = hit || moved < 0.3f * step;
        if (!stopped && dashDistance < dashLength) return;
        if (hit)
        {
            Strike();
            MonsterFx.HitRing(m.Position + 0.4f * direction, HitColor);
            FieldFx.Shake(0.12f);
        }
        OnDashEnd(hit);
        SetState(stopped ? State.Bounce : State.Rest);
        m.Ghosts.Clear();
    }

    private void TickBounce(float dt)
    {
        var a = MathF.Min(stateTime / bounceTime, 1);
        m.Move(-direction * ((1 - a) * bounceSpeed * dt));
        m.Z = MathF.Sin(a * MathF.PI) * bounceHeight;
        if (a < 1) return;
        m.Z = 0;
        SetState(State.Rest);
    }
}
