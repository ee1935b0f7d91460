using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>Leaps to where the hero stood when it drew back: who moves on isn't hit.</summary>
public sealed class JumpBrain : MonsterBrain
{
    public enum Mode
    {
        /// <summary>A quick pounce that bites.</summary>
        Spring = 0,
        /// <summary>A high leap that shakes the ground around it; a disc shows where.</summary>
        Hop = 1,
    }

    private const float Px = 1 / GameUnits.HtmlCellPx;
    private const float RestTime = 0.7f, ShownStrike = 0.08f, WarnPx = 95, QuakeRange = 1.1f;

    private static readonly Color Wave = Color.FromBytes(220, 240, 255);
    private static readonly Color[] Snow = [Color.FromBytes(232, 246, 255), Color.FromBytes(184, 220, 240)];

    private static readonly Leap Spring = new(3.4f, 0.32f, 42 * Px, 0.6f), Hop = new(3.6f, 0.5f, 75 * Px, 0.7f);

    public Mode mode;

    private State state;
    private float t, cd, ghostT, flown;
    private bool landed, calming;
    private Vector2 leap, to;
    private GroundWarn? warn;

    private enum State { Chase, Wind, Jump, Rest }

    public override int AttackFacing =>
        mode != Mode.Spring || AttackPose != MonsterAttackPose.Strike ? 0 : leap.X < 0 ? -1 : 1;

    public override bool Winding => state == State.Wind;

    public override bool BodyHits => state != State.Jump;

    public override MonsterAttackPose AttackPose => state switch
    {
        _ when calming => MonsterAttackPose.None,
        State.Wind => MonsterAttackPose.Windup,
        State.Jump => MonsterAttackPose.Strike,
        State.Rest when landed && t < ShownStrike => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private Leap Now => mode == Mode.Hop ? Hop : Spring;

    private float TellTime => m.View?.Art?.tell ?? Now.Tell;

    public override void ResetState()
    {
        Become(State.Chase);
        landed = calming = false;
        cd = Rand.Rules.NextFloat(0.3f, 1);
        m.Z = 0;
        warn?.Hide();
    }

    public override void OnWake() => cd = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void OnDeath() => warn?.Hide();

    // A jump in the air stays one: it goes on when the calm is over.
    public override void Calm()
    {
        calming = true;
        warn?.Hide();
        if (state == State.Jump) return;
        Become(State.Rest);
        landed = false;
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        calming = false;
        t += dt;
        cd -= dt;
        switch (state)
        {
            case State.Chase:
                Approach(dt, sense);
                break;
            case State.Wind:
                Wind();
                break;
            case State.Jump:
                Fly(dt, sense);
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                m.Z = 0;
                if (t < RestTime) break;
                Become(State.Chase);
                cd = MathF.Max(cd, Rand.Rules.NextFloat(0.8f, 1.6f));
                break;
        }
    }

    protected override void OnDisabled() => warn?.Hide();

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void Approach(float dt, in MonsterSense sense)
    {
        if (cd <= 0 && sense.Distance < Now.Range && Sees(sense))
        {
            Become(State.Wind);
            to = mode == Mode.Hop ? sense.HeroPos : sense.HeroPos - 0.25f * Towards(sense.ToHero);
        }
        else if (Monster.FlatDistance(sense.HeroPos, m.Position) > m.Stats.radius + Monster.HeroRadius + 10 * Px)
        {
            m.Chase(dt, sense, 1);
        }
        else
        {
            m.Animation = Monster.Anim.Idle;
        }
    }

    private void Wind()
    {
        m.Animation = Monster.Anim.Skill;
        var tell = TellTime;
        if (mode == Mode.Hop)
        {
            warn ??= GroundWarn.Create(GameField.Instance?.FxRoot);
            warn.ShowPixel(to, WarnPx, Math.Clamp(t / tell, 0, 1));
        }
        if (t < tell) return;
        Become(State.Jump);
        (leap, flown) = (to - m.Position, 0);
    }

    private void Fly(float dt, in MonsterSense sense)
    {
        var g = Math.Clamp(t / Now.Time, 0, 1);
        m.Move(leap * (g - flown));
        flown = g;
        m.Animation = Monster.Anim.Move;
        m.Z = MathF.Sin(g * MathF.PI) * Now.Height;
        if (g < 0.55f) Afterimages.Leave(m, ref ghostT, dt);
        if (g >= 1) Land(sense);
    }

    private void Land(in MonsterSense sense)
    {
        m.Z = 0;
        m.Ghosts.Clear();
        warn?.Hide();
        var near = Monster.FlatDistance(sense.HeroPos, m.Position);
        if (mode == Mode.Hop)
        {
            if (near < QuakeRange) Strike();
            FieldFx.Instance?.Ring(m.Position, 20, 1.2f / Px, 0.4f, Wave);
            FieldFx.Instance?.Splash(m.Position, Snow, 12);
            FieldFx.Shake(0.15f);
        }
        else if (near < m.Stats.radius + 2 * Monster.HeroRadius)
        {
            Strike();
            MonsterFx.HitRing(m.Position);
        }
        Become(State.Rest);
        landed = true;
    }

    /// <param name="Range">Leaps at a hero nearer than this.</param>
    /// <param name="Time">Seconds in the air.</param>
    /// <param name="Height">At the top.</param>
    /// <param name="Tell">Seconds of drawing back, where the pictures don't say.</param>
    private readonly record struct Leap(float Range, float Time, float Height, float Tell);
}
