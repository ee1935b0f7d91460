using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Follows the hero in the ground, where nothing hits it; a heap of earth shows where. Then the ground trembles under him,
/// and it comes up right there. While it stands in the open it can be struck.
/// </summary>
public sealed class BurrowBrain : MonsterBrain
{
    private const float UsualTell = 0.8f, PeekTime = 0.32f, PopTime = 0.18f, SinkTime = 0.4f, Near = 0.9f, UnderSpeed = 0.8f;

    private static readonly Color Dirt = Color.FromBytes(122, 90, 68), DirtTop = Color.FromBytes(90, 66, 50), Ring = Color.FromBytes(232, 200, 128);

    /// <summary>Comes up under a hero nearer than this.</summary>
    public float attackRange = 4.5f;
    public float biteRange = 0.8f;
    /// <summary>Seconds in the open.</summary>
    public float upTime = 1.6f;

    private State state;
    private float t, cd;
    private Vector2 aim;

    private enum State { Chase, Wind, Pop, Up, Sink }

    public override bool Emerging => state == State.Pop;

    public override bool Winding => state == State.Wind;

    public override bool BodyHits => !m.Under;

    private float TellTime => m.View?.Art?.tell ?? UsualTell;

    /// <summary>Its heap is painted in two parts, and it stands between them.</summary>
    private bool InHeap => m.View?.Art?.illustratedMoundFront != null;

    public override void ResetState()
    {
        Become(State.Chase);
        cd = Rand.Rules.NextFloat(0.3f, 1);
        m.View?.HideAimMound();
    }

    public override void OnWake() => cd = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void Calm()
    {
        Become(State.Chase);
        m.View?.HideAimMound();
        m.View?.SetMound(false, 0, Dirt, DirtTop);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        t += dt;
        cd -= dt;
        switch (state)
        {
            case State.Chase:
                Follow(dt, sense);
                break;
            case State.Wind:
                Tremble();
                if (t >= TellTime) ComeUp(sense.HeroPos);
                break;
            case State.Pop:
                m.Animation = Monster.Anim.Idle;
                m.Hide = 1 - MathF.Min(t / PopTime, 1);
                if (t >= PopTime) Become(State.Up);
                break;
            case State.Up:
                m.Animation = Monster.Anim.Idle;
                if (t >= upTime) Become(State.Sink);
                break;
            default:
                m.Hide = MathF.Min(t / SinkTime, 1);
                if (t < SinkTime) break;
                m.Under = true;
                Become(State.Chase);
                cd = Rand.Rules.NextFloat(1.4f, 2.4f);
                break;
        }
        ShowHeap();
    }

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void Follow(float dt, in MonsterSense sense)
    {
        m.Under = true;
        m.Hide = 1;
        if (cd <= 0 && sense.Distance < attackRange)
        {
            Become(State.Wind);
            aim = sense.HeroPos;
        }
        else if (sense.Distance > Near)
        {
            m.Chase(dt, sense, UnderSpeed);
        }
        else
        {
            m.Animation = Monster.Anim.Idle;
        }
    }

    /// <summary>The ground rises where it will come up; at last its head looks out.</summary>
    private void Tremble()
    {
        m.Animation = Monster.Anim.Skill;
        var tell = TellTime;
        var from = MathF.Max(tell - PeekTime, 0);
        var peek = tell > 0 ? Math.Clamp((t - from) / (tell - from), 0, 1) : 0;
        m.View?.SetAimMound(true, aim, InHeap ? 1 : 1.2f, Dirt, DirtTop, true, peek);
    }

    private void ComeUp(Vector2 heroAt)
    {
        Become(State.Pop);
        m.Object.WorldPosition = aim;
        m.Under = false;
        m.Hide = 1;
        m.View?.HideAimMound();
        if (Monster.FlatDistance(heroAt, aim) < biteRange) Strike();
        MonsterFx.HitRing(aim, Ring);
        FieldFx.Shake(0.12f);
        m.Animation = Monster.Anim.Move;
    }

    private void ShowHeap()
    {
        var under = state == State.Chase;
        var on = state != State.Wind && (InHeap || m.Hide > 0.2f);
        m.View?.SetMound(on, InHeap ? 1 : under ? 0.6f : m.Hide, Dirt, DirtTop);
    }
}
