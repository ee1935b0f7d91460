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

    private const float StrikePad = 14 / GameUnits.HtmlCellPx, StrikeTime = 0.15f;
    /// <summary>The part of a hop's rhythm that is spent in the air.</summary>
    private const float Leaves = 0.18f, Lands = 0.62f;

    private static readonly Color SporeColor = Color.FromBytes(213, 173, 105);

    public SlimeMove slime;

    private State state;
    private float t;
    private Instant age;
    private bool chasing;

    private enum State { Chase, Wind, Rest }

    public override bool Winding => state == State.Wind;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Wind => MonsterAttackPose.Windup,
        State.Rest when t < StrikeTime => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private float Phase => age.GetCycleProgress(1.0 / Style(slime).Period);

    public override void ResetState()
    {
        Become(State.Chase);
        age = new Instant(Rand.Rules.NextFloat(0, 2));
        chasing = false;
        m.Z = 0;
    }

    public override void Calm()
    {
        Become(State.Chase);
        chasing = false;
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        t += dt;
        chasing = false;
        if (state == State.Rest)
        {
            Stand(Monster.Anim.Idle);
            if (t >= m.Stats.rest) Become(State.Chase);
            return;
        }
        var near = Monster.FlatDistance(sense.HeroPos, m.Position);
        if (state == State.Wind)
        {
            Stand(Monster.Anim.Skill);
            if (t >= m.Stats.windup) Hit(near, sense);
        }
        else if (near < m.Stats.reach)
        {
            Become(State.Wind);
        }
        else if (sense.Distance < m.Stats.chaseRange)
        {
            age += dt * (sense.Slow < 1 ? 0.3f : 1);
            chasing = true;
            m.Chase(dt, sense, Pace());
        }
        else
        {
            Stand(Monster.Anim.Idle);
        }
    }

    public override SlimeAct Slime(out float progress)
    {
        progress = 0;
        if (slime == SlimeMove.None) return SlimeAct.None;
        if (state == State.Rest && t < StrikeTime)
        {
            progress = t / StrikeTime;
            return SlimeAct.Strike;
        }
        if (state == State.Wind)
        {
            progress = t;
            return SlimeAct.Wind;
        }
        if (!chasing) return SlimeAct.Idle;
        progress = Phase;
        return slime == SlimeMove.Slide ? SlimeAct.Slide : SlimeAct.Hop;
    }

    /// <summary>Seconds between two hops, and how high they go.</summary>
    private static (float Period, float Height) Style(SlimeMove move) => move switch
    {
        SlimeMove.Hop => (0.95f, 26 / GameUnits.HtmlCellPx),
        SlimeMove.Float => (1.2f, 44 / GameUnits.HtmlCellPx),
        SlimeMove.Heavy => (1.5f, 12 / GameUnits.HtmlCellPx),
        _ => (1.1f, 0),
    };

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void Stand(Monster.Anim how)
    {
        m.Animation = how;
        m.Z = 0;
    }

    private void Hit(float near, in MonsterSense sense)
    {
        if (m.View?.Art is { attack: "puff", illustratedAttack: not null } art)
            FieldFx.Instance?.Burst(m.Position + new Vector2(0, 0.45f * art.Height(false)), SporeColor, 12);
        if (near < m.Stats.reach + StrikePad)
        {
            Strike();
            MonsterFx.HitRing(m.Position + 0.3f * Towards(sense.ToHero));
        }
        Become(State.Rest);
    }

    /// <summary>How fast it moves at this point of its rhythm; lifts it off the ground in a hop.</summary>
    private float Pace()
    {
        m.Z = 0;
        if (slime is SlimeMove.None or SlimeMove.Slide) return 1;
        var weight = slime == SlimeMove.Heavy ? 0.75f : 1;
        var a = Phase;
        if (a is <= Leaves or >= Lands) return 0.36f * weight;
        m.Z = MathF.Sin((a - Leaves) / (Lands - Leaves) * MathF.PI) * Style(slime).Height;
        return 1.8f * weight;
    }
}
