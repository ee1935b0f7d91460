using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Crystals fall around the hero, then a beam aims at him.</summary>
public sealed class EliteCrystal : EliteRain
{
    private const float ShardPx = 55;

    public PixelShotArt? shard;
    public float wind = 0.5f;
    /// <summary>Seconds in which the beam follows the hero; towards their end it no longer does.</summary>
    public float aim = 0.9f, lockBefore = 0.3f;
    public float damage = 0.67f, laserDamage = 0.83f;
    public Color laserColor = Color.FromBytes(168, 112, 255);

    private readonly Action<Vector2> fall;
    private Ph ph;
    private bool fired;
    private Vector2 dir;
    private LaserView? laser;

    public EliteCrystal()
    {
        gap = 0.2f;
        warn = 0.85f;
        count = 6;
        rageCount = 9;
        fall = p => Shot()?.Drop(shard, p, Dmg(damage));
    }

    private enum Ph { Wind, Drop, Laser, Rest }

    public override MonsterAttackPose Pose => ph switch
    {
        Ph.Wind => MonsterAttackPose.Windup,
        Ph.Laser => fired ? MonsterAttackPose.Strike : MonsterAttackPose.Windup,
        Ph.Drop when t < 0.4f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => ph == Ph.Wind || (ph == Ph.Laser && !fired);

    public override void Begin(in MonsterSense s)
    {
        (ph, t) = (Ph.Wind, 0);
        GameSfx.Play("crystalRise", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense s)
    {
        t += dt;
        TickWarns(dt);
        laser?.Tick(dt);
        m.Animation = ph is Ph.Wind or Ph.Laser ? Monster.Anim.Skill : Monster.Anim.Idle;
        switch (ph)
        {
            case Ph.Wind:
                if (t < wind) return false;
                ph = Ph.Drop;
                BeginRain();
                return false;
            case Ph.Drop:
                Rain(s, 0.5f, 80, 250, ShardPx, fall, smooth: false);
                if (!AllDown || t < gap * Total + warn * W + 0.4f) return false;
                (ph, t, fired) = (Ph.Laser, 0, false);
                dir = Norm(s.ToHero, Vector2.UnitX);
                GameSfx.Play("beamCharge");
                return false;
            case Ph.Laser:
                if (!fired) TakeAim(dt, s);
                else if (t >= aim * W + 0.45f) (ph, t) = (Ph.Rest, 0);
                return false;
            default:
                return t >= 0.4f;
        }
    }

    public override void Stop()
    {
        base.Stop();
        laser?.Hide();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        laser?.Dispose();
    }

    private void TakeAim(float dt, in MonsterSense s)
    {
        laser ??= new LaserView(GameField.Instance?.FxRoot, laserColor);
        if (t < aim * W - lockBefore)
            dir = Norm(Vector2.Lerp(dir, Norm(s.ToHero, dir), Math.Clamp(6 * dt, 0, 1)), dir);
        laser.Aim(m.Position, LaunchZ, dir, t);
        if (t < aim * W) return;
        laser.Fire(m.Position, LaunchZ, dir, Dmg(laserDamage));
        fired = true;
        FieldFx.Shake(0.25f);
        GameSfx.Play("beamStrike");
    }
}
