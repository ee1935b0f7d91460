using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// On hard, every second round in a rage: a ring of bees turns around the queen, as her guard. 16 of them fly off one after another. Each of these
// bees trembles before it flies off, as a warning. The others line up in front of her and fly out together, as a fan.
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
    private const float AimedShareOfGuardShots = 0.5f;

    /// <summary>Greatest angle by which a bee that is aimed at the hero misses him, in radians.</summary>
    private const float GuardMaxAimErrorRadians = MathF.PI * 40 / 180;

    private const float GuardShotIntervalSeconds = 0.25f;
    private const float GuardShotWarningSeconds = 0.45f;
    private const float GuardShotPxPerSecond = 760;

    /// <summary>Distance between the queen and the line in which the last bees gather.</summary>
    private const float GuardLineDistancePx = 150;

    /// <summary>Distance between two bees of the line in which the last bees gather.</summary>
    private const float GuardLineSpacingPx = 34;

    /// <summary>Angle between two bees of the fan.</summary>
    private const float GuardVolleySpacingRadians = MathF.PI * 9 / 180;

    private const float GuardVolleyWarningSeconds = 0.8f;
    private const float GuardVolleyPxPerSecond = 900;

    private const float GuardRingDamageFactor = 0.5f;
    private const float GuardShotDamageFactor = 0.6f;
    private const float GuardVolleyDamageFactor = 0.7f;

    private BeeGuard? beeGuard;

    /// <summary>See <see cref="UpdateGuard"/> for what happens in each stage.</summary>
    private enum GuardStage { Form, Fire, Gather, VolleyWarning, Volley }

    private void BeginGuard() => BeginFlight(ArenaCenter, () =>
    {
        beeGuard = new BeeGuard { RingRotation = Rand(0, MathF.Tau) };
        for (var i = 0; i < GuardBeeCount; i++) beeGuard.Bees.Add(new GuardBee { RingAngle = MathF.Tau * i / GuardBeeCount });
        SetState("guard", EndlessStateSeconds);
        PlayAttackAnimation();
        GameSfx.Play("beeBuzz");
    });

    private void UpdateGuard(BeeGuard guard, float dt)
    {
        // The stages follow each other:
        //   Form          Bees fly into a ring around the queen.
        //   Fire          Some of them tremble and fly off, one after another.
        //   Gather        The others fly into a line in front of her.
        //   VolleyWarning    They wait there, as a warning.
        //   Fan           They have flown off together, as a fan.
        guard.SecondsSinceRingAppeared += dt;
        guard.SecondsInStage += dt;
        if (!guard.IsPreparingVolley) guard.RingRotation += GuardTurnRadiansPerSecond * dt;
        // The ring hurts the hero soon after it has appeared, and until the remaining bees gather.
        var isNewRingHarmful = guard.Stage == GuardStage.Form && guard.SecondsSinceRingAppeared >= GuardHarmlessSeconds;
        if (isNewRingHarmful || guard.Stage == GuardStage.Fire) HurtHeroAtRing(guard);
        switch (guard.Stage)
        {
            case GuardStage.Form:
                if (guard.SecondsInStage >= GuardFormSeconds) guard.BeginStage(GuardStage.Fire);
                break;
            case GuardStage.Fire:
                UpdateTremblingBees(guard, dt);
                if (guard.AnnouncedShotCount < GuardShotCount) AnnounceNextShotWhenDue(guard, dt);
                else if (!guard.Bees.Exists(static bee => bee.IsTrembling))
                {
                    guard.BeginStage(GuardStage.Gather);
                    GatherRemainingBees(guard);
                }
                break;
            case GuardStage.Gather:
                if (guard.SecondsInStage < GuardGatherSeconds) break;
                guard.BeginStage(GuardStage.VolleyWarning);
                Boss.Replay("Skill");
                GameSfx.Play("buzzWarn");
                break;
            case GuardStage.VolleyWarning:
                if (guard.SecondsInStage < GuardVolleyWarningSeconds) break;
                LaunchVolley(guard);
                guard.BeginStage(GuardStage.Volley);
                break;
        }
        UpdateGuardShots(guard, dt);
        // The attack is over when all bees have flown out of the arena.
        if (guard.Stage != GuardStage.Volley || guard.Shots.Count > 0) return;
        beeGuard = null;
        RestAfterRound(RestAfterGuardSeconds);
    }

    /// <summary>Hurts a hero who touches the ring.</summary>
    private void HurtHeroAtRing(BeeGuard guard)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            var at = GetRingPosition(guard, bee);
            if (!IsHeroIn(new Disc(at, BeeRadiusPx))) continue;
            HurtHero(Boss.Atk * GuardRingDamageFactor, at.X, at.Y);
            return;
        }
    }

    /// <summary>Lets a bee fly off when it has trembled for long enough.</summary>
    private void UpdateTremblingBees(BeeGuard guard, float dt)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsTrembling) continue;
            bee.WarningSecondsLeft -= dt;
            if (bee.WarningSecondsLeft <= 0) ShootGuardBee(guard, bee);
        }
    }

    /// <summary>Picks the next bee that will fly off, if it is time for it. This bee first trembles for a moment, as a warning.</summary>
    private void AnnounceNextShotWhenDue(BeeGuard guard, float dt)
    {
        guard.SecondsSinceShotAnnounced += dt;
        if (guard.SecondsSinceShotAnnounced < GuardShotIntervalSeconds) return;
        guard.SecondsSinceShotAnnounced = 0;
        // The caller makes sure that at least one bee is still waiting.
        var waitingCount = guard.Bees.Count(static bee => bee.IsWaiting);
        var picked = FindNthWaitingBee(guard, RandInt(0, waitingCount));
        picked.WarningSecondsLeft = GuardShotWarningSeconds;
        guard.AnnouncedShotCount++;
        GameSfx.Play("buzzWarn", volume: 0.7f);
    }

    /// <summary>Returns one of the bees that wait in the ring because they haven't been picked yet.</summary>
    /// <param name="guard">Contains the ring of bees.</param>
    /// <param name="n">Index among the waiting bees. Must be less than their number.</param>
    private static GuardBee FindNthWaitingBee(BeeGuard guard, int n)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsWaiting) continue;
            if (n == 0) return bee;
            n--;
        }
        // Never reached, because n is less than the number of waiting bees.
        return guard.Bees[0];
    }

    private void ShootGuardBee(BeeGuard guard, GuardBee bee)
    {
        // The bee leaves the ring around the queen. Half of the bees fly roughly at the hero, the others in any direction.
        var start = GetRingPosition(guard, bee);
        var angle = Rand(0, 1) < AimedShareOfGuardShots
            ? GetAngle(start.X, start.Y, HeroPosition.X, HeroPosition.Y) + Rand(-1, 1) * GuardMaxAimErrorRadians
            : Rand(0, MathF.Tau);
        bee.IsInGuard = false;
        LaunchBee(guard, start, angle, GuardShotPxPerSecond, GuardShotDamageFactor);
        GameSfx.Play("beeDash");
    }

    /// <summary>Lets the remaining bees fly into a line in front of the queen.</summary>
    private void GatherRemainingBees(BeeGuard guard)
    {
        // The bees that are left gather in a line between the queen and the hero, at a right angle to the direction to him. From there, they will fly off
        // together, as a fan.
        guard.VolleyAngle = AngleToHero;
        guard.VolleyBeeCount = guard.Bees.Count(static bee => bee.IsInGuard);
        var middleOfLine = GetVolleyStart(guard);
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.GatherStartPosition = GetRingPosition(guard, bee);
            var offset = (index - (guard.VolleyBeeCount - 1) / 2f) * GuardLineSpacingPx;
            bee.GatherTargetPosition = GetPointAt(middleOfLine.X, middleOfLine.Y, guard.VolleyAngle + MathF.PI / 2, offset);
            index++;
        }
        FaceHero();
    }

    /// <summary>Lets the bees that have gathered in a line fly off together.</summary>
    private void LaunchVolley(BeeGuard guard)
    {
        // All bees start at the middle of their line. Each flies in a slightly different direction, so that they spread like a fan.
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsInGuard) continue;
            bee.IsInGuard = false;
            LaunchBee(guard, GetVolleyStart(guard), GetVolleyBeeAngle(guard, index), GuardVolleyPxPerSecond, GuardVolleyDamageFactor);
            index++;
        }
        Boss.Shake(strength: 0.15f);
        GameSfx.Play("beeDash", volume: 1.3f);
    }

    private void LaunchBee(BeeGuard guard, Vector2 from, float angle, float speed, float damageFactor)
    {
        guard.Shots.Add(new GuardShot(from, angle, speed, damageFactor));
        Boss.Puff(from.X, from.Y, size: 70, life: 0.3f);
    }

    private void UpdateGuardShots(BeeGuard guard, float dt)
    {
        // These are the bees that have left the guard. A bee hits the hero anywhere on the way that it flies in this frame, and then it is gone.
        for (var i = guard.Shots.Count - 1; i >= 0; i--)
        {
            var shot = guard.Shots[i];
            var flown = Band.FromAngle(shot.Position, shot.FlightAngle, shot.Speed * dt, BeeRadiusPx);
            var hit = IsHeroIn(flown);
            if (hit) HurtHero(Boss.Atk * shot.DamageFactor, flown.To.X, flown.To.Y);
            if (hit || !IsNearArena(flown.To, BeeRemovalMarginPx)) guard.Shots.RemoveAt(i);
            else guard.Shots[i] = shot with { Position = flown.To };
        }
    }

    private Vector2 GetRingPosition(BeeGuard guard, GuardBee bee) => GetPointAt(Boss.X, Boss.Y, bee.RingAngle + guard.RingRotation, GuardRadiusPx);

    /// <summary>Returns the point from which all bees of the fan start: the middle of the line in which they gather.</summary>
    private Vector2 GetVolleyStart(BeeGuard guard) => GetPointAt(Boss.X, Boss.Y, guard.VolleyAngle, GuardLineDistancePx);

    private static float GetVolleyBeeAngle(BeeGuard guard, int index) => guard.VolleyAngle + (index - (guard.VolleyBeeCount - 1) / 2f) * GuardVolleySpacingRadians;

    private sealed class BeeGuard
    {
        public readonly List<GuardBee> Bees = [];
        public readonly List<GuardShot> Shots = [];
        public GuardStage Stage;

        /// <summary>Seconds since the ring appeared.</summary>
        public float SecondsSinceRingAppeared;

        /// <summary>Seconds since the present stage began.</summary>
        public float SecondsInStage;

        /// <summary>Seconds since a bee was picked to fly off. It begins with the time between two bees, so that the first one is picked at once.</summary>
        public float SecondsSinceShotAnnounced = GuardShotIntervalSeconds;

        /// <summary>Angle by which the ring has turned, in radians.</summary>
        public float RingRotation;

        /// <summary>Direction in which the middle bee of the fan flies, in radians.</summary>
        public float VolleyAngle;

        /// <summary>Number of bees that were picked to fly off one after another.</summary>
        public int AnnouncedShotCount;

        /// <summary>Number of bees that are left in the ring and fly off together, as a fan.</summary>
        public int VolleyBeeCount;

        /// <summary>True when the remaining bees fly into their line or wait there. The ring doesn't turn then.</summary>
        public bool IsPreparingVolley => Stage is GuardStage.Gather or GuardStage.VolleyWarning;

        public void BeginStage(GuardStage stage) => (Stage, SecondsInStage) = (stage, 0);
    }

    /// <summary>A bee that hasn't left the guard yet.</summary>
    private sealed class GuardBee
    {
        /// <summary>Place in the ring, in radians. The rotation of the ring comes on top.</summary>
        public float RingAngle;

        /// <summary>Seconds until a picked bee flies off. 0 for all other bees.</summary>
        public float WarningSecondsLeft;

        /// <summary>Position in the ring from which the bee flies to its place in the line.</summary>
        public Vector2 GatherStartPosition;

        /// <summary>Place of the bee in the line.</summary>
        public Vector2 GatherTargetPosition;

        public bool IsInGuard = true;

        /// <summary>True while the bee hasn't been picked to fly off.</summary>
        public bool IsWaiting => IsInGuard && WarningSecondsLeft <= 0;

        /// <summary>True from the moment the bee is picked until it flies off.</summary>
        public bool IsTrembling => IsInGuard && WarningSecondsLeft > 0;
    }

    /// <summary>A bee that has left the guard and flies straight ahead.</summary>
    /// <param name="Position">Point on the ground below the bee.</param>
    /// <param name="FlightAngle">Angle on the ground, in radians.</param>
    /// <param name="Speed">Pixels of the arena per second.</param>
    /// <param name="DamageFactor">Factor for the queen's attack value.</param>
    private readonly record struct GuardShot(Vector2 Position, float FlightAngle, float Speed, float DamageFactor);
}
