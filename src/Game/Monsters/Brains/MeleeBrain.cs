using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Chases the hero, stops beside him, winds up, strikes once and rests. The strike misses a hero who steps away in time. Slimes use this
/// brain, too, and each kind of slime has its own way of moving.
/// </summary>
public sealed class MeleeBrain : MonsterBrain
{
    public enum SlimeMove
    {
        None = 0,
        Hop = 1,
        Float = 2,
        Heavy = 3,
        Slide = 4,
    }

    private const float ExtraStrikeReachCells = 14 / GameUnits.HtmlCellPx;
    private const float StrikeSeconds = 0.15f;
    // A hopping slime is slow on the ground and fast in the air. 1 is its normal walking speed.
    private const float SpeedFactorBetweenHops = 0.36f;
    private const float SpeedFactorInHop = 1.8f;
    private const float HeavySlimeSpeedFactor = 0.75f;
    // The slime is in the air between these shares of a hop.
    private const float HopTakeOffProgress = 0.18f;
    private const float HopLandingProgress = 0.62f;

    private static readonly Color SporeColor = Color.FromBytes(213, 173, 105);

    public SlimeMove slime;

    private State state;
    private float secondsInState;
    /// <summary>Times the hops of a slime. The clock runs only while the slime chases the hero, and runs slower while the slime is slowed.</summary>
    private Instant hopClock;
    private bool isChasing;

    private enum State { Chase, Windup, Rest }

    public override bool Winding => state == State.Windup;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => MonsterAttackPose.Windup,
        State.Rest when secondsInState < StrikeSeconds => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float HopProgress => hopClock.GetCycleProgress(1.0 / GetHopStyle(slime).Period);

    public override void ResetState()
    {
        SetState(State.Chase);
        hopClock = new Instant(Rand.Gameplay.NextFloat(0, 2));
        isChasing = false;
        monster.Z = 0;
    }

    public override void Calm()
    {
        SetState(State.Chase);
        isChasing = false;
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        secondsInState += dt;
        isChasing = false;
        if (state == State.Rest)
        {
            StandStill(Monster.Anim.Idle);
            if (secondsInState >= monster.Stats.rest) SetState(State.Chase);
            return;
        }
        // Measured on the ground, so that the monster strikes equally far in all directions. sense.Distance is measured on the screen.
        var groundDistance = Monster.FlatDistance(sense.HeroPos, monster.Position);
        if (state == State.Windup)
        {
            StandStill(Monster.Anim.Skill);
            if (secondsInState >= monster.Stats.windup) ReleaseStrike(groundDistance, sense);
        }
        else if (groundDistance < monster.Stats.reach)
        {
            SetState(State.Windup);
        }
        else if (sense.Distance < monster.Stats.chaseRange)
        {
            isChasing = true;
            // Slimes hop while they chase the hero. A slowed slime hops at 30 % of its normal rate, whether it is slowed a little or a lot.
            var isSlowed = sense.MonsterSpeedFactor < 1;
            hopClock += dt * (isSlowed ? 0.3f : 1);
            monster.Z = GetHeightAboveGroundCells();
            monster.Chase(dt, sense, GetHopSpeedFactor());
        }
        else
        {
            StandStill(Monster.Anim.Idle);
        }
    }

    public override SlimeAct Slime(out float progressOrSeconds)
    {
        progressOrSeconds = 0;
        if (slime == SlimeMove.None) return SlimeAct.None;
        // The strike itself takes only a moment. It is shown at the beginning of the rest.
        if (state == State.Rest && secondsInState < StrikeSeconds)
        {
            progressOrSeconds = secondsInState / StrikeSeconds;
            return SlimeAct.Strike;
        }
        if (state == State.Windup)
        {
            progressOrSeconds = secondsInState;
            return SlimeAct.Windup;
        }
        if (!isChasing) return SlimeAct.Idle;
        progressOrSeconds = HopProgress;
        return slime == SlimeMove.Slide ? SlimeAct.Slide : SlimeAct.Hop;
    }

    /// <summary>Returns the seconds between two hops, and the height of a hop.</summary>
    private static (float Period, float Height) GetHopStyle(SlimeMove move) => move switch
    {
        SlimeMove.Hop => (0.95f, 26 / GameUnits.HtmlCellPx),
        SlimeMove.Float => (1.2f, 44 / GameUnits.HtmlCellPx),
        SlimeMove.Heavy => (1.5f, 12 / GameUnits.HtmlCellPx),
        _ => (1.1f, 0),
    };

    private void SetState(State next)
    {
        state = next;
        secondsInState = 0;
    }

    private void StandStill(Monster.Anim animation)
    {
        monster.Animation = animation;
        monster.Z = 0;
    }

    private void ReleaseStrike(float groundDistance, in MonsterSense sense)
    {
        // "puff" is the attack of mushrooms. They also release spores from the middle of their body, but only if they have a sprite for the attack.
        if (monster.View?.Art is { attack: "puff", illustratedAttack: not null } art)
            FieldFx.Instance?.Burst(monster.Position + new Vector2(0, 0.45f * art.Height(elite: false)), SporeColor, count: 12);
        if (groundDistance < monster.Stats.reach + ExtraStrikeReachCells)
        {
            Strike();
            MonsterFx.HitRing(monster.Position + 0.3f * GetUnitDirection(sense.ToHero));
        }
        SetState(State.Rest);
    }

    private bool IsInAir => IsHoppingSlime && HopProgress is > HopTakeOffProgress and < HopLandingProgress;

    private bool IsHoppingSlime => slime is not (SlimeMove.None or SlimeMove.Slide);

    private float GetHeightAboveGroundCells()
    {
        if (!IsInAir) return 0;
        var progressInAir = (HopProgress - HopTakeOffProgress) / (HopLandingProgress - HopTakeOffProgress);
        return MathF.Sin(progressInAir * MathF.PI) * GetHopStyle(slime).Height;
    }

    private float GetHopSpeedFactor()
    {
        if (!IsHoppingSlime) return 1;
        var heavyFactor = slime == SlimeMove.Heavy ? HeavySlimeSpeedFactor : 1;
        return (IsInAir ? SpeedFactorInHop : SpeedFactorBetweenHops) * heavyFactor;
    }
}
