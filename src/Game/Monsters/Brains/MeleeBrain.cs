using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Chases the hero, stops beside him, draws back, strikes once and rests. Who steps away in time isn't hit. Slimes do the
/// same, each kind with its own way of moving.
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

    private const float StrikePadding = 14 / GameUnits.HtmlCellPx, StrikeTime = 0.15f;
    /// <summary>The part of a hop's rhythm that is spent in the air.</summary>
    private const float HopTakeOff = 0.18f, HopLanding = 0.62f;

    private static readonly Color SporeColor = Color.FromBytes(213, 173, 105);

    public SlimeMove slime;

    private State state;
    private float stateTime;
    private Instant hopClock;
    private bool isChasing;

    private enum State { Chase, Windup, Rest }

    public override bool Winding => state == State.Windup;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Windup => MonsterAttackPose.Windup,
        State.Rest when stateTime < StrikeTime => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float HopProgress => hopClock.GetCycleProgress(1.0 / GetHopStyle(slime).Period);

    public override void ResetState()
    {
        SetState(State.Chase);
        hopClock = new Instant(Rand.Rules.NextFloat(0, 2));
        isChasing = false;
        m.Z = 0;
    }

    public override void Calm()
    {
        SetState(State.Chase);
        isChasing = false;
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        stateTime += dt;
        isChasing = false;
        if (state == State.Rest)
        {
            StandStill(Monster.Anim.Idle);
            if (stateTime >= m.Stats.rest) SetState(State.Chase);
            return;
        }
        var near = Monster.FlatDistance(sense.HeroPos, m.Position);
        if (state == State.Windup)
        {
            StandStill(Monster.Anim.Skill);
            if (stateTime >= m.Stats.windup) ReleaseStrike(near, sense);
        }
        else if (near < m.Stats.reach)
        {
            SetState(State.Windup);
        }
        else if (sense.Distance < m.Stats.chaseRange)
        {
            hopClock += dt * (sense.Slow < 1 ? 0.3f : 1);
            isChasing = true;
            m.Chase(dt, sense, TickHop());
        }
        else
        {
            StandStill(Monster.Anim.Idle);
        }
    }

    public override SlimeAct Slime(out float progress)
    {
        progress = 0;
        if (slime == SlimeMove.None) return SlimeAct.None;
        if (state == State.Rest && stateTime < StrikeTime)
        {
            progress = stateTime / StrikeTime;
            return SlimeAct.Strike;
        }
        if (state == State.Windup)
        {
            progress = stateTime;
            return SlimeAct.Windup;
        }
        if (!isChasing) return SlimeAct.Idle;
        progress = HopProgress;
        return slime == SlimeMove.Slide ? SlimeAct.Slide : SlimeAct.Hop;
    }

    /// <summary>Seconds between two hops, and how high they go.</summary>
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
        stateTime = 0;
    }

    private void StandStill(Monster.Anim animation)
    {
        m.Animation = animation;
        m.Z = 0;
    }

    private void ReleaseStrike(float heroDistance, in MonsterSense sense)
    {
        if (m.View?.Art is { attack: "puff", illustratedAttack: not null } art)
            FieldFx.Instance?.Burst(m.Position + new Vector2(0, 0.45f * art.Height(false)), SporeColor, 12);
        if (heroDistance < m.Stats.reach + StrikePadding)
        {
            Strike();
            MonsterFx.HitRing(m.Position + 0.3f * GetDirection(sense.ToHero));
        }
        SetState(State.Rest);
    }

    /// <summary>How fast it moves at this point of its rhythm; lifts it off the ground in a hop.</summary>
    private float TickHop()
    {
        m.Z = 0;
        if (slime is SlimeMove.None or SlimeMove.Slide) return 1;
        var weight = slime == SlimeMove.Heavy ? 0.75f : 1;
        var a = HopProgress;
        if (a is <= HopTakeOff or >= HopLanding) return 0.36f * weight;
        m.Z = MathF.Sin((a - HopTakeOff) / (HopLanding - HopTakeOff) * MathF.PI) * GetHopStyle(slime).Height;
        return 1.8f * weight;
    }
}
