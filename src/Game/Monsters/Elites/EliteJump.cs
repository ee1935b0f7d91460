using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Jumps to where the hero is, and hurts him if he is still near when the elite lands.</summary>
public sealed class EliteJump : EliteSkill
{
    /// <summary>The landing hurts a hero who is nearer than this.</summary>
    public float radiusPx = 170;
    /// <summary>Seconds from the beginning of the crouch to the landing.</summary>
    public float warn = 0.95f;
    /// <summary>Seconds for which the elite crouches before it jumps.</summary>
    public float crouch = 0.3f;
    public float heightPx = 260;
    /// <summary>Seconds of rest after each landing.</summary>
    public float landRest = 0.6f;
    public int count = 1, rageCount = 2;
    public float damage = 0.93f;
    public Color shard0 = Color.FromBytes(200, 160, 255), shard1 = Color.FromBytes(106, 90, 176);

    private Phase phase;
    private int jumpsDone;
    private float secondsFromCrouchToLanding, flightProgress;
    private Vector2 landingPosition;

    public EliteJump() => range = 7;

    private enum Phase { Crouch, Air, Land }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Crouch => MonsterAttackPose.Windup,
        Phase.Air => MonsterAttackPose.Strike,
        Phase.Land when SecondsInPhase < 0.3f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Crouch;

    public override bool BodyHits => phase != Phase.Air;

    private int JumpCount => Rage ? rageCount : count;

    public override void Begin(in MonsterSense sense)
    {
        jumpsDone = 0;
        BeginCrouch(sense.HeroPos);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when the last jump is over and the elite has paused for a moment.
        SecondsInPhase += dt;
        switch (phase)
        {
            case Phase.Crouch:
                ShowLandingArea();
                monster.Animation = Monster.Anim.Skill;
                if (SecondsInPhase < crouch) return false;
                // SecondsInPhase goes on in the air, because the time until the landing counts from the beginning of the crouch.
                (phase, flightProgress) = (Phase.Air, 0);
                GameSfx.Play("jump");
                return false;
            case Phase.Air:
                ShowLandingArea();
                TickFlight(sense.HeroPos);
                return false;
            default: // Phase.Land
                monster.Animation = Monster.Anim.Idle;
                if (SecondsInPhase < landRest) return false;
                var isOver = jumpsDone >= JumpCount;
                if (!isOver) BeginCrouch(sense.HeroPos);
                return isOver;
        }
    }

    public override void Stop()
    {
        base.Stop();
        monster.Z = 0;
    }

    private void ShowLandingArea() => OwnWarn.ShowSmooth(landingPosition, radiusPx, Math.Clamp(SecondsInPhase / secondsFromCrouchToLanding, 0, 1));

    private void BeginCrouch(Vector2 heroAt)
    {
        (phase, SecondsInPhase, landingPosition) = (Phase.Crouch, 0, heroAt);
        secondsFromCrouchToLanding = MathF.Max(crouch + 0.2f, warn * WarningTimeFactor);
        GameSfx.Play("chargeUp", volume: 0.6f);
    }

    private void TickFlight(Vector2 heroAt)
    {
        var progress = Math.Clamp((SecondsInPhase - crouch) / (secondsFromCrouchToLanding - crouch), 0, 1);
        // Aim at the target again in each frame, so that knockback doesn't change where the elite lands. A step is never longer than a cell,
        // because a longer one could lead through a wall.
        var lastProgress = flightProgress;
        var shareOfRemainingWay = (progress - lastProgress) / (1 - lastProgress);
        var step = (landingPosition - monster.Position) * shareOfRemainingWay;
        monster.Move(step.LengthSquared() > 1 ? Vector2.Normalize(step) : step);
        flightProgress = progress;
        monster.Animation = Monster.Anim.Move;
        monster.Z = MathF.Sin(MathF.PI * progress) * heightPx * CellsPerPx;
        if (progress >= 1) Land(heroAt);
    }

    private void Land(Vector2 heroAt)
    {
        monster.Z = 0;
        OwnWarn.Hide();
        (phase, SecondsInPhase) = (Phase.Land, 0);
        jumpsDone++;
        if (Monster.FlatDistance(heroAt, monster.Position) < radiusPx * CellsPerPx) HitHero(damage, heroAt);
        FieldFx.Shake(0.45f);
        FieldFx.Instance?.Ring(monster.Position, startRadiusPx: 20, endRadiusPx: radiusPx, life: 0.4f, shard0);
        FieldFx.Instance?.Rocks(monster.Position, [shard0, shard1], count: 12);
        GameSfx.Play("slamBig");
    }
}
