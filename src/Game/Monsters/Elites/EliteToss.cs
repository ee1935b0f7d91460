using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Tosses a row of poison across the hero's way.</summary>
public sealed class EliteToss : EliteSkill
{
    private static readonly Color[] Dust = [Color.FromBytes(154, 208, 80), Color.FromBytes(90, 138, 48)];

    public PixelShotArt? shot;
    public float wind = 0.4f;
    /// <summary>Seconds between two of them, and in the air.</summary>
    public float gap = 0.3f, flight = 0.8f;
    public float heightDots = 44;
    /// <summary>From one puddle of the row to the next.</summary>
    public float stepPx = 130;
    public int count = 3, rageCount = 5;
    public float damage = 0.4f, poolDamage = 0.17f, poolLife = 2;
    public Color pool0 = Color.FromBytes(90, 150, 40), pool1 = Color.FromBytes(180, 240, 90);

    private Ph ph;
    private int n, total;
    private float dur, strikeT;
    private Vector2 side;

    public EliteToss() => range = 9;

    private enum Ph { Wind, Throw }

    public override MonsterAttackPose Pose => ph == Ph.Wind ? MonsterAttackPose.Windup
        : strikeT > 0 ? MonsterAttackPose.Strike : MonsterAttackPose.None;

    public override bool Winding => ph == Ph.Wind;

    public override void Begin(in MonsterSense s)
    {
        (ph, t, strikeT) = (Ph.Wind, 0, 0);
        GameSfx.Play("chargeUp", 0.4f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        strikeT -= dt;
        if (ph == Ph.Wind)
        {
            m.Animation = Monster.Anim.Skill;
            if (t < wind * W) return false;
            ph = Ph.Throw;
            t = 0;
            n = 0;
            total = Rage ? rageCount : count;
            dur = flight * W;
            // Along his way; any way while he stands.
            side = brain.HeroVel.LengthSquared() > 0.01f ? Vector2.Normalize(brain.HeroVel) : Flat(Rand.Rules.NextFloat(0, MathF.Tau));
            return false;
        }
        m.Animation = Monster.Anim.Idle;
        for (; n < total && t >= gap * n; n++) Toss(s.HeroPos);
        return n >= total && t >= gap * total + dur + 0.3f;
    }

    private void Toss(Vector2 heroAt)
    {
        // In the middle, then one step to this side, one to that, two to this …
        var steps = (n + 1) / 2 * (n % 2 == 1 ? 1 : -1);
        var to = heroAt + brain.HeroVel * (0.7f * dur) + side * (steps * stepPx * Px);
        if (Shot() is { } one)
        {
            one.Lob(shot, m.Position, LaunchZ, to, heightDots, dur, false, Dust, Dmg(damage));
            one.Puddle(FieldPools.Kind.Poison, poolLife, Dmg(poolDamage), pool0, pool1);
        }
        strikeT = 0.22f;
        GameSfx.Play("toss");
    }
}
