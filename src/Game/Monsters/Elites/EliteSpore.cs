using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Spits spores around the hero. They don't hurt; the ground where they burst holds his feet.</summary>
public sealed class EliteSpore : EliteSkill
{
    private static readonly Color[] Dust = [Color.FromBytes(138, 192, 64), Color.FromBytes(200, 240, 128)];

    public PixelShotArt? shot;
    public float wind = 0.6f;
    /// <summary>Seconds in the air, and between two of them.</summary>
    public float flight = 0.9f, gap = 0.07f;
    public float heightDots = 38;
    public int count = 5, rageCount = 8;
    public float puddleLife = 4.5f;
    public Color pool0 = Color.FromBytes(110, 170, 50), pool1 = Color.FromBytes(170, 230, 90);

    private Ph ph;
    private int n, total;
    private float dur;

    private enum Ph { Wind, Throw }

    public override MonsterAttackPose Pose => ph == Ph.Wind ? MonsterAttackPose.Windup
        : t < 0.4f ? MonsterAttackPose.Strike : MonsterAttackPose.None;

    public override bool Winding => ph == Ph.Wind;

    public override void Begin(in MonsterSense s)
    {
        (ph, t) = (Ph.Wind, 0);
        GameSfx.Play("inflate", 0.7f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        if (ph == Ph.Wind)
        {
            m.Animation = Monster.Anim.Skill;
            if (t < wind) return false;
            ph = Ph.Throw;
            t = 0;
            n = 0;
            total = Rage ? rageCount : count;
            dur = flight * W;
            GameSfx.Play("spit");
            return false;
        }
        m.Animation = Monster.Anim.Idle;
        for (; n < total && t >= gap * n; n++) Throw(s.HeroPos + Offset());
        return n >= total && t >= gap * total + dur + 0.5f;
    }

    /// <summary>The first falls where the hero is going, the others in a ring around him.</summary>
    private Vector2 Offset()
    {
        if (n == 0) return brain.HeroVel * (0.8f * dur);
        var angle = Rand.Rules.NextFloat(-0.3f, 0.3f) + (float)(n - 1) / Math.Max(total - 1, 1) * MathF.Tau;
        return Flat(angle) * (Rand.Rules.NextFloat(110, 240) * Px);
    }

    private void Throw(Vector2 to)
    {
        if (Shot() is not { } one) return;
        one.Lob(shot, m.Position, LaunchZ, to, heightDots, dur, false, Dust, 0);
        one.Puddle(FieldPools.Kind.Spore, puddleLife, 0, pool0, pool1);
    }
}
