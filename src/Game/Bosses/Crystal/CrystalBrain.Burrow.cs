using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// This boss, a cactus, digs itself in, moves below the sand, and bursts out of the ground. In a normal round it follows the hero, in a rage it
// moves to the middle of the arena. Dust shows where it is.
public sealed partial class CrystalBrain
{
    private const float SinkSeconds = 0.5f;
    private const float RiseSeconds = 0.3f;
    private const float DigSeconds = 2;
    private const float ArrivalDistancePx = 9.7f;
    private const float RageDigPxPerSecond = 649;
    private const float RageWarningSeconds = 0.5f;

    /// <summary>Time limit for digging in a rage. It is so long that the cactus always reaches the middle of the arena.</summary>
    private const float MaxRageDigSeconds = 99;

    private const float EruptionRadiusPx = 136 * 1.3f;
    private const float EruptionDamageFactor = 0.8f;

    private static readonly float[] DigPxPerSecond = [195, 243, 292];
    private static readonly float[] EruptionWarningSecondsByDifficulty = [1, 0.8f, 0.6f];
    private static readonly Rect DigArea = Rect.FromEdges(297, 804, 920, 1778);

    private float warningSeconds = 1;

    private Disc EruptionArea => new(BossPosition, EruptionRadiusPx);

    /// <summary>Stretching of the body while the cactus sinks. It squats, and then shrinks until it is gone.</summary>
    private (float X, float Y) SinkingStretch
    {
        get
        {
            const float SquatShare = 0.24f;
            var progress = Math.Clamp(1 - StateSecondsLeft / SinkSeconds, 0, 1);
            if (progress < SquatShare) return (1 + 0.12f * progress / SquatShare, 1 - 0.15f * progress / SquatShare);
            var shrinking = (progress - SquatShare) / (1 - SquatShare);
            return (1.12f * (1 - shrinking * shrinking), 0.85f * (1 - shrinking * shrinking));
        }
    }

    /// <summary>Stretching of the body while the cactus rises. It becomes too large, and then returns to its usual size.</summary>
    private (float X, float Y) RisingStretch
    {
        get
        {
            const float GrowthShare = 0.6f;
            var progress = Math.Clamp(1 - StateSecondsLeft / RiseSeconds, 0, 1);
            if (progress >= GrowthShare)
            {
                var size = 1.15f - 0.15f * (progress - GrowthShare) / (1 - GrowthShare);
                return (size, size);
            }
            var missing = 1 - progress / GrowthShare;
            var growth = 1.15f * (1 - missing * missing);
            return (0.9f * growth, 1.1f * growth);
        }
    }

    /// <summary>True in a normal round. In a rage, the cactus digs its way to the middle of the arena.</summary>
    private bool IsDiggingToHero => nextAttack == Attack.RingsNearHero;

    private void BeginSinking(Attack attackAfterRising)
    {
        nextAttack = attackAfterRising;
        SetState("sink", SinkSeconds);
        Boss.Anim("Idle", speed: 2);
        Boss.Burst(Boss.X, Boss.Y, radiusX: 0.8f * BossFootprintRadii.X, radiusY: 0.8f * BossFootprintRadii.Y, count: 6, size: 146);
        Boss.Chips(Boss.X, Boss.Y, count: 5, force: 0.8f);
        GameSfx.Play("mine_soil");
    }

    private void UpdateSinking()
    {
        // While the cactus sinks, its body shrinks from its full width to nothing, and HiddenBodyShare rises from 0 to 1.
        Boss.HiddenBodyShare = Math.Clamp(1 - SinkingStretch.X, 0, 1);
        if (RestartParticleTimerIfDue(0.08f)) Boss.Puff(Boss.X + RandForVisuals(-81, 81), Boss.Y + RandForVisuals(-13, 13), size: 114, life: 0.45f);
        if (StateSecondsLeft > 0) return;
        SetState("under", IsDiggingToHero ? DigSeconds : MaxRageDigSeconds);
        Boss.HiddenBodyShare = 1;
        Boss.Burst(Boss.X, Boss.Y, radiusX: 65, radiusY: 29, count: 5, size: 114);
    }

    private void UpdateDigging(float dt)
    {
        var (target, speed) = IsDiggingToHero ? (Clamp(HeroPosition, DigArea), DigPxPerSecond[Difficulty]) : (ArenaCenter, RageDigPxPerSecond);
        var step = target - BossPosition;
        var (distance, maxStepLength) = (step.Length(), speed * dt);
        if (distance > maxStepLength) step *= maxStepLength / distance;
        Boss.X += step.X;
        Boss.Y += step.Y;
        if (RestartParticleTimerIfDue(0.06f))
        {
            // Smoke and chips of rock show where the cactus is.
            var (x, y) = (Boss.X + RandForVisuals(-45, 45), Boss.Y + RandForVisuals(-13, 13));
            Boss.Puff(x, y, size: RandForVisuals(89, 130), life: 0.55f, velocityX: RandForVisuals(-32, 32), velocityY: RandForVisuals(0, 19));
            if (RandForVisuals(0, 1) < 0.35f) Boss.Chips(Boss.X, Boss.Y, count: 1, force: 0.5f);
        }
        if (distance > ArrivalDistancePx && StateSecondsLeft > 0) return;
        // The cactus has reached its target, or the time for digging is over. Warn the hero before it bursts out of the ground.
        warningSeconds = IsDiggingToHero ? EruptionWarningSecondsByDifficulty[Difficulty] : RageWarningSeconds;
        SetState(EruptionWarningState, warningSeconds);
        GameSfx.Play("rumble", volume: 0.8f);
    }

    private void UpdateEruptionWarning()
    {
        if (RestartParticleTimerIfDue(0.07f))
            Boss.Puff(Boss.X + RandForVisuals(-57, 57), Boss.Y + RandForVisuals(-16, 16), size: RandForVisuals(97, 138), life: 0.45f,
                velocityX: 0, velocityY: 32);
        if (StateSecondsLeft <= 0) Erupt();
    }

    private void Erupt()
    {
        HitHeroIn(EruptionArea, EruptionDamageFactor);
        Boss.Shake(strength: 0.25f);
        Boss.Ring(Boss.X, Boss.Y);
        Boss.Burst(Boss.X, Boss.Y, radiusX: 0.8f * EruptionRadiusPx, radiusY: 0.4f * EruptionRadiusPx, count: 8, size: 178);
        Boss.Chips(Boss.X, Boss.Y, count: 8, force: 1.1f);
        GameSfx.Play("burst");
        SetState("rise", RiseSeconds);
        FaceHero();
        Boss.Anim("Idle");
    }

    private void UpdateRising()
    {
        // While the cactus rises, its body grows from nothing to its full width, and HiddenBodyShare falls from 1 to 0.
        Boss.HiddenBodyShare = Math.Clamp(1 - RisingStretch.X, 0, 1);
        if (StateSecondsLeft > 0) return;
        Boss.HiddenBodyShare = 0;
        if (nextAttack == Attack.Whirl) BeginWhirl();
        else if (nextAttack == Attack.Rain) BeginRain();
        else BeginRingAttack();
    }
}
