/*
 * Runs a dash attack as a cycle of Aim, Stab and Pause. Begin must come first, because it resets
 * the cycle and picks the first direction. Tick then advances it by dt, and returns true only when
 * the pause after the last stab ends. Aim turns the direction towards the hero and then holds it,
 * and TickStab dashes along it. The phases share SecondsInPhase, which goes back to zero at each
 * change of phase.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Stabs at the hero in several short dashes, and leaves puddles of honey on the way.</summary>
public sealed class EliteStab : EliteSkill
{
    /// <summary>Seconds for which the elite aims before each stab.</summary>
    public float aim = 0.45f;
    public float rageAim = 0.35f;
    /// <summary>
    /// Seconds at the end of the aim in which the direction no longer follows the hero. With an aim
    /// of 0.45 and a WarningTimeFactor of 1, it follows him for 0.3 s and then stays fixed for 0.15
    /// s.
    /// </summary>
    public float lockBefore = 0.15f;
    /// <summary>Length of the dash in a stab.</summary>
    public float lengthPx = 400;
    /// <summary>Duration of the dash in a stab, in seconds.</summary>
    public float goTime = 0.26f;
    /// <summary>Seconds between two stabs.</summary>
    public float pause = 0.14f;
    public int count = 3, rageCount = 4;
    public float damage = 0.5f;
    public float honeyEveryPx = 70;
    public float honeyRadiusPx = 46, honeyLife = 3;
    public Color honey0 = Color.FromBytes(230, 150, 30), honey1 = Color.FromBytes(255, 215, 110);

    private Phase phase;
    private int stabsDone;
    /// <summary>
    /// Limits each stab to one hit, although the two may touch during many ticks. Cleared when the
    /// aim ends.
    /// </summary>
    private bool hasHit;
    private float distanceSincePuddle;
    private Vector2 direction;

    private enum Phase { Aim, Stab, Pause }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Aim => MonsterAttackPose.Windup,
        Phase.Stab => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Aim;

    private float StabSeconds => goTime;

    /// <summary>
    /// Read again at the end of each pause, so a rage that begins during the attack can raise the
    /// count from 3 to 4.
    /// </summary>
    private int StabCount => Rage ? rageCount : count;

    private float AimSeconds => (Rage ? rageAim : aim) * WarningTimeFactor;

    public override void Begin(in MonsterSense sense)
    {
        (phase, stabsDone, SecondsInPhase) = (Phase.Aim, 0, 0);
        direction = Aim(sense, fallback: Vector2.UnitX);
        GameSfx.Play("buzzWarn", volume: 0.6f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the last stab and the pause after it are over.
        SecondsInPhase += dt;
        switch (phase)
        {
            case Phase.Aim:
                monster.Animation = Monster.Anim.Skill;
                if (SecondsInPhase < AimSeconds - lockBefore) direction = Aim(sense, fallback: direction);
                Face(direction);
                if (SecondsInPhase < AimSeconds) return false;
                (phase, SecondsInPhase) = (Phase.Stab, 0);
                hasHit = false;
                distanceSincePuddle = 0;
                GameSfx.Play("beeDash");
                return false;
            case Phase.Stab:
                TickStab(dt, sense);
                return false;
            default: // Phase.Pause
                monster.Animation = Monster.Anim.Idle;
                if (SecondsInPhase < pause) return false;
                // Aim again, unless this was the last stab.
                (phase, SecondsInPhase) = (Phase.Aim, 0);
                return stabsDone >= StabCount;
        }
    }

    private void TickStab(float dt, in MonsterSense sense)
    {
        var speedPx = lengthPx / StabSeconds;
        distanceSincePuddle += DashAndGetMovement(direction, speedPx * CellsPerPx * dt, dt).Length();
        // The distance restarts at zero after a puddle, so the gaps exceed honeyEveryPx a little.
        // At 60 ticks per second, an unhindered dash covers about 25.6 px per tick, which gives a
        // puddle every third tick, or 77 px.
        if (distanceSincePuddle >= honeyEveryPx * CellsPerPx && FieldPools.Instance is { } pools)
        {
            distanceSincePuddle = 0;
            pools.AddPool(FieldPools.Kind.Honey, monster.Position, honeyRadiusPx, honeyLife, damage: 0, fillColor: honey0, edgeColor: honey1);
        }
        if (!hasHit && Touching(sense.HeroPos, paddingPx: 12))
        {
            hasHit = true;
            HitHero(damage, monster.Position + 0.4f * direction, shake: 0.12f);
        }
        if (SecondsInPhase < StabSeconds) return;
        (phase, SecondsInPhase) = (Phase.Pause, 0);
        stabsDone++;
        monster.AfterimagePositionsWithHeight.Clear();
    }
}
