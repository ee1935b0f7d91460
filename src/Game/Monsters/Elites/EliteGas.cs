/*
 * Shows a filling warning circle around the elite during the windup, then hands a cloud of the
 * same radius to the field's hazards. Tick then switches to a short pause, and ends the skill when
 * that is over. SecondsInPhase restarts at the release, so the strike pose and the pause are both
 * timed from there.
 */
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Swells and releases a cloud of poison, which stays around the elite.</summary>
public sealed class EliteGas : EliteSkill
{
    public float wind = 0.8f;
    public float radiusPx = 200, rageRadiusPx = 240;
    /// <summary>Seconds until the cloud disappears.</summary>
    public float life = 3;
    public float rageLife = 4;

    private Phase phase;
    /// <summary>
    /// Chosen once in Begin, so that the circle and the cloud keep the same size even if rage
    /// starts during the windup.
    /// </summary>
    private float cloudRadiusPx;

    public EliteGas() => range = 5.5f;

    private enum Phase { Windup, AfterRelease }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        _ when SecondsInPhase < 0.4f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup;

    private float WindupSeconds => wind * WarningTimeFactor;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase, cloudRadiusPx) = (Phase.Windup, 0, Rage ? rageRadiusPx : radiusPx);
        GameSfx.Play("inflate");
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the cloud has been released and the elite has paused for a moment.
        SecondsInPhase += dt;
        if (phase == Phase.AfterRelease)
        {
            monster.Animation = Monster.Anim.Idle;
            return SecondsInPhase >= 0.5f;
        }
        monster.Animation = Monster.Anim.Skill;
        OwnWarn.ShowSmooth(monster.Position, cloudRadiusPx, Math.Clamp(SecondsInPhase / WindupSeconds, 0, 1));
        if (SecondsInPhase < WindupSeconds) return false;
        OwnWarn.Hide();
        // Unlike the radius, this is decided at the release: a rage that began during the windup
        // makes the cloud last 4 seconds instead of 3.
        var cloudSeconds = Rage ? rageLife : life;
        GameField.Instance?.Hazards?.AddEliteCloud(monster, cloudRadiusPx, cloudSeconds);
        (phase, SecondsInPhase) = (Phase.AfterRelease, 0);
        FieldFx.Shake(0.15f);
        GameSfx.Play("burst");
        return false;
    }
}
