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
/// he knows which attack comes next, and otherwise stands where he reaches the boss. The game strikes by itself. All distances are in
/// design pixels.
/// </summary>
/// <param name="foresees">True when the player has learned which attack follows another. Otherwise he only knows what he sees.</param>
internal sealed class CarefulHero(bool foresees = true)
{
    /// <summary>Seconds between two decisions, because nobody reacts at once.</summary>
    private const float LookInterval = 0.13f;

    /// <summary>Seconds that the player waits after he fled.</summary>
    private const float WaitAfterFleeing = 2 * LookInterval;

    /// <summary>The same for bees. It is shorter, because bees don't leave their lanes.</summary>
    private const float WaitAfterFleeingFromBees = LookInterval;

    /// <summary>
    /// When a green lane disappears, a wall of bees follows. For this many seconds the player stays where its gap will be.
    /// </summary>
    private const float StayInGapSeconds = 1.8f;

    /// <summary>Closer than this to the player's goal he has arrived.</summary>
    public const float ArrivalDistance = 8;

    /// <summary>Ground in this radius around the player must be free.</summary>
    private const float BodyRadius = 38;

    /// <summary>Distance of the next spot when he steps away or closer.</summary>
    private const float StepLength = 50;

    /// <summary>
    /// Returns how strongly the player prefers spots near the middle. The slime king leaps from wall to wall and would corner him.
    /// </summary>
    private static float GetPullToMiddle(BossCore boss) => boss.Def.Id == "slime" ? 0.25f : 0;

    /// <summary>
    /// Returns how strongly the player prefers spots from which he reaches the boss. The queen's bees come from far away, so he needn't
    /// leave her.
    /// </summary>
    private static float GetPullToBoss(BossCore boss) => boss.Def.Id == "queen" ? 0.1f : 0;

    private static float GetDistanceBeyondReach(BossCore boss, Vector2 spot) =>
        MathF.Max(BossBrain.Flat(boss.X, boss.Y, spot.X, spot.Y) - boss.Def.Foot.X - 72, 0);

    private static readonly (Key Key, Vector2 Way)[] DirectionKeys =
        [(Key.W, Vector2.UnitY), (Key.S, -Vector2.UnitY), (Key.D, Vector2.UnitX), (Key.A, -Vector2.UnitX)];

    private Vector2? goal, gapPosition;
    private Vector2 landing;
    private string state = "";
    private Instant lastLook = Instant.LongAgo, lastFlight = Instant.LongAgo, greenSeenAt = Instant.LongAgo;
    private int jumps;

    private bool ExpectsCharge => foresees && jumps == 2;

    /// <summary>Presses the keys for one frame.</summary>
    public void Step(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time - lastLook >= LookInterval)
        {
            lastLook = boss.Time;
            goal = Decide(boss, here);
        }
        var way = (goal ?? here) - here;
        PressDirectionKeys(way.Length() < ArrivalDistance ? default : Vector2.Normalize(way));
    }

    /// <summary>Returns where to go from here. Null means that the player stays.</summary>
    public Vector2? Decide(BossCore boss, Vector2 here)
    {
        if (boss.State == "jumpWarn" && state != "jumpWarn") (landing, jumps) = (here, jumps + 1);
        // The penguin follows him from above and lands where he is when it stops following. By then he must be running.
        if (boss.State == "leapAim" && state != "leapAim") landing = FindFarthestSpot(boss, here);
        if (boss.State == "wave" && state != "wave") landing = FindGapBetweenSpikes(boss, here);
        // The beam follows the player until just before it burns. By then he must be running across it.
        if (boss.State == "beamAim" && state != "beamAim") landing = FindSpotAside(new Vector2(boss.X, boss.Y), here);
        state = boss.State;
        if (state is "stun" or "breath") jumps = 0;
        return ChooseGoal(boss, here);
    }

    /// <summary>Presses the keys that lead in this direction and releases the others.</summary>
    public static void PressDirectionKeys(Vector2 way)
    {
        // This gives eight directions: 0.38 is the cosine of 67.5 degrees, so each key covers 135 degrees.
        foreach (var (key, to) in DirectionKeys)
        {
            if (Vector2.Dot(way, to) > 0.38f) Input.ReportKeyDown(key);
            else Input.ReportKeyUp(key);
        }
    }

    /// <summary>Returns the first of these goals that applies to the boss's state.</summary>
    private Vector2? ChooseGoal(BossCore boss, Vector2 here)
    {
        // The player slid out of the arena.
        if (boss.HeroOff) return BossBrain.ArenaCenter;
        if (FightingHero.Plans.GetValueOrDefault(boss.Def.Id!)?.Invoke(boss) is { } known) return known;
        if (state is "leapAim" or "leapLock" or "leapFall" or "wave" || state == "waveRest" && boss.T > 0.8f) return landing;
        if (state == "beamAim") return landing;
        if (state == "beamFire") return null;
        var at = new Vector2(boss.X, boss.Y);
        if (!IsFree(boss, here))
        {
            lastFlight = greenSeenAt = boss.Time;
            gapPosition = FindWayOffRedGround(boss, here);
            return gapPosition;
        }
        // The boss lands where he stood when the jump was announced. After the second jump it charges from there.
        if (ExpectsCharge && state is "jumpWarn" or "jump" && BossBrain.Flat(landing, here) < 430) return FindSpotAway(boss, here, landing);
        // Nobody can hit the queen while she flies, but the player follows her.
        if (boss.Brain.Ghost()) return state == "fly" ? FindSpotNearBoss(boss, here, at) : null;
        if (BossBrain.Flat(at, here) < GetSafeDistance(boss)) return FindSpotAway(boss, here, at);
        if (boss.Paint.Floor.Covers(here, IsGreen)) (greenSeenAt, gapPosition) = (boss.Time, here);
        else if (state == "march" && boss.Time - greenSeenAt < StayInGapSeconds) return gapPosition;
        // Stay: the ground doesn't show where the needles and bees of these states will fly.
        if (state is "fanGap" or "guard") return null;
        var wait = state == "call" ? WaitAfterFleeingFromBees : WaitAfterFleeing;
        return boss.Time - lastFlight < wait ? null : FindSpotNearBoss(boss, here, at);
    }

    /// <summary>Returns how far the player keeps from the boss in its present state.</summary>
    private float GetSafeDistance(BossCore boss) => (boss.Def.Id, state) switch
    {
        ("mine", "land" or "aim" or "charge") => ExpectsCharge ? 300 : 0,
        ("moss", "aim" or "thrust" or "thrustGap") => 330,
        // Close to the boss there is no room between its whirling arms.
        ("crystal", "spin") => 450,
        _ => 0,
    };

    /// <summary>Returns the farthest spot that the player can run to without stepping into a trap.</summary>
    private static Vector2 FindFarthestSpot(BossCore boss, Vector2 here) => Enumerable.Range(0, 8).Select(i =>
    {
        var way = new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4));
        var (room, far) = (BossBrain.GetDistanceToEdge(here, way, BossBrain.Area), 0f);
        while (far < room && (boss.Brain as PenguinBrain)?.HasTrap(here + (far + BodyRadius) * way) != true) far += 20;
        return here + MathF.Min(far, room) * way;
    }).MaxBy(to => BossBrain.Flat(here, to));

    /// <summary>Returns a spot beside the line from a point to the hero, on the side with more room.</summary>
    public static Vector2 FindSpotAside(Vector2 from, Vector2 here)
    {
        var along = here - from;
        var side = Vector2.Normalize(new Vector2(-along.Y, along.X));
        if (BossBrain.GetDistanceToEdge(here, side, BossBrain.Area) < BossBrain.GetDistanceToEdge(here, -side, BossBrain.Area)) side = -side;
        return here + MathF.Min(BossBrain.GetDistanceToEdge(here, side, BossBrain.Area), 400) * side;
    }

    /// <summary>
    /// Returns the nearest spot between two rays of spikes. The first ray is aimed at the hero. The spot is far from the boss, because
    /// only there the gaps are wide enough.
    /// </summary>
    private static Vector2 FindGapBetweenSpikes(BossCore boss, Vector2 here)
    {
        var rays = boss.Diff == 2 ? 20 : 16;
        var first = BossBrain.GetAngle(boss.X, boss.Y, boss.HeroX, boss.HeroY);
        return Enumerable.Range(0, rays).Select(i => BossBrain.GetPointAt(boss.X, boss.Y, first + (i + 0.5f) * MathF.Tau / rays, 360))
            .Where(spot => BossBrain.Clamp(spot, BossBrain.Area) == spot)
            .DefaultIfEmpty(here).MinBy(spot => Vector2.Distance(here, spot));
    }

    /// <summary>Returns the nearest spot that isn't red. The player walks through the boss only when there is no other way.</summary>
    private static Vector2? FindWayOffRedGround(BossCore boss, Vector2 here)
    {
        foreach (var through in (bool[])[false, true])
        {
            var (best, least) = (default(Vector2?), float.MaxValue);
            for (var far = 20f; far < MathF.Min(900, least); far += 20)
            {
                foreach (var spot in GetFreeSpotsAround(boss, here, far))
                {
                    var cost = far + GetPullToMiddle(boss) * Vector2.Distance(spot, BossBrain.ArenaCenter) + GetPullToBoss(boss) * GetDistanceBeyondReach(boss, spot);
                    if (cost < least && (through || IsPathClearOfBoss(boss, here, spot))) (best, least) = (spot, cost);
                }
            }
            if (best != null) return best;
        }
        return null;
    }

    /// <summary>Returns the free spot in this distance that is farthest from a point.</summary>
    public static Vector2? FindSpotAway(BossCore boss, Vector2 here, Vector2 from, float far = StepLength)
    {
        // The second term keeps the player out of corners.
        var spots = GetFreeSpotsAround(boss, here, far).ToArray();
        return spots.Length == 0 ? null : spots.MaxBy(s => BossBrain.Flat(from, s) - 0.1f * Vector2.Distance(s, BossBrain.ArenaCenter));
    }

    /// <summary>
    /// Returns a spot from which the player reaches the boss. It moves around the boss to the side on which he has room to step away.
    /// </summary>
    private static Vector2? FindSpotNearBoss(BossCore boss, Vector2 here, Vector2 at)
    {
        var distance = BossBrain.Flat(at, here);
        var bestDistance = boss.Def.Foot.X + 72;
        var angle = BossBrain.GetAngle(at.X, at.Y, here.X, here.Y);
        var aside = BossBrain.Flat(at, BossBrain.ArenaCenter) < 150 ? 0
            : BossBrain.WrapAngle(BossBrain.GetAngle(at.X, at.Y, BossBrain.ArenaCenter.X, BossBrain.ArenaCenter.Y) - angle);
        if (MathF.Abs(distance - bestDistance) < 12 && MathF.Abs(aside) < 0.6f) return null;
        foreach (var turn in (float[])[Math.Clamp(aside, -0.3f, 0.3f), 0, 0.2f, -0.2f, 0.5f, -0.5f])
        {
            var spot = BossBrain.GetPointAt(at.X, at.Y, angle + turn, MathF.Max(bestDistance, distance - StepLength));
            if (BossBrain.Clamp(spot, BossBrain.Area) == spot && IsFree(boss, spot)) return spot;
        }
        return null;
    }

    /// <summary>Returns the free ones of 24 spots on a circle around the player.</summary>
    private static IEnumerable<Vector2> GetFreeSpotsAround(BossCore boss, Vector2 here, float far) =>
        from i in Enumerable.Range(0, 24)
        let spot = here + far * new Vector2(MathF.Cos(i * MathF.Tau / 24), MathF.Sin(i * MathF.Tau / 24))
        where BossBrain.Clamp(spot, BossBrain.Area) == spot && IsFree(boss, spot)
        select spot;

    /// <summary>True when the straight way to the spot doesn't lead through the boss.</summary>
    private static bool IsPathClearOfBoss(BossCore boss, Vector2 here, Vector2 spot) => boss.Brain.Ghost()
        || GroundGeometry.GetDistanceToLine(new(boss.X, boss.Y), here, spot)
        > MathF.Min(BossBrain.Flat(here.X, here.Y, boss.X, boss.Y), boss.Def.Foot.X + 35) - 2;

    /// <summary>True when nothing will hit the player at this spot: it isn't in the boss, in a trap or on red ground.</summary>
    private static bool IsFree(BossCore boss, Vector2 spot)
    {
        if (!boss.Brain.Ghost() && BossBrain.Flat(boss.X, boss.Y, spot.X, spot.Y) < boss.Def.Foot.X + BossBrain.HeroFoot + 20) return false;
        if (LatePlans.IsHot(boss, spot) || boss.Brain is SlimeBrain slime && slime.HasGooOrThorns(spot)
            || boss.Brain is PenguinBrain penguin && penguin.HasTrap(spot)) return false;
        var floor = boss.Paint.Floor;
        if (floor.Covers(spot, IsGreen))
            return Enumerable.Range(0, 4).All(i => floor.Covers(BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 2, BodyRadius), IsGreen));
        // Falling things fill their circles late, but the player sees the dashed edge before. So check a wider area.
        var rings = boss is { Def.Id: "mine", State: "stun" or "breath" } or { Def.Id: "slime", State: "spitRest" }
            or { Def.Id: "penguin", State: "iceCall" or "leapAway" } ? 6 : 1;
        for (var i = 0; i < 8 * rings; i++)
            if (floor.Covers(BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 4 + i / 8 * 0.2f, BodyRadius + i / 8 * 12), IsRed)) return false;
        return !floor.Covers(spot, IsRed);
    }

    /// <summary>True for red, and for violet, which marks where bats will fly.</summary>
    private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && (c.R > 1.5f * c.B || c.B > 2 * c.G);

    private static bool IsGreen(Color c) => c is { A: > 0.1f, G: > 0.75f } && c.G > 1.4f * c.R && c.G > 1.4f * c.B;
}
