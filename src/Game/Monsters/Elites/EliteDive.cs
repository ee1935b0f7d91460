using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Digs itself into the sand, follows the hero underground, bursts out under him and shoots stings at him.</summary>
public sealed class EliteDive : EliteSkill
{
    public PixelShotArt? sting;
    /// <summary>Seconds until the elite has dug itself in.</summary>
    public float sink = 0.5f;
    /// <summary>Seconds for which the elite follows the hero underground.</summary>
    public float under = 1.6f;
    public float rageUnder = 1.3f;
    public float speedPx = 250, rageSpeedPx = 330;
    /// <summary>Radius of the area that is hit when the elite bursts out of the ground.</summary>
    public float popRadiusPx = 100;
    /// <summary>Seconds for which the ground is marked before the elite bursts out.</summary>
    public float lockWarn = 0.55f;
    /// <summary>Seconds for which the elite is in the air after it has burst out.</summary>
    public float upTime = 0.35f;
    /// <summary>Height that the elite reaches in the air.</summary>
    public float upPx = 90;
    /// <summary>Seconds of warning between the landing and the stings.</summary>
    public float tell = 0.35f;
    public int stings = 3, rageStings = 5;
    /// <summary>Angle between two stings. In radians.</summary>
    public float spread = 0.28f;
    public float stingSpeedPx = 440;
    /// <summary>Seconds of rest at the end of the skill.</summary>
    public float rest = 0.4f;
    public float damage = 0.83f, stingDamage = 0.4f;

    private Phase phase;

    public EliteDive() => range = 10;

    // In the phase BeforeLeap, the elite waits underground while the spot is marked on which it will burst out.
    private enum Phase { Sink, Underground, BeforeLeap, Leap, Aim, Rest }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Sink or Phase.Aim => MonsterAttackPose.Windup,
        Phase.Leap => MonsterAttackPose.Strike,
        Phase.Rest when SecondsInPhase < 0.3f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase is Phase.Sink or Phase.Aim;

    private float LeapWarningSeconds => lockWarn * WarningTimeFactor;

    private float StingWarningSeconds => tell * WarningTimeFactor;

    private float UndergroundSeconds => Rage ? rageUnder : under;

    private int StingCount => Rage ? rageStings : stings;

    public override bool BodyHits => phase is Phase.Aim or Phase.Rest;

    public override void Begin(in MonsterSense sense)
    {
        SetPhase(Phase.Sink);
        GameSfx.Play("burrow");
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the elite has shot its stings and rested.
        SecondsInPhase += dt;
        switch (phase)
        {
            case Phase.Sink:
                TickSink(dt);
                break;
            case Phase.Underground:
                TickUnderground(dt, sense);
                break;
            case Phase.BeforeLeap:
                TickBeforeLeap(dt, sense);
                break;
            case Phase.Leap:
                TickLeap();
                break;
            case Phase.Aim:
                monster.Animation = Monster.Anim.Skill;
                if (SecondsInPhase < StingWarningSeconds) break;
                ShootStings(sense);
                SetPhase(Phase.Rest);
                break;
            default: // Phase.Rest
                monster.Animation = Monster.Anim.Idle;
                return SecondsInPhase >= rest;
        }
        // Show a heap of sand where the elite is in the ground. It grows while the elite sinks.
        var heapHeight = phase == Phase.Sink ? monster.BuriedShare : 0.6f;
        monster.View?.SetMound(isShown: monster.BuriedShare > 0.2f, heapHeight, SandDiveBrain.Sand, SandDiveBrain.SandTop);
        return false;
    }

    public override void Stop()
    {
        base.Stop();
        monster.IsUnderground = false;
        monster.Z = monster.BuriedShare = 0;
        monster.View?.HideMound();
    }

    private void SetPhase(Phase next) => (phase, SecondsInPhase) = (next, 0);

    private void SpraySand(float grainsPerSecond, float dt) =>
        MonsterFx.Spray(monster.Position, grainsPerSecond, dt, SandDiveBrain.Sand, SandDiveBrain.SandTop);

    private void TickSink(float dt)
    {
        monster.Animation = Monster.Anim.Skill;
        monster.BuriedShare = Math.Clamp(SecondsInPhase / sink, 0, 1);
        SpraySand(grainsPerSecond: 18, dt);
        if (SecondsInPhase < sink) return;
        SetPhase(Phase.Underground);
        monster.IsUnderground = true;
    }

    private void TickUnderground(float dt, in MonsterSense sense)
    {
        var speed = (Rage ? rageSpeedPx : speedPx) * CellsPerPx * sense.MonsterSpeedFactor;
        if (sense.Distance > 0.1f) monster.Move(sense.ToHero / sense.Distance * (speed * dt));
        monster.Animation = Monster.Anim.Move;
        SpraySand(grainsPerSecond: 18, dt);
        if (SecondsInPhase < UndergroundSeconds) return;
        SetPhase(Phase.BeforeLeap);
        GameSfx.Play("lockOn", volume: 0.6f);
    }

    private void TickBeforeLeap(float dt, in MonsterSense sense)
    {
        OwnWarn.ShowSmooth(monster.Position, popRadiusPx, Math.Clamp(SecondsInPhase / LeapWarningSeconds, 0, 1));
        SpraySand(grainsPerSecond: 30, dt);
        if (SecondsInPhase < LeapWarningSeconds) return;
        OwnWarn.Hide();
        SetPhase(Phase.Leap);
        monster.IsUnderground = false;
        monster.BuriedShare = 0;
        if (Monster.FlatDistance(sense.HeroPos, monster.Position) < popRadiusPx * CellsPerPx) HitHero(damage, monster.Position);
        FieldFx.Instance?.Splash(monster.Position, SandDiveBrain.SandColors, count: 20);
        FieldFx.Shake(0.3f);
        GameSfx.Play("burst");
    }

    private void TickLeap()
    {
        monster.Animation = Monster.Anim.Move;
        var progress = Math.Clamp(SecondsInPhase / upTime, 0, 1);
        monster.Z = progress < 1 ? upPx * CellsPerPx * MathF.Sin(MathF.PI * progress) : 0;
        if (progress >= 1) SetPhase(Phase.Aim);
    }

    private void ShootStings(in MonsterSense sense)
    {
        // The stings fly apart like a fan. The middle of the fan points at the hero.
        var toHero = Aim(sense, fallback: Vector2.UnitX);
        var heroAngle = MathF.Atan2(toHero.Y, toHero.X);
        var middleIndex = (StingCount - 1) / 2f;
        for (var i = 0; i < StingCount; i++) ShootStraight(sting, LaunchZ, heroAngle + (i - middleIndex) * spread, stingSpeedPx, stingDamage);
        GameSfx.Play("stingShot");
    }
}
