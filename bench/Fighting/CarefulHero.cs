using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Penguin;
using Lampwarren.Game.Bosses.Slime;
using Lampwarren.Game.Core;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Plays a boss fight by keys as a careful player does. He leaves red ground, goes to green ground where there is some, keeps away when
/// he knows which attack comes next, and otherwise stands where he reaches the boss. The game strikes by itself. Distances are in design
/// pixels, angles in radians.
/// </summary>
/// <param name="foreseesAttacks">True when the player has learned which attack follows another. Otherwise they only know what they see.</param>
internal sealed class CarefulHero(bool foreseesAttacks = true)
{
    /// <summary>Seconds between two decisions, because nobody reacts at once.</summary>
    private const float SecondsBetweenDecisions = 0.13f;

    /// <summary>The hero has arrived when his goal is nearer than this.</summary>
    public const float ArrivalDistancePx = 8;

    /// <summary>Ground in this radius around the hero must be safe.</summary>
    private const float HeroBodyRadiusPx = 38;

    /// <summary>How far the hero goes in one step away from the boss or towards it.</summary>
    private const float StepLengthPx = 50;

    /// <summary>Distance from the boss's edge at which the hero can just hit it.</summary>
    private const float StrikeDistancePx = 72;

    private static readonly (Key Key, Vector2 Direction)[] KeysByDirection =
        [(Key.W, Vector2.UnitY), (Key.S, -Vector2.UnitY), (Key.D, Vector2.UnitX), (Key.A, -Vector2.UnitX)];

    private Vector2? goalPosition;

    /// <summary>Where the mole lands after its jump.</summary>
    private Vector2 bossLandingSpot;

    /// <summary>Where the hero runs from an attack that can only be escaped at one spot.</summary>
    private Vector2 escapeSpot;

    /// <summary>Where the hero is safe from the queen's next wall of bees, and when he last saw that it is safe there.</summary>
    private Vector2? beeShelterPosition;
    private Instant beeShelterSeenAt = Instant.LongAgo;

    /// <summary>The boss's state at the last decision.</summary>
    private string bossState = "";
    private Instant lastDecisionTime = Instant.LongAgo, lastEscapeTime = Instant.LongAgo;

    /// <summary>Jumps of the mole since it was stunned. After the second one it charges.</summary>
    private int bossJumpCount;

    private bool ExpectsBossCharge => foreseesAttacks && bossJumpCount == 2;

    public void MoveHero(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time - lastDecisionTime >= SecondsBetweenDecisions)
        {
            lastDecisionTime = boss.Time;
            goalPosition = ObserveBossAndChooseGoal(boss, here);
        }
        var way = (goalPosition ?? here) - here;
        PressDirectionKeys(way.Length() < ArrivalDistancePx ? default : Vector2.Normalize(way));
    }

    /// <summary>Returns where to go, or null to stay. Call it at each decision, even if the result isn't used: it also notes what the boss does.</summary>
    public Vector2? ObserveBossAndChooseGoal(BossCore boss, Vector2 heroPosition)
    {
        if (boss.State != bossState)
        {
            // The mole will land where the hero is now.
            if (boss.State == "jumpWarn") (bossLandingSpot, bossJumpCount) = (heroPosition, bossJumpCount + 1);
            // The penguin follows the hero from above and lands where he is when it stops following. By then he must be running.
            if (boss.State == "leapAim") escapeSpot = FindEndOfLongestTrapFreeRun(boss, heroPosition);
            if (boss.State == "wave") escapeSpot = FindGapBetweenSpikes(boss, heroPosition);
            // The beam follows the hero until just before it burns. By then he must be running across it.
            if (boss.State == "beamAim") escapeSpot = FindSidewaysEscape(new Vector2(boss.X, boss.Y), heroPosition);
        }
        bossState = boss.State;
        if (bossState is "stun" or "breath") bossJumpCount = 0;
        return ChooseGoal(boss, heroPosition);
    }

    /// <summary>Presses the keys that lead in this direction and releases the others.</summary>
    public static void PressDirectionKeys(Vector2 direction)
    {
        // Press each key whose direction differs by less than 67.5 degrees from this one (0.38 is the cosine). Between two neighbouring keys this
        // presses both, which gives the diagonals.
        foreach (var (key, to) in KeysByDirection)
        {
            if (Vector2.Dot(direction, to) > 0.38f) Input.ReportKeyDown(key);
            else Input.ReportKeyUp(key);
        }
    }

    /// <summary>Returns where to go, or null to stay. Special ways to escape from single attacks come before the search for safe ground.</summary>
    private Vector2? ChooseGoal(BossCore boss, Vector2 heroPosition)
    {
        // The hero slid out of the arena, where the boss ignores him.
        if (boss.IsIgnoringHero) return BossBrain.ArenaCenter;
        if (FightingHero.SafeSpotFindersByBossId.GetValueOrDefault(boss.Def.Id!)?.Invoke(boss) is { } plan) return plan;
        if (HasToEscape(boss)) return escapeSpot;
        // The beam burns beside the hero now, so he stays.
        if (bossState == "beamFire") return null;
        if (IsSafe(boss, heroPosition)) return ChooseGoalWhileHeroIsSafe(boss, heroPosition);
        lastEscapeTime = beeShelterSeenAt = boss.Time;
        beeShelterPosition = FindNearestSafeSpot(boss, heroPosition);
        return beeShelterPosition;
    }

    /// <summary>Returns where to go while no attack threatens the hero: away from the next attack, or to the boss. Null to stay.</summary>
    private Vector2? ChooseGoalWhileHeroIsSafe(BossCore boss, Vector2 heroPosition)
    {
        const float SecondsInShelter = 1.8f, DistanceToDodgeCharge = 430;
        // Run away from where the mole lands, because it charges from there.
        var isNearLandingSpot = GroundGeometry.GetDistance(bossLandingSpot, heroPosition) < DistanceToDodgeCharge;
        if (ExpectsBossCharge && bossState is "jumpWarn" or "jump" && isNearLandingSpot) return FindSpotAwayFrom(boss, heroPosition, bossLandingSpot);
        var bossPosition = new Vector2(boss.X, boss.Y);
        // Nobody can hit a boss that is in the air or in the ground, so the hero waits. He only follows the queen when she flies.
        if (IsUntouchable(boss)) return bossState == "fly" ? FindSpotNearBoss(boss, heroPosition, bossPosition) : null;
        if (GroundGeometry.GetDistance(bossPosition, heroPosition) < GetSafeDistance(boss)) return FindSpotAwayFrom(boss, heroPosition, bossPosition);
        // In the state "march", walls of bees cross the arena. Green ground shows the gap in the next wall, but disappears before the bees come. So
        // remember where it was, and stay there until the wall has passed.
        if (boss.Paint.Floor.Covers(heroPosition, IsGreen)) (beeShelterSeenAt, beeShelterPosition) = (boss.Time, heroPosition);
        else if (bossState == "march" && boss.Time - beeShelterSeenAt < SecondsInShelter) return beeShelterPosition;
        // Stay: the ground doesn't show where the needles and bees of these states will fly.
        if (bossState is "fanGap" or "guard") return null;
        // After fleeing, wait a moment before going back to the boss. The bees that the queen calls fly straight on, so wait less for them.
        var wait = bossState == "call" ? SecondsBetweenDecisions : 2 * SecondsBetweenDecisions;
        return boss.Time - lastEscapeTime < wait ? null : FindSpotNearBoss(boss, heroPosition, bossPosition);
    }

    /// <summary>True while the boss is in the air or in the ground, where nothing can hit it. The hero can walk through its position then.</summary>
    private static bool IsUntouchable(BossCore boss) => boss.Brain.Ghost();

    private bool HasToEscape(BossCore boss) => bossState switch
    {
        // The penguin leaps, the cactus shoots rings of spikes ("wave"), or the sanctuary aims its beam.
        "leapAim" or "leapLock" or "leapFall" or "wave" or "beamAim" => true,
        // During the pause after the rings, T counts down. Until it is 0.8, spikes still fly.
        "waveRest" => boss.T > 0.8f,
        _ => false,
    };

    private float GetSafeDistance(BossCore boss) => (boss.Def.Id, bossState) switch
    {
        ("mine", "land" or "aim" or "charge") => ExpectsBossCharge ? 300 : 0,
        ("moss", "aim" or "thrust" or "thrustGap") => 330,
        // Close to the boss there is no room between its whirling arms.
        ("crystal", "spin") => 450,
        _ => 0,
    };

    /// <summary>Returns the farthest of eight spots to which the hero can run without stepping into a trap.</summary>
    private static Vector2 FindEndOfLongestTrapFreeRun(BossCore boss, Vector2 heroPosition) => Enumerable.Range(0, 8).Select(i =>
    {
        var direction = new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4));
        var (distanceToEdge, distance) = (BossBrain.GetDistanceToEdge(heroPosition, direction, BossBrain.Area), 0f);
        while (distance < distanceToEdge && !HasTrap(boss, heroPosition + (distance + HeroBodyRadiusPx) * direction)) distance += 20;
        return heroPosition + MathF.Min(distance, distanceToEdge) * direction;
    }).MaxBy(to => GroundGeometry.GetDistance(heroPosition, to));

    /// <summary>Returns a spot beside the line from a danger to the hero, on the side with more room.</summary>
    public static Vector2 FindSidewaysEscape(Vector2 dangerPosition, Vector2 heroPosition)
    {
        const float LongestWay = 400;
        var along = heroPosition - dangerPosition;
        var side = Vector2.Normalize(new Vector2(-along.Y, along.X));
        if (BossBrain.GetDistanceToEdge(heroPosition, side, BossBrain.Area) < BossBrain.GetDistanceToEdge(heroPosition, -side, BossBrain.Area)) side = -side;
        return heroPosition + MathF.Min(BossBrain.GetDistanceToEdge(heroPosition, side, BossBrain.Area), LongestWay) * side;
    }

    /// <summary>Returns the nearest spot between two rays of spikes. It is far from the boss, because only there the gaps are wide enough.</summary>
    private static Vector2 FindGapBetweenSpikes(BossCore boss, Vector2 heroPosition)
    {
        var rays = boss.Diff == 2 ? 20 : 16;
        // The first ray is aimed at the hero.
        var first = BossBrain.GetAngle(boss.X, boss.Y, boss.HeroX, boss.HeroY);
        return Enumerable.Range(0, rays).Select(i => BossBrain.GetPointAt(boss.X, boss.Y, first + (i + 0.5f) * MathF.Tau / rays, distance: 360))
            .Where(spot => BossBrain.Clamp(spot, BossBrain.Area) == spot).DefaultIfEmpty(heroPosition).MinBy(spot => Vector2.Distance(heroPosition, spot));
    }

    /// <summary>Returns the best safe spot near the hero, or null. He walks through the boss only when there is no other way.</summary>
    private static Vector2? FindNearestSafeSpot(BossCore boss, Vector2 heroPosition)
    {
        const float LongestWay = 900;
        foreach (var mayPassThroughBoss in (bool[])[false, true])
        {
            var (best, lowestCost) = (default(Vector2?), float.MaxValue);
            // The cost of a spot is never less than its distance, so farther spots needn't be examined.
            for (var distance = 20f; distance < MathF.Min(LongestWay, lowestCost); distance += 20)
            {
                foreach (var spot in GetSafeSpotsAround(boss, heroPosition, distance))
                {
                    var cost = GetSpotCost(boss, spot, distance);
                    if (cost < lowestCost && (mayPassThroughBoss || IsPathClearOfBoss(boss, heroPosition, spot))) (best, lowestCost) = (spot, cost);
                }
            }
            if (best != null) return best;
        }
        return null;
    }

    /// <summary>Returns how bad a spot is: the way to it, and more if it is far from where the hero wants to be.</summary>
    private static float GetSpotCost(BossCore boss, Vector2 spot, float distance)
    {
        // The slime king leaps from wall to wall and would corner the hero, so the hero prefers spots near the middle.
        var pullToMiddle = boss.Def.Id == "slime" ? 0.25f : 0;
        // The queen's bees come from far away, so the hero needn't leave her and prefers spots from which he reaches her.
        var pullToBoss = boss.Def.Id == "queen" ? 0.1f : 0;
        var distanceBeyondReach = MathF.Max(GroundGeometry.GetDistance(new(boss.X, boss.Y), spot) - boss.Def.Foot.X - StrikeDistancePx, 0);
        return distance + pullToMiddle * Vector2.Distance(spot, BossBrain.ArenaCenter) + pullToBoss * distanceBeyondReach;
    }

    /// <summary>Of the safe spots at this distance from the hero, returns the one farthest from a danger. Null if no spot is safe.</summary>
    public static Vector2? FindSpotAwayFrom(BossCore boss, Vector2 heroPosition, Vector2 dangerPosition, float distance = StepLengthPx)
    {
        // The second term keeps the hero out of corners.
        var spots = GetSafeSpotsAround(boss, heroPosition, distance).ToArray();
        return spots.Length == 0 ? null : spots.MaxBy(s => GroundGeometry.GetDistance(dangerPosition, s) - 0.1f * Vector2.Distance(s, BossBrain.ArenaCenter));
    }

    /// <summary>
    /// Returns the hero's next spot on his way to the best place to strike. From that place he can just hit the boss. It is on the boss's side
    /// that faces the middle of the arena, because there he has room to step away. Null if he has reached it, or if no next spot is safe.
    /// </summary>
    private static Vector2? FindSpotNearBoss(BossCore boss, Vector2 heroPosition, Vector2 bossPosition)
    {
        var distance = GroundGeometry.GetDistance(bossPosition, heroPosition);
        var bestDistance = boss.Def.Foot.X + StrikeDistancePx;
        var angleToHero = BossBrain.GetAngle(bossPosition.X, bossPosition.Y, heroPosition.X, heroPosition.Y);
        var angleToMiddle = BossBrain.GetAngle(bossPosition.X, bossPosition.Y, BossBrain.ArenaCenter.X, BossBrain.ArenaCenter.Y);
        // A boss near the middle has room on all sides, so the hero needn't walk around it.
        var isBossNearMiddle = GroundGeometry.GetDistance(bossPosition, BossBrain.ArenaCenter) < 150;
        var turnToMiddle = isBossNearMiddle ? 0 : BossBrain.WrapAngle(angleToMiddle - angleToHero);
        var (isAtBestDistance, isOnBestSide) = (MathF.Abs(distance - bestDistance) < 12, MathF.Abs(turnToMiddle) < 0.6f);
        if (isAtBestDistance && isOnBestSide) return null;
        var nextDistance = MathF.Max(bestDistance, distance - StepLengthPx);
        // Walk a little around the boss towards the middle. If that isn't safe, walk straight to the boss (0) or around it on either side.
        foreach (var turn in (float[])[Math.Clamp(turnToMiddle, -0.3f, 0.3f), 0, 0.2f, -0.2f, 0.5f, -0.5f])
        {
            var spot = BossBrain.GetPointAt(bossPosition.X, bossPosition.Y, angleToHero + turn, nextDistance);
            if (BossBrain.Clamp(spot, BossBrain.Area) == spot && IsSafe(boss, spot)) return spot;
        }
        return null;
    }

    /// <summary>Returns the safe ones of 24 spots on a circle around the hero.</summary>
    private static IEnumerable<Vector2> GetSafeSpotsAround(BossCore boss, Vector2 heroPosition, float distance) =>
        from i in Enumerable.Range(0, 24)
        let spot = heroPosition + distance * new Vector2(MathF.Cos(i * MathF.Tau / 24), MathF.Sin(i * MathF.Tau / 24))
        where BossBrain.Clamp(spot, BossBrain.Area) == spot && IsSafe(boss, spot)
        select spot;

    private static bool IsPathClearOfBoss(BossCore boss, Vector2 heroPosition, Vector2 spot) => IsUntouchable(boss)
        || GroundGeometry.GetDistanceToLine(new(boss.X, boss.Y), heroPosition, spot)
        > MathF.Min(GroundGeometry.GetDistance(heroPosition, new(boss.X, boss.Y)), boss.Def.Foot.X + 35) - 2;

    /// <summary>True when nothing will hit the hero at this spot. Red ground announces a hit, and green ground is a shelter.</summary>
    private static bool IsSafe(BossCore boss, Vector2 spot)
    {
        const float Margin = 20;
        var distanceToBoss = GroundGeometry.GetDistance(new(boss.X, boss.Y), spot);
        var isInBoss = !IsUntouchable(boss) && distanceToBoss < boss.Def.Foot.X + BossBrain.HeroFoot + Margin;
        if (isInBoss || SafeSpots.IsHurtByTwinsAt(boss, spot) || HasTrap(boss, spot)) return false;
        var floor = boss.Paint.Floor;
        // Green ground is safe if it is below the whole body.
        if (floor.Covers(spot, IsGreen))
            return Enumerable.Range(0, 4).All(i => floor.Covers(BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 2, HeroBodyRadiusPx), IsGreen));
        // Examine eight points on each of these circles around the spot. The first is as large as the body. Larger ones keep the hero farther away
        // from things that are about to fall.
        var circles = HasFallingThings(boss) ? 6 : 1;
        for (var circle = 0; circle < circles; circle++)
        {
            for (var i = 0; i < 8; i++)
            {
                // Turn each circle a little further, otherwise narrow red ground between the eight directions would be missed.
                var point = BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 4 + 0.2f * circle, HeroBodyRadiusPx + 12 * circle);
                if (floor.Covers(point, IsRed)) return false;
            }
        }
        return !floor.Covers(spot, IsRed);
    }

    private static bool HasTrap(BossCore boss, Vector2 spot) =>
        boss.Brain is SlimeBrain slime && slime.HasGooOrThorns(spot) || boss.Brain is PenguinBrain penguin && penguin.HasTrap(spot);

    /// <summary>
    /// True when rocks, goo or icicles are about to fall. Their warnings fill with red late. A person sees the dashed edge before that, but this
    /// player only knows red ground, so he keeps a larger distance from it.
    /// </summary>
    private static bool HasFallingThings(BossCore boss) => boss is { Def.Id: "mine", State: "stun" or "breath" }
        or { Def.Id: "slime", State: "spitRest" } or { Def.Id: "penguin", State: "iceCall" or "leapAway" };

    /// <summary>True for red, and for violet, which marks where bats will fly.</summary>
    private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && (c.R > 1.5f * c.B || c.B > 2 * c.G);

    private static bool IsGreen(Color c) => c is { A: > 0.1f, G: > 0.75f } && c.G > 1.4f * c.R && c.G > 1.4f * c.B;
}
