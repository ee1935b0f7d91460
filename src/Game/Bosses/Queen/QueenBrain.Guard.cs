using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// On hard, every second round in a rage: a ring of bees turns around the queen, as her guard. 16 of them tremble as a warning and fly off, one
// after another. The others then gather in a line in front of her and fly off together, as a fan. A bee that has flown off is called a shot.
public sealed partial class QueenBrain
{
    private const int GuardBeeCount = 30;
    private const int GuardShotCount = 16;

    private const float GuardRingRadiusPx = 230;
    private const float GuardTurnRadiansPerSecond = MathF.PI / 9;
    private const float GuardRingFormationSeconds = 1;
    private const float GuardLineFormationSeconds = 0.5f;
    private const float RestAfterGuardSeconds = 2;
    private const float GuardHarmlessSeconds = 0.8f;
    private const float AimedShareOfGuardShots = 0.5f;
    private const float GuardMaxAimErrorRadians = MathF.PI * 40 / 180;
    private const float GuardShotIntervalSeconds = 0.25f;
    private const float GuardShotWarningSeconds = 0.45f;
    private const float GuardShotPxPerSecond = 760;
    private const float GuardLineDistanceToQueenPx = 150;
    private const float BeeSpacingInGuardLinePx = 34;
    private const float GuardVolleySpacingRadians = MathF.PI * 9 / 180;
    private const float GuardVolleyWarningSeconds = 0.8f;
    private const float GuardVolleyPxPerSecond = 900;

    private const float GuardRingDamageFactor = 0.5f;
    private const float GuardShotDamageFactor = 0.6f;
    private const float GuardVolleyDamageFactor = 0.7f;

    private BeeGuard? beeGuard;

    private enum GuardStage { Form, Fire, Gather, VolleyWarning, Volley }

    private void BeginGuard() => BeginFlight(ArenaCenter, () =>
    {
        beeGuard = new BeeGuard { RingRotation = Rand(0, MathF.Tau) };
        for (var i = 0; i < GuardBeeCount; i++) beeGuard.Bees.Add(new GuardBee { RingAngle = MathF.Tau * i / GuardBeeCount });
        SetState("guard", LongerThanAnyAttackSeconds);
        PlayAttackAnimation();
        GameSfx.Play("beeBuzz");
    });

    private void UpdateGuard(BeeGuard guard, float dt)
    {
        guard.SecondsSinceRingAppeared += dt;
        guard.SecondsInStage += dt;
        if (!guard.IsPreparingVolley) guard.RingRotation += GuardTurnRadiansPerSecond * dt;
        // The ring hurts the hero soon after it has appeared, and until the remaining bees gather.
        var isNewRingHarmful = guard.Stage == GuardStage.Form && guard.SecondsSinceRingAppeared >= GuardHarmlessSeconds;
        if (isNewRingHarmful || guard.Stage == GuardStage.Fire) HurtHeroAtRing(guard);
        switch (guard.Stage)
        {
            case GuardStage.Form:
                if (guard.SecondsInStage >= GuardRingFormationSeconds) guard.BeginStage(GuardStage.Fire);
                break;
            case GuardStage.Fire:
                ShootBeesAfterWarning(guard, dt);
                if (guard.AnnouncedShotCount < GuardShotCount) AnnounceNextShotWhenDue(guard, dt);
                else if (!guard.Bees.Exists(static bee => bee.IsTrembling))
                {
                    guard.BeginStage(GuardStage.Gather);
                    GatherRemainingBees(guard);
                }
                break;
            case GuardStage.Gather:
                if (guard.SecondsInStage < GuardLineFormationSeconds) break;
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

    private void HurtHeroAtRing(BeeGuard guard)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsGuardingQueen) continue;
            var at = GetRingPosition(guard, bee);
            if (!IsHeroIn(new Disc(at, BeeRadiusPx))) continue;
            HurtHero(Boss.Atk * GuardRingDamageFactor, at.X, at.Y);
            return;
        }
    }

    private void ShootBeesAfterWarning(BeeGuard guard, float dt)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsTrembling) continue;
            bee.WarningSecondsLeft -= dt;
            if (bee.WarningSecondsLeft <= 0) ShootGuardBee(guard, bee);
        }
    }

    private void AnnounceNextShotWhenDue(BeeGuard guard, float dt)
    {
        guard.SecondsSinceShotAnnounced += dt;
        if (guard.SecondsSinceShotAnnounced < GuardShotIntervalSeconds) return;
        guard.SecondsSinceShotAnnounced = 0;
        // The caller makes sure that at least one bee is still waiting.
        var waitingCount = guard.Bees.Count(static bee => bee.CanBePickedToAttack);
        var picked = FindNthWaitingBee(guard, RandInt(0, waitingCount));
        picked.WarningSecondsLeft = GuardShotWarningSeconds;
        guard.AnnouncedShotCount++;
        GameSfx.Play("buzzWarn", volume: 0.7f);
    }

    private static GuardBee FindNthWaitingBee(BeeGuard guard, int n)
    {
        foreach (var bee in guard.Bees)
        {
            if (!bee.CanBePickedToAttack) continue;
            if (n == 0) return bee;
            n--;
        }
        // Never reached, because n is less than the number of waiting bees.
        return guard.Bees[0];
    }

    private void ShootGuardBee(BeeGuard guard, GuardBee bee)
    {
        // Half of the bees fly roughly at the hero, the others in any direction.
        var start = GetRingPosition(guard, bee);
        var angle = Rand(0, 1) < AimedShareOfGuardShots
            ? GetAngle(start.X, start.Y, HeroPosition.X, HeroPosition.Y) + Rand(-1, 1) * GuardMaxAimErrorRadians
            : Rand(0, MathF.Tau);
        bee.IsGuardingQueen = false;
        LaunchBee(guard, start, angle, GuardShotPxPerSecond, GuardShotDamageFactor);
        GameSfx.Play("beeDash");
    }

    private void GatherRemainingBees(BeeGuard guard)
    {
        // The bees gather in a line between the queen and the hero, at a right angle to the direction to him.
        guard.VolleyAngle = AngleToHero;
        guard.VolleyBeeCount = guard.Bees.Count(static bee => bee.IsGuardingQueen);
        var middleOfLine = GetVolleyStart(guard);
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsGuardingQueen) continue;
            bee.PositionBeforeGathering = GetRingPosition(guard, bee);
            var offset = (index - (guard.VolleyBeeCount - 1) / 2f) * BeeSpacingInGuardLinePx;
            bee.PositionInLine = GetPointAt(middleOfLine.X, middleOfLine.Y, guard.VolleyAngle + MathF.PI / 2, offset);
            index++;
        }
        FaceHero();
    }

    private void LaunchVolley(BeeGuard guard)
    {
        // All bees start at the middle of their line. Each flies in a slightly different direction, so that they spread like a fan.
        var index = 0;
        foreach (var bee in guard.Bees)
        {
            if (!bee.IsGuardingQueen) continue;
            bee.IsGuardingQueen = false;
            LaunchBee(guard, GetVolleyStart(guard), GetVolleyFlightAngle(guard, index), GuardVolleyPxPerSecond, GuardVolleyDamageFactor);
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
        // A bee hits the hero anywhere on the way that it flies in this frame, and then it is gone.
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

    private Vector2 GetRingPosition(BeeGuard guard, GuardBee bee) => GetPointAt(Boss.X, Boss.Y, bee.RingAngle + guard.RingRotation, GuardRingRadiusPx);

    private Vector2 GetVolleyStart(BeeGuard guard) => GetPointAt(Boss.X, Boss.Y, guard.VolleyAngle, GuardLineDistanceToQueenPx);

    private static float GetVolleyFlightAngle(BeeGuard guard, int index) =>
        guard.VolleyAngle + (index - (guard.VolleyBeeCount - 1) / 2f) * GuardVolleySpacingRadians;

    private sealed class BeeGuard
    {
        public readonly List<GuardBee> Bees = [];
        public readonly List<GuardShot> Shots = [];
        public GuardStage Stage;
        public float SecondsSinceRingAppeared, SecondsInStage, RingRotation, VolleyAngle;

        /// <summary>Begins with the whole interval, so that the first bee is chosen to fly off at once.</summary>
        public float SecondsSinceShotAnnounced = GuardShotIntervalSeconds;

        public int AnnouncedShotCount, VolleyBeeCount;

        /// <summary>True when the remaining bees fly into their line or wait there. The ring doesn't turn then.</summary>
        public bool IsPreparingVolley => Stage is GuardStage.Gather or GuardStage.VolleyWarning;

        public void BeginStage(GuardStage stage) => (Stage, SecondsInStage) = (stage, 0);
    }

    /// <summary>One of the bees that form the ring. When it flies off, IsGuardingQueen becomes false, and a GuardShot replaces it.</summary>
    private sealed class GuardBee
    {
        /// <summary>Direction from the queen to the bee in radians, before RingRotation is added.</summary>
        public float RingAngle;

        /// <summary>Seconds until a picked bee flies off. 0 for all other bees.</summary>
        public float WarningSecondsLeft;

        public Vector2 PositionBeforeGathering, PositionInLine;
        public bool IsGuardingQueen = true;

        /// <summary>True while the bee hasn't been picked to fly off.</summary>
        public bool CanBePickedToAttack => IsGuardingQueen && WarningSecondsLeft <= 0;
        public bool IsTrembling => IsGuardingQueen && WarningSecondsLeft > 0;
    }

    /// <summary>A bee that has left the guard and flies straight ahead.</summary>
    private readonly record struct GuardShot(Vector2 Position, float FlightAngle, float Speed, float DamageFactor);
}
