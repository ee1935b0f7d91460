/*
 * Runs a skill in four phases: Windup, Rain, Laser and Rest. EliteBrain calls Begin once, then
 * Tick until it returns true, and then Stop, which can also come early. SetPhase restarts
 * SecondsInPhase, and all phase limits are measured from there. The inherited rain code gets
 * dropCrystal as the action for its strikes, while the laser view is created on first use and kept
 * for later runs.
 */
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
    private const float CrystalRadiusPx = 55;

    public PixelShotArt? shard;
    public float wind = 0.5f;
    /// <summary>Seconds for which the elite aims the laser.</summary>
    public float aim = 0.9f;
    public float lockBefore = 0.3f;
    public float damage = 0.67f, laserDamage = 0.83f;
    public Color laserColor = Color.FromBytes(168, 112, 255);

    private readonly Action<Vector2> dropCrystal;
    private Phase phase;
    /// <summary>
    /// Splits the Laser phase into aiming and firing. Pose, Winding and Tick all depend on it.
    /// </summary>
    private bool hasFired;
    private Vector2 direction;
    private LaserView? laser;

    public EliteCrystal()
    {
        secondsBetweenStrikes = 0.2f;
        warningSeconds = 0.85f;
        normalStrikeCount = 6;
        rageStrikeCount = 9;
        // The lambda reads shard and damage when a crystal drops, so values set after construction
        // still count. If SpawnShot returns null, that crystal is left out.
        dropCrystal = p => SpawnShot()?.Drop(shard, p, GetDamage(damage));
    }

    private enum Phase { Windup, Rain, Laser, Rest }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        Phase.Laser => hasFired ? MonsterAttackPose.Strike : MonsterAttackPose.Windup,
        Phase.Rain when SecondsInPhase < 0.4f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup || (phase == Phase.Laser && !hasFired);

    private float AimSeconds => aim * WarningTimeFactor;

    public override void Begin(in MonsterSense sense)
    {
        SetPhase(Phase.Windup);
        GameSfx.Play("crystalRise", volume: 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the rain of crystals and the laser are over, and the elite has paused for a moment.
        const float LaserSeconds = 0.45f, RestSeconds = 0.4f;
        SecondsInPhase += dt;
        TickWarnings(dt);
        laser?.Tick(dt);
        monster.Animation = phase is Phase.Windup or Phase.Laser ? Monster.Anim.Skill : Monster.Anim.Idle;
        switch (phase)
        {
            case Phase.Windup:
                if (SecondsInPhase < wind) return false;
                SetPhase(Phase.Rain);
                BeginRain();
                return false;
            case Phase.Rain:
                TickRain(sense);
                return false;
            case Phase.Laser:
                // The shot does not restart the clock, so the end is counted from the start of
                // aiming: 0.9 + 0.45 = 1.35 s at a warning factor of 1.
                if (!hasFired) TickAim(dt, sense);
                else if (SecondsInPhase >= AimSeconds + LaserSeconds) SetPhase(Phase.Rest);
                return false;
            default: // Phase.Rest
                return SecondsInPhase >= RestSeconds;
        }
    }

    public override void Stop()
    {
        base.Stop();
        // The view is only hidden here, since the next run uses it again. OnDestroyed disposes of
        // it.
        laser?.Hide();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        laser?.Dispose();
    }

    private void SetPhase(Phase next) => (phase, SecondsInPhase) = (next, 0);

    private void TickRain(in MonsterSense sense)
    {
        MarkDueStrikes(sense, aimAheadSeconds: 0.5f, minHeroDistancePx: 80, maxHeroDistancePx: 250, CrystalRadiusPx, dropCrystal,
            isWarningBlinking: true);
        if (!HasFinishedAllStrikes) return;
        // When the last warning is over, its crystal begins to fall. Aim the laser only after this crystal has landed.
        const float FallSeconds = 0.4f;
        // For 6 strikes and a warning factor of 1, this is 0.2 * 6 + 0.85 + 0.4 = 2.45 s after the
        // rain began.
        var lastLandingTime = secondsBetweenStrikes * StrikeCount + warningSeconds * WarningTimeFactor + FallSeconds;
        if (SecondsInPhase < lastLandingTime) return;
        SetPhase(Phase.Laser);
        // The same skill object runs again and again, so the flag from the last shot must be
        // cleared, or TickAim would be skipped.
        hasFired = false;
        direction = GetUnitDirection(sense.ToHero, fallback: Vector2.UnitX);
        GameSfx.Play("beamCharge");
    }

    private void TickAim(float dt, in MonsterSense sense)
    {
        laser ??= new LaserView(GameField.Instance?.FxRoot, laserColor);
        // The laser follows the hero slowly. Shortly before the shot it stops turning, so that he can step aside.
        if (SecondsInPhase < AimSeconds - lockBefore)
        {
            var toHero = GetUnitDirection(sense.ToHero, fallback: direction);
            // At 60 frames per second, each frame covers a tenth of the way to the hero's
            // direction. The clamp keeps a long frame from turning past him. A blend of two unit
            // vectors is shorter than 1, so it is normalized again.
            direction = GetUnitDirection(Vector2.Lerp(direction, toHero, Math.Clamp(6 * dt, 0, 1)), fallback: direction);
        }
        // Aim also runs after the direction is locked, because the view still needs the current
        // position and time.
        laser.Aim(monster.Position, LaunchZ, direction, SecondsInPhase);
        if (SecondsInPhase < AimSeconds) return;
        laser.Fire(monster.Position, LaunchZ, direction, GetDamage(laserDamage));
        hasFired = true;
        FieldFx.Shake(0.25f);
        GameSfx.Play("beamStrike");
    }
}
