/*
 * Runs a monster as a state machine that goes from Chase through Windup, Dive, Leap and Rest back
 * to Chase. Tick advances both timers, runs the current state and then redraws the sand heap from
 * the result. SetState restarts the clock against which the timed states are measured. The states
 * write IsUnderground, BuriedShare and Z on the monster, and BodyHits reads them back, so every
 * way out of the ground has to restore all three.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Sinks into the sand near the hero, races towards him underground, and bursts out.</summary>
public sealed class SandDiveBrain : MonsterBrain
{
    internal static readonly Color Sand = Color.FromBytes(200, 160, 96), SandTop = Color.FromBytes(232, 200, 128);

    private const float CellsPerPx = 1 / GameUnits.HtmlCellPx;
    private const float DefaultWarningSeconds = 0.6f;
    private const float DiveSeconds = 1.4f;
    private const float LeapSeconds = 0.3f;
    private const float RestSeconds = 0.9f;
    private const float AttackRangeCells = 4.5f;
    private const float DiveSpeedFactor = 2.2f;
    private const float SurfacingDistanceToHeroCells = 0.7f;
    private const float HitDistanceCells = 0.95f;
    private const float LeapHeightCells = 48 * CellsPerPx;

    internal static readonly Color[] SandColors = [Sand, SandTop];

    private State state;
    private float secondsInState, attackCooldownSeconds;

    private enum State { Chase, Windup, Dive, Leap, Rest }

    public override bool Winding => state == State.Windup;

    /// <summary>
    /// Contact counts only above ground, less than half buried and not in mid-air. With a warning
    /// of 0.6 s, it ends 0.3 s into the windup, when BuriedShare reaches 0.5.
    /// </summary>
    public override bool BodyHits => monster is { IsUnderground: false, BuriedShare: < 0.5f, Z: <= 0 };

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => MonsterAttackPose.Windup,
        State.Leap => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float WarningSeconds => monster.View?.Art?.tell ?? DefaultWarningSeconds;

    public override void ResetState()
    {
        SetState(State.Chase);
        attackCooldownSeconds = Rand.Gameplay.NextFloat(0.3f, 1);
        monster.IsUnderground = false;
        monster.Z = monster.BuriedShare = 0;
        monster.View?.HideMound();
    }

    public override void OnWake() => attackCooldownSeconds = Rand.Gameplay.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        // Leaving through Leap lets TickLeap clear IsUnderground and bring BuriedShare back to 0.
        // A direct change to Chase would leave the monster buried. BurstOut is skipped, so this
        // way up does not strike the hero.
        if (state is State.Windup or State.Dive) SetState(State.Leap);
        monster.View?.HideMound();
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
                monster.Animation = Monster.Anim.Skill;
                monster.BuriedShare = MathF.Min(secondsInState / WarningSeconds, 1);
                if (secondsInState < WarningSeconds) break;
                SetState(State.Dive);
                monster.IsUnderground = true;
                break;
            case State.Dive:
                monster.Chase(dt, sense, DiveSpeedFactor);
                MonsterFx.Spray(monster.Position, grainsPerSecond: 18, dt, Sand, SandTop);
                // The time limit ends a dive that never gets close to the hero.
                if (sense.Distance < SurfacingDistanceToHeroCells || secondsInState > DiveSeconds) BurstOut(sense.HeroPos);
                break;
            case State.Leap:
                TickLeap();
                break;
            case State.Rest:
                monster.Animation = Monster.Anim.Idle;
                if (secondsInState < RestSeconds) break;
                SetState(State.Chase);
                // The cooldown keeps falling in all states and is usually below zero by now.
                // Without this minimum, the next windup could start at once.
                attackCooldownSeconds = MathF.Max(attackCooldownSeconds, Rand.Gameplay.NextFloat(0.8f, 1.6f));
                break;
        }
        // A heap of sand grows while the monster sinks into the ground. It is lower while the monster moves underground.
        var heapHeight = state == State.Dive ? 0.6f : monster.BuriedShare;
        monster.View?.SetMound(isShown: monster.BuriedShare > 0.2f, heapHeight, Sand, SandTop);
    }

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (attackCooldownSeconds <= 0 && sense.Distance < AttackRangeCells && CanSeeHero(sense)) SetState(State.Windup);
        else if (!TouchesHero(sense.HeroPos)) monster.Chase(dt, sense, speedFactor: 1);
        else monster.Animation = Monster.Anim.Idle;
    }

    private void BurstOut(Vector2 heroAt)
    {
        SetState(State.Leap);
        monster.IsUnderground = false;
        // The distance is measured again because Chase has just moved the monster. After a dive
        // that ran out of time, the hero may be too far away, and the leap then follows without a
        // strike.
        if (Monster.FlatDistance(heroAt, monster.Position) < HitDistanceCells)
        {
            Strike();
            MonsterFx.HitRing(monster.Position);
        }
        FieldFx.Instance?.Splash(monster.Position, SandColors, count: 10);
    }

    private void TickLeap()
    {
        monster.IsUnderground = false;
        monster.Animation = Monster.Anim.Move;
        var progress = MathF.Min(secondsInState / LeapSeconds, 1);
        monster.BuriedShare = 1 - progress;
        // Half a sine wave: after 0.15 s of 0.3 s, progress is 0.5, the height is at its full 48
        // px and BuriedShare is 0.5.
        monster.Z = MathF.Sin(progress * MathF.PI) * LeapHeightCells;
        if (progress < 1) return;
        // The sine of a rounded pi is not exactly 0, so the landing sets the height itself.
        monster.Z = 0;
        SetState(State.Rest);
    }
}
