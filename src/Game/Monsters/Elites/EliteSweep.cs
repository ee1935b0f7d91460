using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Beams turn around it like the hands of a clock.</summary>
public sealed class EliteSweep : EliteSkill
{
    public const int MaxBeams = 4;

    private const float HitGap = 0.5f;

    public float wind = 0.5f;
    /// <summary>Seconds in which the beams only show, and in which they burn.</summary>
    public float preview = 0.9f, spin = 3.2f;
    public int beams = 2, rageBeams = 3;
    /// <summary>In radians a second.</summary>
    public float turn = 1.15f, rageTurn = 1.45f;
    /// <summary>They begin so far beside the hero.</summary>
    public float startOffset = 1.75f;
    public float widthDots = 4, hitRadiusPx = 40;
    public float damage = 0.6f;
    public Color beamColor = Color.FromBytes(255, 106, 42);

    private readonly LaserView?[] lv = new LaserView?[MaxBeams];
    private readonly float[] ang = new float[MaxBeams], hitCd = new float[MaxBeams];
    private Ph ph;
    private int k, sign;

    private enum Ph { Wind, Aim, Fire, Rest }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Fire => MonsterAttackPose.Strike,
        Ph.Rest => MonsterAttackPose.None,
        _ => MonsterAttackPose.Windup,
    };

    public override bool Winding => ph is Ph.Wind or Ph.Aim;

    public override void Begin(in MonsterSense s)
    {
        Become(Ph.Wind);
        GameSfx.Play("chargeUp", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        m.Animation = ph == Ph.Rest ? Monster.Anim.Idle : Monster.Anim.Skill;
        switch (ph)
        {
            case Ph.Wind:
                if (t >= wind) TakeAim(s);
                return false;
            case Ph.Aim:
                for (var i = 0; i < k; i++) lv[i]!.Aim(m.Position, LaunchZ, Dir(ang[i]), t);
                if (t < preview * W) return false;
                Become(Ph.Fire);
                FieldFx.Shake(0.2f);
                GameSfx.Play("beamStrike");
                return false;
            case Ph.Fire:
                for (var i = 0; i < k; i++) Sweep(i, dt);
                if (Rand.Looks.RollChance(3 * dt)) GameSfx.Play("beam", 0.4f);
                if (t < spin) return false;
                HideBeams();
                Become(Ph.Rest);
                return false;
            default:
                return t >= 0.5f;
        }
    }

    public override void Stop()
    {
        base.Stop();
        HideBeams();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var laser in lv) laser?.Dispose();
    }

    private static Vector2 Dir(float angle) => Vector2.Normalize(Flat(angle));

    private void Become(Ph next) => (ph, t) = (next, 0);

    private void HideBeams()
    {
        foreach (var laser in lv) laser?.Hide();
    }

    private void TakeAim(in MonsterSense s)
    {
        Become(Ph.Aim);
        k = Math.Clamp(Rage ? rageBeams : beams, 1, MaxBeams);
        sign = Rand.Rules.RollChance(0.5f) ? 1 : -1;
        var hero = MathF.Atan2(s.ToHero.Y / FY, s.ToHero.X);
        for (var i = 0; i < k; i++)
        {
            ang[i] = hero + startOffset * sign + (float)i / k * MathF.Tau;
            hitCd[i] = 0;
            lv[i] ??= new LaserView(GameField.Instance?.FxRoot, beamColor);
        }
        GameSfx.Play("beamCharge");
    }

    private void Sweep(int i, float dt)
    {
        ang[i] -= sign * (Rage ? rageTurn : turn) * dt;
        hitCd[i] -= dt;
        var end = lv[i]!.Hold(m.Position, LaunchZ, Dir(ang[i]), widthDots);
        if (hitCd[i] > 0 || !LaserView.HitsHero(m.Position, end, hitRadiusPx, out var at)) return;
        hitCd[i] = HitGap;
        GameField.Instance!.HeroHealth?.Hurt(Dmg(damage), at);
    }
}
