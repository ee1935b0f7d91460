using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Lets crystals fall around the hero, then aims a laser at him.</summary>
public sealed class EliteCrystal : EliteRain
{
    private const float ShardRadiusPx = 55;

    public PixelShotArt? shard;
    /// <summary>Seconds of windup before the attack.</summary>
    public float wind = 0.5f;
    /// <summary>Seconds for which the elite aims the laser.</summary>
    public float aim = 0.9f;
    /// <summary>The laser no longer follows the hero during these last seconds of aiming.</summary>
    public float lockBefore = 0.3f;
    /// <summary>Damage of a hit, as a share of the elite's attack.</summary>
    public float damage = 0.67f, laserDamage = 0.83f;
    public Color laserColor = Color.FromBytes(168, 112, 255);

    private readonly Action<Vector2> dropShard;
    private Phase phase;
    private bool hasFired;
    private Vector2 direction;
    private LaserView? laser;

    public EliteCrystal()
    {
        secondsBetweenStrikes = 0.2f;
        warningSeconds = 0.85f;
        normalStrikeCount = 6;
        rageStrikeCount = 9;
        dropShard = p => Shot()?.Drop(shard, p, Dmg(damage));
    }

    private enum Phase { Windup, Drop, Laser, Rest }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        Phase.Laser => hasFired ? MonsterAttackPose.Strike : MonsterAttackPose.Windup,
        Phase.Drop when SecondsInPhase < 0.4f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup || (phase == Phase.Laser && !hasFired);

    private float WindupSeconds => wind;

    private float AimSeconds => aim * WarningTimeFactor;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase) = (Phase.Windup, 0);
        GameSfx.Play("crystalRise", 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        SecondsInPhase += dt;
        TickWarns(dt);
        laser?.Tick(dt);
        m.Animation = phase is Phase.Windup or Phase.Laser ? Monster.Anim.Skill : Monster.Anim.Idle;
        switch (phase)
        {
            case Phase.Windup:
                if (SecondsInPhase < WindupSeconds) return false;
                phase = Phase.Drop;
                BeginRain();
                return false;
            case Phase.Drop:
                MarkDueStrikes(sense, leadSeconds: 0.5f, minDistancePx: 80, maxDistancePx: 250, ShardRadiusPx, dropShard, isSmooth: false);
                // Wait until the last crystal has fallen.
                var dropSeconds = secondsBetweenStrikes * StrikeCount + warningSeconds * WarningTimeFactor + 0.4f;
                if (!HaveAllStruck || SecondsInPhase < dropSeconds) return false;
                (phase, SecondsInPhase, hasFired) = (Phase.Laser, 0, false);
                direction = Norm(sense.ToHero, fallback: Vector2.UnitX);
                GameSfx.Play("beamCharge");
                return false;
            case Phase.Laser:
                if (!hasFired) TickAim(dt, sense);
                else if (SecondsInPhase >= AimSeconds + 0.45f) (phase, SecondsInPhase) = (Phase.Rest, 0);
                return false;
            default: // Phase.Rest
                var isOver = SecondsInPhase >= 0.4f;
                return isOver;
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

    private void TickAim(float dt, in MonsterSense sense)
    {
        laser ??= new LaserView(GameField.Instance?.FxRoot, laserColor);
        // The laser follows the hero slowly. Shortly before the shot it stops turning, so that he can step aside.
        if (SecondsInPhase < AimSeconds - lockBefore)
        {
            var toHero = Norm(sense.ToHero, fallback: direction);
            direction = Norm(Vector2.Lerp(direction, toHero, Math.Clamp(6 * dt, 0, 1)), fallback: direction);
        }
        laser.Aim(m.Position, LaunchZ, direction, SecondsInPhase);
        if (SecondsInPhase < AimSeconds) return;
        laser.Fire(m.Position, LaunchZ, direction, Dmg(laserDamage));
        hasFired = true;
        FieldFx.Shake(0.25f);
        GameSfx.Play("beamStrike");
    }
}
