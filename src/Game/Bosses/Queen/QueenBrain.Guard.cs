using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// On hard, every second round in a rage: a ring of bees turns around the queen. 16 of them fly off one after another. The others line up in front
// of her and fly out together, as a fan.
public sealed partial class QueenBrain
{
    private const int GuardBeeCount = 30;
    private const int GuardShotCount = 16;

    private const float GuardRadiusPx = 230;
    private const float GuardTurnRadiansPerSecond = MathF.PI / 9;
    private const float GuardFormSeconds = 1;
    private const float GuardGatherSeconds = 0.5f;
    private const float RestAfterGuardSeconds = 2;

    /// <summary>Time until the new ring can hurt the hero.</summary>
    private const float GuardHarmlessSeconds = 0.8f;

    /// <summary>Share of the bees that fly roughly at the hero. The others fly in random directions.</summary>
    private const float GuardAimedShotShare = 0.5f;

    /// <summary>Greatest angle by which a bee that is aimed at the hero misses him, in radians.</summary>
    private const float GuardMaxAimErrorRadians = MathF.PI * 40 / 180;

    private const float GuardShotIntervalSeconds = 0.25f;
    private const float GuardShotWarningSeconds = 0.45f;
    private const float GuardShotPxPerSecond = 760;

    /// <summary>Distance between the queen and the line in which the last bees gather.</summary>
    private const float GuardLineDistancePx = 150;

    /// <summary>Distance between two bees in this line.</summary>
    private const float GuardLineSpacingPx = 34;

    /// <summary>Angle between two bees of the fan.</summary>
    private const float GuardFanSpacingRadians = MathF.PI * 9 / 180;

    private const float GuardFanWarningSeconds = 0.8f;
    private const float GuardFanFlightPxPerSecond = 900;

    private const float GuardRingDamageFactor = 0.5f;
    private const float GuardShotDamageFactor = 0.6f;
    private const float GuardFanDamageFactor = 0.7f;

    private BeeGuard? beeGuard;

    private enum GuardStage { Form, Fire, Gather, FanWarning, Fan }

    private void BeginGuard() => BeginFlight(Center, () =>
    {
        beeGuard = new BeeGuard { Rotation = Rand(0, MathF.Tau) };
        for (var i = 0; i < GuardBeeCount; i++) beeGuard.Bees.Add(new GuardBee { RingAngle = MathF.Tau * i / GuardBeeCount });
        SetState("guard", UntilAttackEnds);
        PlayAttackAnimation();
        GameSfx.Play("beeBuzz");
    });

    private void UpdateGuard(BeeGuard guard, float dt)
    {
        guard.SecondsSinceRingAppeared += dt;
        guard.SecondsInStage += dt;
        if (!guard.AreBeesInLine) guard.Rotation += GuardTurnRadiansPerSecond * dt;
        // The ring hurts the hero soon after it has appeared, and until the remaining bees gather.
        if (guard.Stage == GuardStage.Fire || guard.Stage == GuardStage.Form && guard.SecondsSinceRingAppeared >= GuardHarmlessSeconds) HurtHeroAtRing(guard);
        switch (guard.Stage)
        {
            case GuardStage.Form:
                if (guard.SecondsInStage >= GuardFormSeconds) (guard.Stage, guard.SecondsInStage) = (GuardStage.Fire, GuardShotIntervalSeconds);
                break;
            case GuardStage.Fire:
                ShootGuardBees(guard, dt);
                break;
            case GuardStage.Gather:
                if (guard.SecondsInStage < GuardGatherSeconds) break;
                (guard.Stage, guard.SecondsInStage) = (GuardStage.FanWarning, 0);
                B.Replay("Skill");
                GameSfx.Play("buzzWarn");
                break;
            case GuardStage.FanWarning:
                if (guard.SecondsInStage >= GuardFanWarningSeconds) LaunchFan(guard);
                break;
        }
        UpdateGuardShots(guard, dt);
        if (guard.Stage != GuardStage.Fan || guard.Shots.Count > 0) return;
        beeGuard = null;
        B.Breath(RestAfterGuardSeconds);
    }

    /// <summary>Hurts a hero who touches the ring.</summary>
    private void HurtHeroAtRing(BeeGuard guard)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            var at = GetRingPosition(guard, bee);
            if (!IsHeroIn(new Disc(at, BeeRadiusPx))) continue;
            B.Hurt(B.Atk * GuardRingDamageFactor, at.X, at.Y);
            return;
        }
    }

    /// <summary>Calls one bee after another. A called bee trembles for a moment and then flies off.</summary>
    private void ShootGuardBees(BeeGuard guard, float dt)
    {
        // Let the called bees fly off when their warning is over, and count the others.
        var uncalledCount = 0;
        var isAnyBeeCalled = false;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            if (bee.WarningSecondsLeft <= 0)
            {
                uncalledCount++;
                continue;
            }
            bee.WarningSecondsLeft -= dt;
            if (bee.WarningSecondsLeft > 0) isAnyBeeCalled = true;
            else ShootGuardBee(guard, bee);
        }

        // Call the next bee. After the last one has flown off, the remaining bees gather.
        if (guard.PickedBeeCount < GuardShotCount && guard.SecondsInStage >= GuardShotIntervalSeconds)
        {
            guard.SecondsInStage = 0;
            if (uncalledCount == 0) return;
            FindNthWaitingBee(guard, RandInt(0, uncalledCount)).WarningSecondsLeft = GuardShotWarningSeconds;
            guard.PickedBeeCount++;
            GameSfx.Play("buzzWarn", 0.7f);
        }
        else if (guard.PickedBeeCount >= GuardShotCount && !isAnyBeeCalled) GatherRemainingBees(guard);
    }

    /// <summary>Returns one of the bees that aren't called yet.</summary>
    /// <param name="guard">Ring in which to search.</param>
    /// <param name="n">Index among the bees that aren't called yet.</param>
    private static GuardBee FindNthWaitingBee(BeeGuard guard, int n)
    {
        foreach (var bee in guard.Bees)
        {
            if (bee is not { IsInGuard: true, WarningSecondsLeft: <= 0 }) continue;
            if (n == 0) return bee;
            n--;
        }
        return guard.Bees[0];
    }

    private void ShootGuardBee(BeeGuard guard, GuardBee bee)
    {
        var start = GetRingPosition(guard, bee);
        var angle = Rand(0, 1) < GuardAimedShotShare
            ? GetAngle(start.X, start.Y, Hx, Hy) + Rand(-1, 1) * GuardMaxAimErrorRadians
            : Rand(0, MathF.Tau);
        bee.IsInGuard = false;
        LaunchBee(guard, start, angle, GuardShotPxPerSecond, GuardShotDamageFactor);
        GameSfx.Play("beeDash");
    }

    /// <summary>Lets the remaining bees fly into a line in front of the queen.</summary>
    private void GatherRemainingBees(BeeGuard guard)
    {
        (guard.Stage, guard.SecondsInStage) = (GuardStage.Gather, 0);
        guard.FanAngle = AngleToHero;
        guard.FanBeeCount = guard.Bees.Count(static bee => bee.IsInGuard);
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.GatherStartPosition = GetRingPosition(guard, bee);
            var middle = GetFanStart(guard);
            var offset = (index - (guard.FanBeeCount - 1) / 2f) * GuardLineSpacingPx;
            bee.GatherTargetPosition = GetPointAt(middle.X, middle.Y, guard.FanAngle + MathF.PI / 2, offset);
            index++;
        }
        FaceHero();
    }

    private void LaunchFan(BeeGuard guard)
    {
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.IsInGuard = false;
            LaunchBee(guard, GetFanStart(guard), GetFanBeeAngle(guard, index), GuardFanFlightPxPerSecond, GuardFanDamageFactor);
            index++;
        }
        (guard.Stage, guard.SecondsInStage) = (GuardStage.Fan, 0);
        B.Shake(0.15f);
        GameSfx.Play("beeDash", 1.3f);
    }

    private void LaunchBee(BeeGuard guard, Vector2 from, float angle, float speed, float damage)
    {
        guard.Shots.Add(new GuardShot(from, angle, speed, damage));
        B.Puff(from.X, from.Y, size: 70, life: 0.3f);
    }

    private void UpdateGuardShots(BeeGuard guard, float dt)
    {
        for (var i = guard.Shots.Count - 1; i >= 0; i--)
        {
            var shot = guard.Shots[i];
            var flown = Band.FromAngle(shot.At, shot.FlightAngle, shot.Speed * dt, BeeRadiusPx);
            var hit = IsHeroIn(flown);
            if (hit) B.Hurt(B.Atk * shot.DamageFactor, flown.To.X, flown.To.Y);
            if (hit || !IsNearArena(flown.To, 97)) guard.Shots.RemoveAt(i);
            else guard.Shots[i] = shot with { At = flown.To };
        }
    }

    private Vector2 GetRingPosition(BeeGuard guard, GuardBee bee) => GetPointAt(B.X, B.Y, bee.RingAngle + guard.Rotation, GuardRadiusPx);

    /// <summary>Returns the middle of the line, from which the whole fan starts.</summary>
    private Vector2 GetFanStart(BeeGuard guard) => GetPointAt(B.X, B.Y, guard.FanAngle, GuardLineDistancePx);

    private static float GetFanBeeAngle(BeeGuard guard, int index) => guard.FanAngle + (index - (guard.FanBeeCount - 1) / 2f) * GuardFanSpacingRadians;

    private sealed class BeeGuard
    {
        public readonly List<GuardBee> Bees = [];
        public readonly List<GuardShot> Shots = [];
        public GuardStage Stage;

        /// <summary>Seconds since the ring appeared.</summary>
        public float SecondsSinceRingAppeared;

        /// <summary>Seconds since the present stage began.</summary>
        public float SecondsInStage;

        /// <summary>Angle by which the ring has turned, in radians.</summary>
        public float Rotation;

        /// <summary>Direction in which the middle bee of the fan flies, in radians.</summary>
        public float FanAngle;

        /// <summary>Number of bees that have been called to fly off one after another.</summary>
        public int PickedBeeCount;

        /// <summary>Number of bees that are left in the ring and fly off together, as a fan.</summary>
        public int FanBeeCount;

        /// <summary>True when the remaining bees fly into their line or wait there. The ring doesn't turn then.</summary>
        public bool AreBeesInLine => Stage is GuardStage.Gather or GuardStage.FanWarning;
    }

    /// <summary>A bee that hasn't left the guard yet.</summary>
    private sealed class GuardBee
    {
        /// <summary>Place in the ring, in radians. The rotation of the ring comes on top.</summary>
        public float RingAngle;

        /// <summary>Time until the bee flies off, or 0 as long as it isn't called.</summary>
        public float WarningSecondsLeft;

        /// <summary>Position in the ring from which the bee flies to its place in the line.</summary>
        public Vector2 GatherStartPosition;

        /// <summary>Place of the bee in the line.</summary>
        public Vector2 GatherTargetPosition;

        public bool IsInGuard = true;
    }

    /// <summary>A bee that has left the guard and flies straight ahead.</summary>
    /// <param name="At">Point on the ground below the bee.</param>
    /// <param name="FlightAngle">Angle on the ground, in radians.</param>
    /// <param name="Speed">Pixels of the arena per second.</param>
    /// <param name="DamageFactor">Factor for the queen's attack value.</param>
    private readonly record struct GuardShot(Vector2 At, float FlightAngle, float Speed, float DamageFactor);
}
