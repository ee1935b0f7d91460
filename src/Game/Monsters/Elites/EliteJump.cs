using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Leaps to where the hero stands and shakes the ground around it.</summary>
public sealed class EliteJump : EliteSkill
{
    public float radiusPx = 170;
    /// <summary>Seconds until it lands; the first of them it crouches.</summary>
    public float warn = 0.95f, crouch = 0.3f;
    public float heightPx = 260;
    public float landRest = 0.6f;
    public int count = 1, rageCount = 2;
    public float damage = 0.93f;
    public Color shard0 = Color.FromBytes(200, 160, 255), shard1 = Color.FromBytes(106, 90, 176);

    private Ph ph;
    private int n;
    private float dur, flown;
    private Vector2 to;

    public EliteJump() => range = 7;

    private enum Ph { Wind, Air, Land }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Wind => MonsterAttackPose.Windup,
        Ph.Air => MonsterAttackPose.Strike,
        Ph.Land when t < 0.3f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => ph == Ph.Wind;

    public override bool BodyHits => ph != Ph.Air;

    public override void Begin(in MonsterSense s)
    {
        n = 0;
        Crouch(s.HeroPos);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        if (ph == Ph.Land)
        {
            m.Animation = Monster.Anim.Idle;
            if (t < landRest) return false;
            if (n >= (Rage ? rageCount : count)) return true;
            Crouch(s.HeroPos);
            return false;
        }
        OwnWarn.ShowSmooth(to, radiusPx, Math.Clamp(t / dur, 0, 1));
        if (ph == Ph.Air)
        {
            Fly(s.HeroPos);
            return false;
        }
        m.Animation = Monster.Anim.Skill;
        if (t < crouch) return false;
        (ph, flown) = (Ph.Air, 0);
        GameSfx.Play("jump");
        return false;
    }

    public override void Stop()
    {
        base.Stop();
        m.Z = 0;
    }

    private void Crouch(Vector2 heroAt)
    {
        (ph, t, to) = (Ph.Wind, 0, heroAt);
        dur = MathF.Max(crouch + 0.2f, warn * W);
        GameSfx.Play("chargeUp", 0.6f);
    }

    private void Fly(Vector2 heroAt)
    {
        var u = Math.Clamp((t - crouch) / (dur - crouch), 0, 1);
        // Pushes don't carry it off its mark, and no step is so long that it gets over a wall.
        var step = (to - m.Position) * ((u - flown) / (1 - flown));
        m.Move(step.LengthSquared() > 1 ? Vector2.Normalize(step) : step);
        flown = u;
        m.Animation = Monster.Anim.Move;
        m.Z = MathF.Sin(MathF.PI * u) * heightPx * Px;
        if (u >= 1) Land(heroAt);
    }

    private void Land(Vector2 heroAt)
    {
        m.Z = 0;
        OwnWarn.Hide();
        (ph, t) = (Ph.Land, 0);
        n++;
        if (Monster.FlatDistance(heroAt, m.Position) < radiusPx * Px) Hit(damage, heroAt);
        FieldFx.Shake(0.45f);
        FieldFx.Instance?.Ring(m.Position, 20, radiusPx, 0.4f, shard0);
        FieldFx.Instance?.Rocks(m.Position, [shard0, shard1], 12);
        GameSfx.Play("slamBig");
    }
}
