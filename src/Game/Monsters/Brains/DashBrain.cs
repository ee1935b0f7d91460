using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Crouches, then charges in a straight line at the position of the hero. Walls and the hero throw the monster back.</summary>
public class DashBrain : MonsterBrain
{
    /// <summary>Speed at which the monster moves backwards when its windup begins.</summary>
    private const float WindupRetreatCellsPerSecond = 0.9f;

    private static readonly Color DustColor = Color.FromBytes(184, 168, 144), DustDarkColor = Color.FromBytes(138, 122, 104);

    // Lengths are cells, and times are seconds. A wall or the hero throws the monster back ("bounce") at the end of a charge ("dash").
    public float attackRange = 3.2f;
    public float dashSpeed = 9;
    public float dashMax = 4.2f;
    public float bounceTime = 0.28f;
    public float bounceSpeed = 4.5f;
    public float bounceHeight = 18 / GameUnits.HtmlCellPx;
    public float restTime = 0.7f;

    private State state;
    private float secondsInState, attackCooldownSeconds, secondsSinceAfterimage;
    /// <summary>The distance that the monster has covered in this charge, and the distance after which it ends.</summary>
    private float coveredDashDistance, plannedDashDistance;
    private Vector2 direction = Vector2.UnitX;

    private enum State { Chase, Windup, Dash, Bounce, Rest }

    public override bool Dashing => state == State.Dash;

    public override Vector2 RemainingChargePath => Dashing ? direction * (plannedDashDistance - coveredDashDistance) : default;

    public override int AttackFacing
    {
        get
        {
            if (state is not (State.Windup or State.Dash)) return 0;
            return direction.X < 0 ? -1 : 1;
        }
    }

    public override float RollDistance => direction.X < 0 ? -coveredDashDistance : coveredDashDistance;

    public override bool Winding => state == State.Windup;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => MonsterAttackPose.Windup,
        State.Dash => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float WarningSeconds => monster.View?.Art?.tell ?? 0.55f;

    public override void ResetState()
    {
        SetState(State.Chase);
        attackCooldownSeconds = Rand.Gameplay.NextFloat(0.3f, 1);
        coveredDashDistance = plannedDashDistance = secondsSinceAfterimage = 0;
    }

    public override void OnWake() => attackCooldownSeconds = Rand.Gameplay.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        if (state is State.Windup or State.Dash or State.Bounce) SetState(State.Rest);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        secondsInState += dt;
        attackCooldownSeconds -= dt;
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
            case State.Rest:
                monster.Animation = Monster.Anim.Idle;
                if (secondsInState < restTime) break;
                SetState(State.Chase);
                attackCooldownSeconds = MathF.Max(attackCooldownSeconds, Rand.Gameplay.NextFloat(0.8f, 1.6f));
                break;
        }
    }

    /// <summary>Called in each frame of a charge, with the distance covered in this frame.</summary>
    protected virtual void OnDashStep(float distance)
    {
    }

    protected virtual void OnDashEnd(bool hasHitHero)
    {
    }

    /// <summary>Colour of the ring where a charge hits the hero. Null for white.</summary>
    protected virtual Color? HitColor => null;

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (attackCooldownSeconds <= 0 && sense.Distance < attackRange && CanSeeHero(sense))
        {
            SetState(State.Windup);
            direction = GetUnitDirection(sense.ToHero);
            monster.Animation = Monster.Anim.Skill;
        }
        else if (!TouchesHero(sense.HeroPos))
        {
            monster.Chase(dt, sense, speedFactor: 1);
        }
        else
        {
            monster.Animation = Monster.Anim.Idle;
        }
    }

    private void TickWindup(float dt, in MonsterSense sense)
    {
        var warningTime = WarningSeconds;
        // Move backwards a little, more and more slowly.
        var remainingShare = 1 - MathF.Min(secondsInState / warningTime, 1);
        monster.Move(-direction * (remainingShare * WindupRetreatCellsPerSecond * sense.MonsterSpeedFactor * dt));
        monster.Animation = Monster.Anim.Skill;
        ThrowDust(dt);
        if (secondsInState < warningTime) return;
        coveredDashDistance = 0;
        // Charge a little farther than to the hero, so that he is also hit if he steps back slightly.
        plannedDashDistance = MathF.Min(dashMax, sense.Distance + 0.8f);
        SetState(State.Dash);
        monster.Animation = Monster.Anim.Move;
    }

    private void ThrowDust(float dt)
    {
        if (FieldFx.Instance is not { } fx || !Rand.Visuals.RollChance(14 * dt)) return;
        var offset = new Vector2(Rand.Visuals.NextFloat(-8, 8) - 20 * direction.X, Rand.Visuals.NextFloat(-4, 4)) / FieldFx.PxPerCell;
        var speed = new Vector2(-direction.X * Rand.Visuals.NextFloat(20, 50), Rand.Visuals.NextFloat(20, 50)) / FieldFx.PxPerCell;
        fx.Dot(monster.Position + offset, speed, 160 / FieldFx.PxPerCell, life: 0.3f, Rand.Visuals.RollChance(0.5f) ? DustColor : DustDarkColor, 1);
    }

    private void TickDash(float dt, in MonsterSense sense)
    {
        monster.Animation = Monster.Anim.Move;
        var step = dashSpeed * sense.MonsterSpeedFactor * dt;
        var moved = monster.Move(direction * step).Length();
        coveredDashDistance += step;
        OnDashStep(step);
        Afterimages.AddWhenDue(monster, ref secondsSinceAfterimage, dt);
        var hasHitHero = TouchesHero(sense.HeroPos);
        // If the monster has hardly moved, a wall is in its way.
        var isStopped = hasHitHero || moved < 0.3f * step;
        if (!isStopped && coveredDashDistance < plannedDashDistance) return;
        if (hasHitHero)
        {
            Strike();
            MonsterFx.HitRing(monster.Position + 0.4f * direction, HitColor);
            FieldFx.Shake(0.12f);
        }
        OnDashEnd(hasHitHero);
        // The monster bounces back from a wall, and also from the hero.
        SetState(isStopped ? State.Bounce : State.Rest);
        monster.AfterimagePositionsWithHeight.Clear();
    }

    private void TickBounce(float dt)
    {
        var progress = MathF.Min(secondsInState / bounceTime, 1);
        monster.Move(-direction * ((1 - progress) * bounceSpeed * dt));
        monster.Z = MathF.Sin(progress * MathF.PI) * bounceHeight;
        if (progress < 1) return;
        monster.Z = 0;
        SetState(State.Rest);
    }
}
