using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

/// <summary>
/// Keeps the hero at a distance and attacks from there, in the way the attack word of its art names. Who moves on while it
/// draws back, or out of the way of the shot, isn't hit.
/// </summary>
public sealed partial class RangedBrain : MonsterBrain
{
    private const float UsualTell = 0.55f, RestTime = 0.45f, ShownStrike = 0.16f;
    /// <summary>It backs away from a hero nearer than the first, and comes closer to one farther off than the second.</summary>
    private const float TooNear = 2.3f, NearEnough = 4.4f;
    private const float Range = 5.6f, BurstRange = 3.6f, BackSpeed = 0.6f, DropWarnPx = 55;

    public Template? shotTemplate;
    /// <summary>What its lobbed shots leave on the ground.</summary>
    public FieldPools.Kind? puddle;
    public float puddleLife = 2.6f;
    public Color puddle0 = Color.White, puddle1 = Color.White;

    private State state;
    private float t, cd;
    private bool released;
    private Vector2 aim, aimDir;
    private GroundWarn? warn;
    private LaserView? laser;

    private enum State { Chase, Wind, Rest }

    public override bool Winding => state == State.Wind;

    public override bool ComesNear => false;

    public override MonsterAttackPose AttackPose => state switch
    {
        State.Wind => t < TellTime / 2 ? MonsterAttackPose.Ready : MonsterAttackPose.Windup,
        State.Rest when released && t < ShownStrike => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    private View.PixelMobArt? Art => m.View?.Art;

    private string Word => Art?.attack ?? "";

    private float TellTime => Art?.tell ?? UsualTell;

    private float LaunchZ => Art?.LaunchZ(m.grade == Grade.Elite) ?? 0;

    public override void ResetState()
    {
        Become(State.Chase);
        released = false;
        cd = Rand.Rules.NextFloat(0.3f, 1);
        HideAims();
    }

    public override void OnWake() => cd = Rand.Rules.NextFloat(0.4f, 0.9f);

    public override void OnDeath() => HideAims();

    public override void Calm()
    {
        released = false;
        HideAims();
        if (state == State.Wind) Become(State.Rest);
    }

    public override void Tick(float dt, in MonsterSense sense)
    {
        t += dt;
        cd -= dt;
        laser?.Tick(dt);
        switch (state)
        {
            case State.Chase:
                if (!Begin(sense, out var sees)) KeepDistance(dt, sense, sees);
                break;
            case State.Wind:
                Aim();
                if (t < TellTime) break;
                warn?.Hide();
                released = Release(sense);
                Become(State.Rest);
                cd = Rand.Rules.NextFloat(1.8f, 2.8f);
                break;
            default:
                m.Animation = Monster.Anim.Idle;
                if (t >= RestTime) Become(State.Chase);
                break;
        }
    }

    protected override void OnDisabled() => HideAims();

    protected override void OnDestroyed() => laser?.Dispose();

    private void Become(State next)
    {
        state = next;
        t = 0;
    }

    private void HideAims()
    {
        warn?.Hide();
        laser?.Hide();
    }

    /// <param name="sense">What it knows.</param>
    /// <param name="sees">The hero is in range, and no wall before him.</param>
    private bool Begin(in MonsterSense sense, out bool sees)
    {
        sees = sense.Distance < (Word == "burst8" ? BurstRange : Range) && Sees(sense);
        if (!sees || cd > 0) return false;
        Become(State.Wind);
        m.Animation = Monster.Anim.Skill;
        GameSfx.Play("magic", 0.35f);
        aim = sense.HeroPos;
        aimDir = Towards(sense.ToHero);
        return true;
    }

    private void KeepDistance(float dt, in MonsterSense sense, bool sees)
    {
        m.Animation = Monster.Anim.Idle;
        if (Art is { still: true }) return;
        if (!sees || sense.Distance > NearEnough)
        {
            m.Chase(dt, sense, 1);
        }
        else if (sense.Distance < TooNear && sense.Distance > 1e-4f)
        {
            m.Move(-sense.ToHero / sense.Distance * (m.Stats.speed * BackSpeed * sense.Slow * dt));
            m.Animation = Monster.Anim.Move;
        }
    }

    /// <summary>Shows where it will hit.</summary>
    private void Aim()
    {
        m.Animation = Monster.Anim.Skill;
        if (Word == "drop")
        {
            warn ??= GroundWarn.Create(GameField.Instance?.FxRoot);
            warn.ShowPixel(aim, DropWarnPx, Math.Clamp(t / TellTime, 0, 1));
        }
        else if (Word == "laser")
        {
            laser ??= new LaserView(GameField.Instance?.FxRoot);
            laser.Aim(m.Position, LaunchZ, aimDir, t);
        }
    }
}
