using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

// The final attack of every other normal round: the penguin jumps out of sight. Large icicles fall and leave traps. Then the penguin lands on
// the hero, on hard twice.
//
// States:
//   leapCrouch    The penguin crouches.
//   leapUp        It rises.
//   leapAway      It is out of sight while icicles fall.
//   leapAim       Its shadow follows the hero.
//   leapLock      The shadow stays where it is.
//   leapFall      The penguin falls.
//   leapLand      Pause after the landing.
public sealed partial class PenguinBrain
{
    private const float LeapCrouchSeconds = 0.45f;
    private const float LeapRiseSeconds = 0.5f;
    private const float LeapAimSeconds = 1.5f;
    private const float LockedLandingSpotSeconds = 0.5f;
    private const float LeapFallSeconds = 0.22f;
    private const float PauseAfterSlamSeconds = 0.5f;
    private const float LeapHeightPx = 650;
    private const float MovingLandingSpotPxPerSecond = 520;
    private const float SlamRadiusPx = 150;
    private const float SlamDamageFactor = 3;
    private const float BigIcicleWarningSeconds = 0.8f;
    private const float BigIcicleRadiusPx = 70;
    private const float BigIcicleDamageFactor = 1.5f;
    private const float TrapRadiusPx = 40;
    private const float TrapHarmlessSeconds = 0.5f;
    private const float TrapLifetimeSeconds = 6;
    private const float TrapDamageFactor = 1;
    private const float TrapHoldSeconds = 0.5f;

    private static readonly float[] LeapOutOfSightSecondsByDifficulty = [3.6f, 3.6f, 4];
    private static readonly int[] BigIciclesByDifficulty = [8, 8, 12];
    private static readonly int[] AimedIciclesByDifficulty = [2, 2, 3];
    private static readonly int[] SlamsPerLeapByDifficulty = [1, 1, 2];

    private readonly List<BigIcicle> bigIcicles = [];
    private readonly List<Trap> traps = [];
    private Vector2 landingSpot;
    private int slamsDoneInLeap;

    private Disc LandingArea => new(landingSpot, SlamRadiusPx);

    /// <summary>Whether a hero at this position touches a trap.</summary>
    internal bool HasTrap(Vector2 at)
    {
        foreach (var trap in traps)
            if (trap.HitArea.Reaches(at)) return true;
        return false;
    }

    private void BeginLeap()
    {
        PlayAttackEffects("windIn", shake: 0.1f);
        bigIcicles.Clear();
        slamsDoneInLeap = 0;
        SetState("leapCrouch", LeapCrouchSeconds);
    }

    private void UpdateLeap(float dt)
    {
        switch (Boss.State)
        {
            case "leapCrouch":
                if (StateSecondsLeft <= 0) JumpUp();
                break;
            case "leapUp":
                var progress = 1 - MathF.Max(StateSecondsLeft, 0) / LeapRiseSeconds;
                Boss.Z = LeapHeightPx * progress * progress;
                if (StateSecondsLeft > 0) break;
                Boss.HiddenBodyShare = 1;
                if (slamsDoneInLeap > 0) BeginLandingAim();
                else BeginTimeOutOfSight();
                break;
            case "leapAway":
                if (StateSecondsLeft <= 0 && bigIcicles.Count == 0) BeginLandingAim();
                break;
            case "leapAim":
                MoveLandingSpot(dt);
                if (StateSecondsLeft > 0) break;
                SetState("leapLock", LockedLandingSpotSeconds);
                GameSfx.Play("windIn");
                break;
            case "leapLock":
                if (StateSecondsLeft > 0) break;
                SetState("leapFall", LeapFallSeconds);
                Boss.X = landingSpot.X;
                Boss.Y = landingSpot.Y;
                Boss.Z = LeapHeightPx;
                Boss.HiddenBodyShare = 0;
                GameSfx.Play("jump", volume: 0.8f);
                break;
            case "leapFall":
                var remainingShare = MathF.Max(StateSecondsLeft, 0) / LeapFallSeconds;
                Boss.Z = LeapHeightPx * remainingShare * remainingShare;
                if (StateSecondsLeft <= 0) Slam();
                break;
            case "leapLand":
                if (StateSecondsLeft > 0) break;
                if (slamsDoneInLeap < SlamsPerLeapByDifficulty[Difficulty]) JumpUp();
                else EndRound(RestAfterLeapSecondsByDifficulty[Difficulty]);
                break;
            default:
                RecoverFromUnknownState();
                break;
        }
    }

    private void JumpUp()
    {
        SetState("leapUp", LeapRiseSeconds);
        // There is no animation for the jump. The figure is moved up instead.
        Boss.Anim("Idle");
        Boss.Burst(Boss.X, Boss.Y, radiusX: BossFootprintRadii.X, radiusY: BossFootprintRadii.Y, count: 10, size: 200);
        Boss.Puff(Boss.X - 81, Boss.Y, size: 114, life: 0.45f, velocityX: -97);
        Boss.Puff(Boss.X + 81, Boss.Y, size: 114, life: 0.45f, velocityX: 97);
        Boss.Shake(strength: 0.2f);
        GameSfx.Play("jump");
    }

    private void BeginTimeOutOfSight()
    {
        SetState("leapAway", LeapOutOfSightSecondsByDifficulty[Difficulty]);
        // Distribute the icicles over the time in the sky, so that the last one lands shortly before the penguin begins to aim.
        var count = BigIciclesByDifficulty[Difficulty];
        var secondsForAllStarts = LeapOutOfSightSecondsByDifficulty[Difficulty] - BigIcicleWarningSeconds - 0.2f;
        for (var i = 0; i < count; i++)
        {
            // Every third icicle is aimed at the hero, until there are enough of these.
            var isAimed = i % 3 == 2 && i / 3 < AimedIciclesByDifficulty[Difficulty];
            // A negative age lets an icicle wait for its turn.
            bigIcicles.Add(new BigIcicle { AgeSeconds = -secondsForAllStarts * i / count, IsAimedAtHero = isAimed });
        }
    }

    private void BeginLandingAim()
    {
        SetState("leapAim", LeapAimSeconds);
        landingSpot = Clamp(HeroPosition, BossMoveArea);
    }

    private void MoveLandingSpot(float dt)
    {
        var way = HeroPosition - landingSpot;
        var (distance, step) = (way.Length(), MovingLandingSpotPxPerSecond * dt);
        landingSpot = Clamp(distance > step ? landingSpot + way * step / distance : HeroPosition, BossMoveArea);
    }

    private void Slam()
    {
        Boss.Z = 0;
        slamsDoneInLeap++;
        Boss.Anim("Idle");
        Boss.Shake(strength: 0.45f);
        Boss.Burst(Boss.X, Boss.Y, radiusX: SlamRadiusPx, radiusY: GroundYScale * SlamRadiusPx, count: 16, size: 260);
        Boss.Chips(Boss.X, Boss.Y, count: 12, force: 1.3f);
        GameSfx.Play("slamBig");
        HitHeroIn(LandingArea, SlamDamageFactor);
        BreakPillars(BossPosition, SlamRadiusPx + PillarRadiusPx);
        for (var i = traps.Count - 1; i >= 0; i--)
            if (GroundGeometry.GetDistance(BossPosition, traps[i].Position) < SlamRadiusPx + TrapRadiusPx) Break(traps[i]);
        SetState("leapLand", PauseAfterSlamSeconds);
    }

    private void UpdateBigIcicles(float dt)
    {
        for (var i = bigIcicles.Count - 1; i >= 0; i--)
        {
            var icicle = bigIcicles[i];
            icicle.AgeSeconds += dt;
            if (icicle is { HasLandingSpot: false, AgeSeconds: >= 0 }) PickLandingSpot(icicle);
            if (icicle.AgeSeconds < BigIcicleWarningSeconds) continue;
            bigIcicles.RemoveAt(i);
            Land(icicle);
        }
    }

    private void PickLandingSpot(BigIcicle icicle)
    {
        icicle.HasLandingSpot = true;
        if (icicle.IsAimedAtHero)
        {
            // An aimed icicle may fall nearer to the walls than the others, so that it also reaches a hero who stands there.
            icicle.LandingSpot = new Vector2(Clamp(HeroPosition.X, Area.Left + 40, Area.Right - 40), Clamp(HeroPosition.Y, Area.Bottom + 20, Area.Top - 30));
            return;
        }
        // If no spot has enough room, the icicle falls at the last one that was tried.
        for (var i = 0; i < 60; i++)
        {
            icicle.LandingSpot = new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 30, Area.Top - 50));
            if (HasRoomToLand(icicle)) break;
        }
    }

    private bool HasRoomToLand(BigIcicle icicle)
    {
        foreach (var other in bigIcicles)
            if (other != icicle && other.HasLandingSpot
                && GroundGeometry.GetDistance(icicle.LandingSpot, other.LandingSpot) < 2.2f * BigIcicleRadiusPx) return false;
        foreach (var trap in traps)
            if (GroundGeometry.GetDistance(icicle.LandingSpot, trap.Position) < 2 * BigIcicleRadiusPx) return false;
        foreach (var pillar in pillars)
            if (GroundGeometry.GetDistance(icicle.LandingSpot, pillar.Position) < BigIcicleRadiusPx + PillarRadiusPx) return false;
        return true;
    }

    private void Land(BigIcicle icicle)
    {
        var at = icicle.LandingSpot;
        Boss.Shake(strength: 0.12f);
        Boss.Burst(at.X, at.Y, radiusX: 50, radiusY: 24, count: 6, size: 120);
        Boss.Chips(at.X, at.Y, count: 5, force: 0.9f);
        GameSfx.Play("icicle");
        HitHeroIn(icicle.HitArea, BigIcicleDamageFactor);
        // The icicle stays in the ground as a trap.
        traps.Add(new Trap { Position = at });
        GameSfx.Play("clank", volume: 0.5f);
    }

    private void UpdateTraps(float dt)
    {
        for (var i = traps.Count - 1; i >= 0; i--)
        {
            var trap = traps[i];
            trap.AgeSeconds += dt;
            var hasCaughtHero = trap.AgeSeconds >= TrapHarmlessSeconds && !Boss.IsIgnoringHero && IsHeroIn(trap.HitArea);
            if (hasCaughtHero)
            {
                HurtHero(Boss.Atk * TrapDamageFactor, trap.Position.X, trap.Position.Y);
                SlowHeroTo(TrapHoldSeconds, speedShare: 0);
                // heroHeldSecondsLeft pauses the slowdown by frost. Otherwise the hero could walk slowly, although the trap holds him.
                heroHeldSecondsLeft = MathF.Max(heroHeldSecondsLeft, TrapHoldSeconds);
            }
            if (hasCaughtHero || trap.AgeSeconds > TrapLifetimeSeconds) Break(trap);
        }
    }

    private void Break(Trap trap)
    {
        traps.Remove(trap);
        Boss.Burst(trap.Position.X, trap.Position.Y, radiusX: 36, radiusY: 16, count: 5, size: 100);
        Boss.Chips(trap.Position.X, trap.Position.Y, count: 4, force: 0.7f);
        GameSfx.Play("break_ice", volume: 0.7f);
    }

    private sealed class BigIcicle
    {
        public Vector2 LandingSpot;
        public float AgeSeconds;
        public bool HasLandingSpot, IsAimedAtHero;

        public Disc HitArea => new(LandingSpot, BigIcicleRadiusPx);
    }

    private sealed class Trap
    {
        public Vector2 Position;
        public float AgeSeconds;

        public Disc HitArea => new(Position, TrapRadiusPx);
    }
}
