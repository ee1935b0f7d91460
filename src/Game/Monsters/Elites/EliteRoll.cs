using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Rolls at the hero, springs back from walls, each time a little towards him, and is dizzy afterwards.</summary>
public sealed class EliteRoll : EliteSkill
{
    private const float HitGap = 0.6f, Bend = 0.35f;

    private static readonly Color[] Dust = [Color.FromBytes(200, 184, 154), Color.FromBytes(138, 122, 96)];

    /// <summary>Seconds of taking aim; towards their end it no longer turns.</summary>
    public float wind = 0.7f, lockBefore = 0.25f;
    public float speedPx = 620, rageSpeedPx = 760;
    public int bounces = 2, rageBounces = 3;
    public float maxTime = 3.2f;
    public float dizzy = 1;
    public float damage = 0.67f;

    private Ph ph;
    private Vector2 dir;
    private int bounced;
    private float hitCd, roll;

    public EliteRoll() => range = 9;

    private enum Ph { Wind, Roll, Dizzy }

    public override MonsterAttackPose Pose => ph == Ph.Wind ? MonsterAttackPose.Windup : MonsterAttackPose.None;

    public override bool Winding => ph == Ph.Wind;

    public override bool Dashing => ph == Ph.Roll;

    /// <summary>Nobody knows how far it still rolls, but who is touched is near.</summary>
    public override Vector2 Charge => Dashing && hitCd <= 0 ? OnGround(dir) : default;

    public override float RollDistance => roll;

    public override void Begin(in MonsterSense s)
    {
        ph = Ph.Wind;
        t = 0;
        roll = 0;
        bounced = 0;
        hitCd = 0;
        dir = Aim(s, Vector2.UnitX);
        GameSfx.Play("chargeUp", 0.4f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        hitCd -= dt;
        switch (ph)
        {
            case Ph.Wind:
                m.Animation = Monster.Anim.Skill;
                if (t < wind * W - lockBefore) dir = Aim(s, dir);
                Face(dir);
                if (t < wind * W) return false;
                (ph, t) = (Ph.Roll, 0);
                GameSfx.Play("roll");
                return false;
            case Ph.Roll:
                Roll(dt, s);
                return false;
            default:
                m.Animation = Monster.Anim.Idle;
                if (Rand.Looks.RollChance(4 * dt))
                    FieldFx.Instance?.Star(m.Position + new Vector2(Rand.Looks.NextFloat(-0.4f, 0.4f), m.Height), false);
                return t >= dizzy;
        }
    }

    public override void Stop()
    {
        base.Stop();
        roll = 0;
    }

    private void Roll(float dt, in MonsterSense s)
    {
        var step = (Rage ? rageSpeedPx : speedPx) * Px * s.Slow * dt;
        var way = OnGround(dir) * step;
        var moved = Dash(dir, step, dt);
        roll += dir.X < 0 ? -moved.Length() : moved.Length();
        var (atX, atY) = (Blocked(moved.X, way.X), Blocked(moved.Y, way.Y));
        if (atX || atY) Bounce(atX, atY, s);
        if (hitCd <= 0 && Touching(s.HeroPos, 10))
        {
            hitCd = HitGap;
            Hit(damage, m.Position + 0.4f * dir, 0.15f);
        }
        if (bounced <= (Rage ? rageBounces : bounces) && t <= maxTime) return;
        (ph, t) = (Ph.Dizzy, 0);
        m.Ghosts.Clear();
        GameSfx.Play("dizzy");
    }

    private static bool Blocked(float moved, float way) => MathF.Abs(way) > 1e-5f && MathF.Abs(moved) < 0.5f * MathF.Abs(way);

    private void Bounce(bool atX, bool atY, in MonsterSense s)
    {
        if (atX) dir.X = -dir.X;
        if (atY) dir.Y = -dir.Y;
        dir = Norm(Vector2.Lerp(dir, Aim(s, dir), Bend), dir);
        bounced++;
        FieldFx.Shake(0.2f);
        FieldFx.Instance?.Splash(m.Position, Dust, 12);
        GameSfx.Play("stone", 0.8f);
    }
}
