using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// The last attack of some rounds: the penguin jumps out of sight. Large icicles fall and leave traps. Then the penguin lands on the hero, on
// hard twice.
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
    private const float LeapCrouchTime = 0.45f, LeapRiseTime = 0.5f, LeapAimTime = 1.5f, LeapLockTime = 0.5f, LeapFallTime = 0.22f,
        PauseAfterSlam = 0.5f;
    private const float LeapHeight = 650, LeapFollowSpeed = 520, SlamRadius = 150, SlamDamage = 3;
    private const float BigIcicleWarningTime = 0.8f, BigIcicleRadius = 70, BigIcicleDamage = 1.5f;
    private const float TrapRadius = 40, TrapHarmlessTime = 0.5f, TrapLifetime = 6, TrapDamage = 1, TrapHoldTime = 0.5f;

    private static readonly float[] LeapAwayTimes = [3.6f, 3.6f, 4];
    private static readonly int[] BigIcicleCounts = [8, 8, 12], AimedIcicleCounts = [2, 2, 3], SlamCounts = [1, 1, 2];

    private readonly List<BigIcicle> bigIcicles = [];
    private readonly List<Trap> traps = [];
    private Vector2 landingSpot;
    private int slamsDone;

    /// <summary>Area that the landing hits.</summary>
    private Disc LandingArea => new(landingSpot, SlamRadius);

    /// <summary>Whether a hero at this position touches a trap.</summary>
    internal bool HasTrap(Vector2 at)
    {
        foreach (var trap in traps)
            if (trap.HitArea.HitsHeroAt(at)) return true;
        return false;
    }

    private void BeginLeap()
    {
        PlayAttackAnimation("windIn", 0.1f);
        bigIcicles.Clear();
        slamsDone = 0;
        (B.State, B.T) = ("leapCrouch", LeapCrouchTime);
    }

    private void UpdateLeap(float dt)
    {
        switch (B.State)
        {
            case "leapCrouch":
                if (B.T <= 0) JumpUp();
                break;
            case "leapUp":
                var progress = 1 - MathF.Max(B.T, 0) / LeapRiseTime;
                B.Z = LeapHeight * progress * progress;
                if (B.T > 0) break;
                B.Bury = 1;
                if (slamsDone > 0) BeginLandingAim();
                else AddBigIcicles();
                break;
            case "leapAway":
                if (B.T <= 0 && bigIcicles.Count == 0) BeginLandingAim();
                break;
            case "leapAim":
                MoveLandingSpot(dt);
                if (B.T > 0) break;
                (B.State, B.T) = ("leapLock", LeapLockTime);
                GameSfx.Play("windIn");
                break;
            case "leapLock":
                if (B.T > 0) break;
                (B.State, B.T) = ("leapFall", LeapFallTime);
                B.X = landingSpot.X;
                B.Y = landingSpot.Y;
                B.Z = LeapHeight;
                B.Bury = 0;
                GameSfx.Play("jump", 0.8f);
                break;
            case "leapFall":
                var timeLeft = MathF.Max(B.T, 0) / LeapFallTime;
                B.Z = LeapHeight * timeLeft * timeLeft;
                if (B.T <= 0) Slam();
                break;
            case "leapLand":
                if (B.T > 0) break;
                if (slamsDone < SlamCounts[D]) JumpUp();
                else EndRound(RestAfterLeap[D]);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    private void JumpUp()
    {
        (B.State, B.T) = ("leapUp", LeapRiseTime);
        B.Anim("Idle");
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, 10, 200);
        B.Puff(B.X - 81, B.Y, 114, 0.45f, -97);
        B.Puff(B.X + 81, B.Y, 114, 0.45f, 97);
        B.Shake(0.2f);
        GameSfx.Play("jump");
    }

    /// <summary>Adds icicles that fall one after another. Every third one is aimed at the hero, until there are enough of these.</summary>
    private void AddBigIcicles()
    {
        (B.State, B.T) = ("leapAway", LeapAwayTimes[D]);
        var count = BigIcicleCounts[D];
        var fallTime = LeapAwayTimes[D] - BigIcicleWarningTime - 0.2f;
        for (var i = 0; i < count; i++)
            bigIcicles.Add(new BigIcicle { Age = -fallTime * i / count, IsAimed = i % 3 == 2 && i / 3 < AimedIcicleCounts[D] });
    }

    private void BeginLandingAim()
    {
        (B.State, B.T) = ("leapAim", LeapAimTime);
        landingSpot = Clamp(HeroPosition, BossArea);
    }

    /// <summary>Moves the landing spot towards the hero.</summary>
    private void MoveLandingSpot(float dt)
    {
        var way = HeroPosition - landingSpot;
        var (distance, step) = (way.Length(), LeapFollowSpeed * dt);
        landingSpot = Clamp(distance > step ? landingSpot + way * step / distance : HeroPosition, BossArea);
    }

    private void Slam()
    {
        B.Z = 0;
        slamsDone++;
        B.Anim("Idle");
        B.Shake(0.45f);
        B.Burst(B.X, B.Y, SlamRadius, GroundYScale * SlamRadius, 16, 260);
        B.Chips(B.X, B.Y, 12, 1.3f);
        GameSfx.Play("slamBig");
        HitHeroIn(LandingArea, SlamDamage);
        BreakPillars(B.X, B.Y, SlamRadius + PillarRadius);
        for (var i = traps.Count - 1; i >= 0; i--)
            if (Flat(B.X, B.Y, traps[i].At.X, traps[i].At.Y) < SlamRadius + TrapRadius) Break(traps[i]);
        (B.State, B.T) = ("leapLand", PauseAfterSlam);
    }

    private void UpdateBigIcicles(float dt)
    {
        for (var i = bigIcicles.Count - 1; i >= 0; i--)
        {
            var icicle = bigIcicles[i];
            icicle.Age += dt;
            if (icicle is { IsPlaced: false, Age: >= 0 }) PlaceBigIcicle(icicle);
            if (icicle.Age < BigIcicleWarningTime) continue;
            bigIcicles.RemoveAt(i);
            Land(icicle);
        }
    }

    /// <summary>Chooses where a large icicle falls: on the hero, or at a random spot with enough room.</summary>
    private void PlaceBigIcicle(BigIcicle icicle)
    {
        icicle.IsPlaced = true;
        if (icicle.IsAimed)
        {
            icicle.At = new Vector2(Clamp(Hx, Area.Left + 40, Area.Right - 40), Clamp(Hy, Area.Bottom + 20, Area.Top - 30));
            return;
        }
        for (var i = 0; i < 60; i++)
        {
            icicle.At = new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 30, Area.Top - 50));
            if (HasRoom(icicle)) break;
        }
    }

    private bool HasRoom(BigIcicle icicle)
    {
        foreach (var other in bigIcicles)
            if (other != icicle && other.IsPlaced && Flat(icicle.At, other.At) < 2.2f * BigIcicleRadius) return false;
        foreach (var trap in traps)
            if (Flat(icicle.At, trap.At) < 2 * BigIcicleRadius) return false;
        foreach (var pillar in pillars)
            if (Flat(icicle.At, pillar.At) < BigIcicleRadius + PillarRadius) return false;
        return true;
    }

    private void Land(BigIcicle icicle)
    {
        var at = icicle.At;
        B.Shake(0.12f);
        B.Burst(at.X, at.Y, 50, 24, 6, 120);
        B.Chips(at.X, at.Y, 5, 0.9f);
        GameSfx.Play("icicle");
        HitHeroIn(icicle.HitArea, BigIcicleDamage);
        traps.Add(new Trap { At = at });
        GameSfx.Play("clank", 0.5f);
    }

    private void UpdateTraps(float dt)
    {
        for (var i = traps.Count - 1; i >= 0; i--)
        {
            var trap = traps[i];
            trap.Age += dt;
            var hasCaughtHero = trap.Age >= TrapHarmlessTime && !B.HeroOff && IsHeroIn(trap.HitArea);
            if (hasCaughtHero)
            {
                B.Hurt(B.Atk * TrapDamage, trap.At.X, trap.At.Y);
                B.Slow(TrapHoldTime, 0);
                heldTimeLeft = MathF.Max(heldTimeLeft, TrapHoldTime);
            }
            if (hasCaughtHero || trap.Age > TrapLifetime) Break(trap);
        }
    }

    private void Break(Trap trap)
    {
        traps.Remove(trap);
        B.Burst(trap.At.X, trap.At.Y, 36, 16, 5, 100);
        B.Chips(trap.At.X, trap.At.Y, 4, 0.7f);
        GameSfx.Play("break_ice", 0.7f);
    }

    private sealed class BigIcicle
    {
        public Vector2 At;

        /// <summary>Negative until the warning appears. The position is chosen at the same time.</summary>
        public float Age;

        public bool IsPlaced, IsAimed;

        public Disc HitArea => new(At, BigIcicleRadius);
    }

    private sealed class Trap
    {
        public Vector2 At;
        public float Age;

        public Disc HitArea => new(At, TrapRadius);
    }
}
