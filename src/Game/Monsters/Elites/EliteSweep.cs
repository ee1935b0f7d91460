using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Turns several beams around the elite, like the hands of a clock.</summary>
public sealed class EliteSweep : EliteSkill
{
    public const int MaxBeams = 4;

    private const float HitIntervalSeconds = 0.5f;

    public float wind = 0.5f;
    /// <summary>Seconds for which dashed lines show where the beams will be.</summary>
    public float preview = 0.9f;
    /// <summary>Seconds for which the beams burn and turn.</summary>
    public float spin = 3.2f;
    public int beams = 2, rageBeams = 3;
    /// <summary>Speed at which the beams turn. In radians per second.</summary>
    public float turn = 1.15f;
    public float rageTurn = 1.45f;
    /// <summary>Angle between the hero and the first beam at the beginning. In radians.</summary>
    public float startOffset = 1.75f;
    public float widthDots = 4, hitRadiusPx = 40;
    public float damage = 0.6f;
    public Color beamColor = Color.FromBytes(255, 106, 42);

    private readonly LaserView?[] lasers = new LaserView?[MaxBeams];
    private readonly float[] angles = new float[MaxBeams], hitCooldowns = new float[MaxBeams];
    private Phase phase;
    /// <summary>1 when the first beam begins counterclockwise from the hero and turns clockwise, −1 for the opposite.</summary>
    private int firstBeamStartSide;
    private int beamCount;

    private enum Phase { Windup, Aim, Fire, Rest }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Fire => MonsterAttackPose.Strike,
        Phase.Rest => MonsterAttackPose.None,
        _ => MonsterAttackPose.Windup,
    };

    public override bool Winding => phase is Phase.Windup or Phase.Aim;

    private float AimSeconds => preview * WarningTimeFactor;

    private float FireSeconds => spin;

    private float TurnRadiansPerSecond => Rage ? rageTurn : turn;

    public override void Begin(in MonsterSense sense)
    {
        SetPhase(Phase.Windup);
        GameSfx.Play("chargeUp", volume: 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the beams have gone out and the elite has paused for a moment.
        SecondsInPhase += dt;
        monster.Animation = phase == Phase.Rest ? Monster.Anim.Idle : Monster.Anim.Skill;
        switch (phase)
        {
            case Phase.Windup:
                if (SecondsInPhase >= wind) BeginAim(sense);
                return false;
            case Phase.Aim:
                for (var i = 0; i < beamCount; i++) lasers[i]!.Aim(monster.Position, LaunchZ, GetBeamDirection(angles[i]), SecondsInPhase);
                if (SecondsInPhase < AimSeconds) return false;
                SetPhase(Phase.Fire);
                FieldFx.Shake(seconds: 0.2f);
                GameSfx.Play("beamStrike");
                return false;
            case Phase.Fire:
                for (var i = 0; i < beamCount; i++) TickBeam(i, dt);
                if (Rand.Visuals.RollChance(3 * dt)) GameSfx.Play("beam", volume: 0.4f);
                if (SecondsInPhase < FireSeconds) return false;
                HideBeams();
                SetPhase(Phase.Rest);
                return false;
            default: // Phase.Rest
                return SecondsInPhase >= 0.5f;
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
        foreach (var laser in lasers) laser?.Dispose();
    }

    private static Vector2 GetBeamDirection(float angle) => Vector2.Normalize(GetScreenDirection(angle));

    private void SetPhase(Phase next) => (phase, SecondsInPhase) = (next, 0);

    private void HideBeams()
    {
        foreach (var laser in lasers) laser?.Hide();
    }

    private void BeginAim(in MonsterSense sense)
    {
        SetPhase(Phase.Aim);
        beamCount = Math.Clamp(Rage ? rageBeams : beams, 1, MaxBeams);
        firstBeamStartSide = Rand.Gameplay.RollChance(0.5f) ? 1 : -1;
        // Vertical distances look shorter on the screen by the factor FloorY. Undo this to get the angle as seen from straight above.
        var heroAngle = MathF.Atan2(sense.ToHero.Y / Monster.FloorY, sense.ToHero.X);
        for (var i = 0; i < beamCount; i++)
        {
            // The first beam begins beside the hero and later turns towards him. The others are spread evenly around the elite.
            angles[i] = heroAngle + startOffset * firstBeamStartSide + (float)i / beamCount * MathF.Tau;
            hitCooldowns[i] = 0;
            lasers[i] ??= new LaserView(GameField.Instance?.FxRoot, beamColor);
        }
        GameSfx.Play("beamCharge");
    }

    private void TickBeam(int index, float dt)
    {
        // The first beam began on one side of the hero (firstBeamStartSide), and turns towards the other. All beams turn in the same direction.
        angles[index] -= firstBeamStartSide * TurnRadiansPerSecond * dt;
        hitCooldowns[index] -= dt;
        // Hold draws the beam in its new direction, up to the first wall, and returns its end.
        var end = lasers[index]!.Hold(monster.Position, LaunchZ, GetBeamDirection(angles[index]), widthDots);
        if (hitCooldowns[index] > 0 || !LaserView.HitsHero(monster.Position, end, hitRadiusPx, out var hitPosition)) return;
        hitCooldowns[index] = HitIntervalSeconds;
        GameField.Instance!.HeroHealth?.Hurt(GetDamage(attackShare: damage), hitPosition);
    }
}
