using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// On hard, every second round in a rage: a ring of bees turns around her. 16 of them fly off one after another. The others line up in front
// of her and fly out together, as a fan.
public sealed partial class QueenBrain
{
    private const int GuardBeeCount = 30, GuardShotCount = 16;

    private const float GuardRadius = 230, GuardTurnSpeed = MathF.PI / 9, GuardFormTime = 1, GuardGatherTime = 0.5f, RestAfterGuard = 2;

    /// <summary>Time until the new ring can hurt the hero.</summary>
    private const float GuardHarmlessTime = 0.8f;

    /// <summary>This share of the bees flies roughly at the hero, at most this angle away from him. The others fly anywhere.</summary>
    private const float GuardAimedShare = 0.5f, GuardMaxAimError = MathF.PI * 40 / 180;

    private const float GuardShotInterval = 0.25f, GuardShotWarningTime = 0.45f, GuardShotSpeed = 760;

    /// <summary>Distance from her to the line of bees, and between two bees in it.</summary>
    private const float GuardLineDistance = 150, GuardLineSpacing = 34;

    /// <summary>Angle between two bees of the fan.</summary>
    private const float GuardFanSpacing = MathF.PI * 9 / 180;

    private const float GuardFanWarningTime = 0.8f, GuardFanSpeed = 900;

    private const float GuardRingDamage = 0.5f, GuardShotDamage = 0.6f, GuardFanDamage = 0.7f;

    private GuardRing? guard;

    private enum GuardStage { Form, Fire, Gather, FanWarning, Fan }

    private void BeginGuard() => BeginFlight(Center, () =>
    {
        guard = new GuardRing { Rotation = Rand(0, MathF.Tau) };
        for (var i = 0; i < GuardBeeCount; i++) guard.Bees.Add(new GuardBee { RingAngle = MathF.Tau * i / GuardBeeCount });
        (B.State, B.T) = ("guard", 99);
        PlayAttackAnimation();
        GameSfx.Play("beeBuzz");
    });

    private void UpdateGuard(GuardRing ring, float dt)
    {
        ring.Age += dt;
        ring.StageTime += dt;
        if (!ring.IsInLine) ring.Rotation += GuardTurnSpeed * dt;
        if (ring.Stage == GuardStage.Fire || ring.Stage == GuardStage.Form && ring.Age >= GuardHarmlessTime) HurtHeroAtRing(ring);
        switch (ring.Stage)
        {
            case GuardStage.Form:
                if (ring.StageTime >= GuardFormTime) (ring.Stage, ring.StageTime) = (GuardStage.Fire, GuardShotInterval);
                break;
            case GuardStage.Fire:
                ShootGuardBees(ring, dt);
                break;
            case GuardStage.Gather:
                if (ring.StageTime < GuardGatherTime) break;
                (ring.Stage, ring.StageTime) = (GuardStage.FanWarning, 0);
                B.Replay("Skill");
                GameSfx.Play("buzzWarn");
                break;
            case GuardStage.FanWarning:
                if (ring.StageTime >= GuardFanWarningTime) LaunchFan(ring);
                break;
        }
        UpdateGuardShots(ring, dt);
        if (ring.Stage != GuardStage.Fan || ring.Shots.Count > 0) return;
        guard = null;
        B.Breath(RestAfterGuard);
    }

    /// <summary>Hurts a hero who touches the ring.</summary>
    private void HurtHeroAtRing(GuardRing ring)
    {
        foreach (var bee in ring.Bees)
        {
            if (!bee.IsInGuard) continue;
            var at = GetRingPosition(ring, bee);
            if (!IsHeroIn(new Disc(at, BeeRadius))) continue;
            B.Hurt(B.Atk * GuardRingDamage, at.X, at.Y);
            return;
        }
    }

    /// <summary>Calls one bee after another. A called bee trembles for a moment and then flies off.</summary>
    private void ShootGuardBees(GuardRing ring, float dt)
    {
        var uncalledCount = 0;
        var isAnyBeeCalled = false;
        foreach (var bee in ring.Bees)
        {
            if (!bee.IsInGuard) continue;
            if (bee.WarningTimeLeft <= 0)
            {
                uncalledCount++;
                continue;
            }
            bee.WarningTimeLeft -= dt;
            if (bee.WarningTimeLeft > 0) isAnyBeeCalled = true;
            else ShootGuardBee(ring, bee);
        }
        if (ring.CalledCount < GuardShotCount && ring.StageTime >= GuardShotInterval)
        {
            ring.StageTime = 0;
            if (uncalledCount == 0) return;
            FindUncalledBee(ring, RandInt(0, uncalledCount)).WarningTimeLeft = GuardShotWarningTime;
            ring.CalledCount++;
            GameSfx.Play("buzzWarn", 0.7f);
        }
        else if (ring.CalledCount >= GuardShotCount && !isAnyBeeCalled) GatherRemainingBees(ring);
    }

    /// <summary>Returns one of the bees that aren't called yet.</summary>
    /// <param name="ring">Ring with these bees.</param>
    /// <param name="index">Index among the bees that aren't called yet.</param>
    private static GuardBee FindUncalledBee(GuardRing ring, int index)
    {
        foreach (var bee in ring.Bees)
        {
            if (bee is not { IsInGuard: true, WarningTimeLeft: <= 0 }) continue;
            if (index == 0) return bee;
            index--;
        }
        return ring.Bees[0];
    }

    private void ShootGuardBee(GuardRing ring, GuardBee bee)
    {
        var start = GetRingPosition(ring, bee);
        var angle = Rand(0, 1) < GuardAimedShare
            ? GetAngle(start.X, start.Y, Hx, Hy) + Rand(-1, 1) * GuardMaxAimError
            : Rand(0, MathF.Tau);
        bee.IsInGuard = false;
        LaunchBee(ring, start, angle, GuardShotSpeed, GuardShotDamage);
        GameSfx.Play("beeDash");
    }

    /// <summary>Lets the remaining bees fly into a line in front of her.</summary>
    private void GatherRemainingBees(GuardRing ring)
    {
        (ring.Stage, ring.StageTime) = (GuardStage.Gather, 0);
        ring.FanDirection = GetAngle(B.X, B.Y, Hx, Hy);
        ring.FanBeeCount = ring.Bees.Count(static bee => bee.IsInGuard);
        var index = 0;
        foreach (var bee in ring.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.GatherStart = GetRingPosition(ring, bee);
            var middle = GetFanStart(ring);
            var offset = (index - (ring.FanBeeCount - 1) / 2f) * GuardLineSpacing;
            bee.GatherTarget = GetPointAt(middle.X, middle.Y, ring.FanDirection + MathF.PI / 2, offset);
            index++;
        }
        B.FaceBoss(Hx - B.X);
    }

    private void LaunchFan(GuardRing ring)
    {
        var index = 0;
        foreach (var bee in ring.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.IsInGuard = false;
            LaunchBee(ring, GetFanStart(ring), GetFanAngle(ring, index), GuardFanSpeed, GuardFanDamage);
            index++;
        }
        (ring.Stage, ring.StageTime) = (GuardStage.Fan, 0);
        B.Shake(0.15f);
        GameSfx.Play("beeDash", 1.3f);
    }

    private void LaunchBee(GuardRing ring, Vector2 from, float angle, float speed, float damage)
    {
        ring.Shots.Add(new GuardShot(from, angle, speed, damage));
        B.Puff(from.X, from.Y, 70, 0.3f);
    }

    private void UpdateGuardShots(GuardRing ring, float dt)
    {
        for (var i = ring.Shots.Count - 1; i >= 0; i--)
        {
            var shot = ring.Shots[i];
            var flown = Band.FromAngle(shot.At, shot.Direction, shot.Speed * dt, BeeRadius);
            var hit = IsHeroIn(flown);
            if (hit) B.Hurt(B.Atk * shot.Damage, flown.To.X, flown.To.Y);
            if (hit || !IsNearArena(flown.To, 97)) ring.Shots.RemoveAt(i);
            else ring.Shots[i] = shot with { At = flown.To };
        }
    }

    private Vector2 GetRingPosition(GuardRing ring, GuardBee bee) => GetPointAt(B.X, B.Y, bee.RingAngle + ring.Rotation, GuardRadius);

    /// <summary>Returns the middle of the line, from which the whole fan starts.</summary>
    private Vector2 GetFanStart(GuardRing ring) => GetPointAt(B.X, B.Y, ring.FanDirection, GuardLineDistance);

    private static float GetFanAngle(GuardRing ring, int index) => ring.FanDirection + (index - (ring.FanBeeCount - 1) / 2f) * GuardFanSpacing;

    private sealed class GuardRing
    {
        public readonly List<GuardBee> Bees = [];
        public readonly List<GuardShot> Shots = [];
        public GuardStage Stage;

        /// <summary>Time since the ring appeared, and since the present stage began.</summary>
        public float Age, StageTime;

        /// <summary>Angles in radians.</summary>
        public float Rotation, FanDirection;

        /// <summary>Number of bees that have been called to fly off, and number of those that are left for the fan.</summary>
        public int CalledCount, FanBeeCount;

        /// <summary>True when the remaining bees fly into their line or wait there. The ring doesn't turn then.</summary>
        public bool IsInLine => Stage is GuardStage.Gather or GuardStage.FanWarning;
    }

    /// <summary>A bee that hasn't left the guard yet.</summary>
    private sealed class GuardBee
    {
        /// <summary>Place in the ring, in radians. The rotation of the ring comes on top.</summary>
        public float RingAngle;

        /// <summary>Time until the bee flies off, or 0 as long as it isn't called.</summary>
        public float WarningTimeLeft;

        /// <summary>Where the bee leaves the ring, and its place in the line.</summary>
        public Vector2 GatherStart, GatherTarget;

        public bool IsInGuard = true;
    }

    /// <summary>A bee that has left the guard and flies straight ahead.</summary>
    /// <param name="At">Point on the ground below the bee.</param>
    /// <param name="Direction">Angle on the ground, in radians.</param>
    /// <param name="Speed">Pixels of the arena per second.</param>
    /// <param name="Damage">Share of her attack value.</param>
    private readonly record struct GuardShot(Vector2 At, float Direction, float Speed, float Damage);
}
