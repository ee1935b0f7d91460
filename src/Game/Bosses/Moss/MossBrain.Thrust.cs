using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Moss;

// The first attack of a normal round: the boss walks to the hero, aims, and thrusts its lance several times.
public sealed partial class MossBrain
{
    private const float WalkPxPerSecond = 341;
    private const float MaxWalkSeconds = 1.1f;
    private const float LanceLengthPx = 535;
    private const float LanceWidthPx = 97;
    private const float MaxThrustStepLengthPx = 114;
    private const float ThrustSeconds = 0.16f;
    private const float PauseAfterThrustSeconds = 0.3f;
    private const float ThrustDamageFactor = 1;

    /// <summary>From this distance the lance reaches the hero easily, so the boss doesn't walk closer.</summary>
    private const float MaxHeroDistanceForThrustPx = 0.7f * LanceLengthPx;

    /// <summary>Share of the warning time in which the aim still follows the hero.</summary>
    private const float WarningProgressAtAimLock = 0.35f;

    private static readonly int[] ThrustsByDifficulty = [2, 3, 4];
    private static readonly float[] ThrustWarningSecondsByDifficulty = [1.25f, 1.15f, 0.9f];

    private int thrustsLeft;
    private float warningSeconds = 1, thrustStepLength;
    private bool hasThrustHitHero, hasPlayedAimLockSound;
    private Vector2 thrustStart;

    /// <summary>Direction of the thrust, as if it were seen from above. Its length is 1.</summary>
    private Vector2 thrustDirection = Vector2.UnitY;

    private float WarningProgress => 1 - StateSecondsLeft / warningSeconds;

    private bool IsAimLocked => StateSecondsLeft < warningSeconds * (1 - WarningProgressAtAimLock);

    /// <summary>Direction of the thrust in pixels of the arena, where vertical distances are shorter.</summary>
    private Vector2 ThrustDirectionOnScreen => thrustDirection * new Vector2(1, GroundYScale);

    /// <summary>The boss steps no farther than BossMoveArea. If it slid along the edge, its lance would leave the marked ground.</summary>
    private float AvailableStepLength => MathF.Min(MaxThrustStepLengthPx, GetDistanceToEdge(BossPosition, ThrustDirectionOnScreen, BossMoveArea));

    private Band LanceArea => new(BossPosition, BossPosition + LanceLengthPx * ThrustDirectionOnScreen, LanceWidthPx / 2);

    private float DistanceToHero => GroundGeometry.GetDistance(BossPosition, HeroPosition);

    private void BeginThrustSeries()
    {
        thrustsLeft = ThrustsByDifficulty[Difficulty];
        if (DistanceToHero < MaxHeroDistanceForThrustPx)
        {
            BeginAim();
            return;
        }
        // The hero is too far away, so walk to him first.
        SetState("walk", MaxWalkSeconds);
        Boss.Anim("Move", speed: 1.3f);
    }

    private void WalkToHero(float dt)
    {
        var direction = GetDirectionToHero();
        FaceDirection(direction);
        MoveTo(Boss.X + dt * WalkPxPerSecond * direction.X, Boss.Y + dt * WalkPxPerSecond * direction.Y * GroundYScale);
        if (RestartParticleTimerIfDue(0.16f)) Boss.Puff(Boss.X - 49 * direction.X, Boss.Y - 6.5f, size: 75, life: 0.4f);
        if (StateSecondsLeft <= 0 || DistanceToHero < MaxHeroDistanceForThrustPx) BeginAim();
    }

    private void BeginAim()
    {
        thrustDirection = GetDirectionToHero();
        hasPlayedAimLockSound = false;
        warningSeconds = ThrustWarningSecondsByDifficulty[Difficulty];
        SetState("aim", warningSeconds);
        FaceDirection(thrustDirection);
        Boss.Anim("Idle");
    }

    private void UpdateAim()
    {
        if (!IsAimLocked)
        {
            thrustDirection = GetDirectionToHero();
            FaceHero();
        }
        else if (!hasPlayedAimLockSound)
        {
            hasPlayedAimLockSound = true;
            GameSfx.Play("lockOn");
        }
        if (StateSecondsLeft <= 0) BeginThrust();
    }

    private void BeginThrust()
    {
        hasThrustHitHero = false;
        SetState("thrust", ThrustSeconds);
        thrustStart = BossPosition;
        thrustStepLength = AvailableStepLength;
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.12f);
        GameSfx.Play("swing", volume: 1.2f);
        // Dust flies up behind the boss.
        Boss.Puff(Boss.X - 65 * thrustDirection.X, Boss.Y - 32 * thrustDirection.Y, size: 114, life: 0.4f,
            velocityX: -97 * thrustDirection.X, velocityY: -49 * thrustDirection.Y);
    }

    private void UpdateThrust()
    {
        var distance = thrustStepLength * (1 - MathF.Max(StateSecondsLeft, 0) / ThrustSeconds);
        Boss.X = thrustStart.X + distance * thrustDirection.X;
        Boss.Y = thrustStart.Y + distance * thrustDirection.Y * GroundYScale;
        if (!hasThrustHitHero && IsHeroIn(LanceArea))
        {
            hasThrustHitHero = true;
            HurtHero(Boss.Atk * ThrustDamageFactor, Boss.X, Boss.Y);
        }
        if (StateSecondsLeft > 0) return;
        thrustsLeft--;
        SetState("thrustGap", PauseAfterThrustSeconds);
    }
}
