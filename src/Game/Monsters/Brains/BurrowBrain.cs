using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Follows the hero underground, where nothing can hit the monster. A heap of earth shows where it is. Then the ground trembles under the
/// hero, and the monster comes up at this spot and bites. It can be hit until it digs itself in again.
/// </summary>
public sealed class BurrowBrain : MonsterBrain
{
    private const float DefaultWarningSeconds = 0.8f;
    private const float PeekSecondsBeforeEmerging = 0.32f;
    private const float EmergeSeconds = 0.18f;
    private const float SinkSeconds = 0.4f;
    private const float StopDistanceToHeroCells = 0.9f;
    private const float UndergroundSpeedFactor = 0.8f;

    private static readonly Color DirtColor = Color.FromBytes(122, 90, 68), DirtTopColor = Color.FromBytes(90, 66, 50),
        RingColor = Color.FromBytes(232, 200, 128);

    /// <summary>The monster attacks when the hero is nearer than this. In cells.</summary>
    public float attackRange = 4.5f;
    /// <summary>The bite hits a hero who is nearer than this when the monster comes up. In cells.</summary>
    public float biteRange = 0.8f;
    /// <summary>Seconds that the monster stays above the ground.</summary>
    public float upTime = 1.6f;

    private State state;
    private float secondsInState, attackCooldownSeconds;
    private Vector2 surfacingPosition;

    private enum State { Chase, Windup, Emerge, Exposed, Sink }

    public override bool Emerging => state == State.Emerge;

    public override bool Winding => state == State.Windup;

    public override bool BodyHits => !monster.IsUnderground;

    private float WarningSeconds => monster.View?.Art?.tell ?? DefaultWarningSeconds;

    /// <summary>True when the heap is painted in two parts, one behind the monster and one in front of it.</summary>
    private bool HasTwoPartEarthHeap => monster.View?.Art?.illustratedMoundFront != null;

    public override void ResetState()
    {
        SetState(State.Chase);
        attackCooldownSeconds = Rand.Gameplay.NextFloat(0.3f, 1);
        monster.View?.HideAimMound();
    }

    public override void OnWake() => attackCooldownSeconds = Rand.Gameplay.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        SetState(State.Chase);
        monster.View?.HideAimMound();
        monster.View?.HideMound();
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        secondsInState += dt;
        attackCooldownSeconds -= dt;
        switch (state)
        {
            case State.Chase:
                FollowHero(dt, sense);
                break;
            case State.Windup:
                ShowTremblingGround();
                if (secondsInState >= WarningSeconds) ComeUp(sense.HeroPos);
                break;
            case State.Emerge:
                monster.Animation = Monster.Anim.Idle;
                monster.BuriedShare = 1 - MathF.Min(secondsInState / EmergeSeconds, 1);
                if (secondsInState >= EmergeSeconds) SetState(State.Exposed);
                break;
            case State.Exposed:
                monster.Animation = Monster.Anim.Idle;
                if (secondsInState >= upTime) SetState(State.Sink);
                break;
            case State.Sink:
                monster.BuriedShare = MathF.Min(secondsInState / SinkSeconds, 1);
                if (secondsInState < SinkSeconds) break;
                monster.IsUnderground = true;
                SetState(State.Chase);
                attackCooldownSeconds = Rand.Gameplay.NextFloat(1.4f, 2.4f);
                break;
        }
        UpdateEarthHeap();
    }

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void FollowHero(float dt, in MonsterSense sense)
    {
        monster.IsUnderground = true;
        monster.BuriedShare = 1;
        if (attackCooldownSeconds <= 0 && sense.Distance < attackRange)
        {
            SetState(State.Windup);
            surfacingPosition = sense.HeroPos;
        }
        else if (sense.Distance > StopDistanceToHeroCells)
        {
            monster.Chase(dt, sense, UndergroundSpeedFactor);
        }
        else
        {
            monster.Animation = Monster.Anim.Idle;
        }
    }

    private void ShowTremblingGround()
    {
        monster.Animation = Monster.Anim.Skill;
        var warningTime = WarningSeconds;
        // A heap of earth trembles where the monster will come up. The monster's head looks out of the heap only at the end of the warning.
        var peekStart = MathF.Max(warningTime - PeekSecondsBeforeEmerging, 0);
        var peek = warningTime > 0 ? Math.Clamp((secondsInState - peekStart) / (warningTime - peekStart), 0, 1) : 0;
        // Heaps that consist of a single part are drawn a little higher.
        var height = HasTwoPartEarthHeap ? 1 : 1.2f;
        monster.View?.SetAimMound(isShown: true, surfacingPosition, height, DirtColor, DirtTopColor, isShaking: true, peek);
    }

    private void ComeUp(Vector2 heroAt)
    {
        SetState(State.Emerge);
        monster.Object.WorldPosition = surfacingPosition;
        monster.IsUnderground = false;
        // The body is still completely in the ground. It rises in the state Emerge.
        monster.BuriedShare = 1;
        monster.View?.HideAimMound();
        if (Monster.FlatDistance(heroAt, surfacingPosition) < biteRange) Strike();
        MonsterFx.HitRing(surfacingPosition, RingColor);
        FieldFx.Shake(0.12f);
        monster.Animation = Monster.Anim.Move;
    }

    private void UpdateEarthHeap()
    {
        // During the windup, the heap is shown under the hero instead.
        var isShown = state != State.Windup && (HasTwoPartEarthHeap || monster.BuriedShare > 0.2f);
        var height = state == State.Chase ? 0.6f : monster.BuriedShare;
        if (HasTwoPartEarthHeap) height = 1;
        monster.View?.SetMound(isShown, height, DirtColor, DirtTopColor);
    }
}
