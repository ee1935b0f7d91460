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
/// Plays a boss fight by keys as a careful player does: he steps off red ground, onto green ground where there is some, keeps
/// away when he knows what comes next, and otherwise stands where he reaches the boss. His blows are up to his gear.
/// </summary>
/// <param name="foresees">He has learned which blow follows another; else he only knows what he sees.</param>
internal sealed class CarefulHero(bool foresees = true)
{
    /// <summary>Seconds between two looks: nobody sees and moves at once.</summary>
    private const float Look = 0.13f;

    /// <summary>After he fled he waits for so long before he comes back; bees keep to their lanes.</summary>
    private const float Wary = 2 * Look, WaryOfBees = Look;

    /// <summary>When a green lane fades, a wall of bees comes: for so long he keeps to where its gap will be.</summary>
    private const float InGap = 1.8f;

    /// <summary>He has arrived.</summary>
    public const float Near = 8;

    private const float Body = 38, Stride = 50;

    /// <summary>How much he would go out of his way to be nearer to the middle: who leaps from wall to wall corners him.</summary>
    private static float ToMiddle(BossCore boss) => boss.Def.Id == "slime" ? 0.25f : 0;

    /// <summary>The same, to stay where he reaches it: what the queen calls comes from afar.</summary>
    private static float ToBoss(BossCore boss) => boss.Def.Id == "queen" ? 0.1f : 0;

    private static float BeyondReach(BossCore boss, Vector2 spot) =>
        MathF.Max(BossBrain.Flat(boss.X, boss.Y, spot.X, spot.Y) - boss.Def.Foot.X - 72, 0);

    private static readonly (Key Key, Vector2 Way)[] Keys =
        [(Key.W, Vector2.UnitY), (Key.S, -Vector2.UnitY), (Key.D, Vector2.UnitX), (Key.A, -Vector2.UnitX)];

    private Vector2? goal, gap;
    private Vector2 landing;
    private string state = "";
    private Instant looked = Instant.LongAgo, fled = Instant.LongAgo, seen = Instant.LongAgo;
    private int jumps;

    private bool AwaitsCharge => foresees && jumps == 2;

    public void Step(BossCore boss)
    {
        var here = new Vector2(boss.HeroX, boss.HeroY);
        if (boss.Time - looked >= Look)
        {
            looked = boss.Time;
            goal = Decide(boss, here);
        }
        var way = (goal ?? here) - here;
        Press(way.Length() < Near ? default : Vector2.Normalize(way));
    }

    /// <summary>Takes a look, and answers where to go from here; null is to stay.</summary>
    public Vector2? Decide(BossCore boss, Vector2 here)
    {
        if (boss.State == "jumpWarn" && state != "jumpWarn") (landing, jumps) = (here, jumps + 1);
        // What follows him from above lands where he is when it stops: then he must be running.
        if (boss.State == "leapAim" && state != "leapAim") landing = Run(boss, here);
        if (boss.State == "wave" && state != "wave") landing = Gap(boss, here);
        // A beam follows him until just before it burns: he must be running across it by then.
        if (boss.State == "beamAim" && state != "beamAim") landing = Across(new Vector2(boss.X, boss.Y), here);
        state = boss.State;
        if (state is "stun" or "breath") jumps = 0;
        return Choose(boss, here);
    }

    public static void Press(Vector2 way)
    {
        // Eight directions: 0.38 is half of a right angle's half.
        foreach (var (key, to) in Keys)
        {
            if (Vector2.Dot(way, to) > 0.38f) Input.ReportKeyDown(key);
            else Input.ReportKeyUp(key);
        }
    }

    private Vector2? Choose(BossCore boss, Vector2 here)
    {
        // He slid out over the line.
        if (boss.HeroOff) return BossBrain.Center;
        if (FightingHero.Plans.GetValueOrDefault(boss.Def.Id!)?.Invoke(boss) is { } known) return known;
        if (state is "leapAim" or "leapLock" or "leapFall" or "wave" || state == "waveRest" && boss.T > 0.8f) return landing;
        if (state == "beamAim") return landing;
        if (state == "beamFire") return null;
        var at = new Vector2(boss.X, boss.Y);
        if (!IsFree(boss, here))
        {
            fled = seen = boss.Time;
            return gap = Out(boss, here);
        }
        // It lands where he stood when it was announced, and charges from there after the second time.
        if (AwaitsCharge && state is "jumpWarn" or "jump" && BossBrain.Flat(landing, here) < 430) return Away(boss, here, landing);
        // He runs after the queen while she flies.
        if (boss.Brain.Ghost()) return state == "fly" ? Closer(boss, here, at) : null;
        if (BossBrain.Flat(at, here) < Distance(boss)) return Away(boss, here, at);
        if (boss.Paint.Floor.Covers(here, IsGreen)) (seen, gap) = (boss.Time, here);
        else if (state == "march" && boss.Time - seen < InGap) return gap;
        // Needles and bees of the guard can't be read from the ground.
        return boss.Time - fled < (state == "call" ? WaryOfBees : Wary) || state is "fanGap" or "guard" ? null : Closer(boss, here, at);
    }

    /// <summary>How far he keeps away in this state.</summary>
    private float Distance(BossCore boss) => (boss.Def.Id, state) switch
    {
        ("mine", "land" or "aim" or "charge") => AwaitsCharge ? 300 : 0,
        ("moss", "aim" or "thrust" or "thrustGap") => 330,
        // The arms that it whirls are wide apart only far from it.
        ("crystal", "spin") => 450,
        _ => 0,
    };

    /// <summary>The farthest place that he can run to without stepping into a trap.</summary>
    private static Vector2 Run(BossCore boss, Vector2 here) => Enumerable.Range(0, 8).Select(i =>
    {
        var way = new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4));
        var (room, far) = (BossBrain.GetDistanceToEdge(here, way, BossBrain.Area), 0f);
        while (far < room && (boss.Brain as PenguinBrain)?.HasTrap(here + (far + Body) * way) != true) far += 20;
        return here + MathF.Min(far, room) * way;
    }).MaxBy(to => BossBrain.Flat(here, to));

    /// <summary>To the side with more room.</summary>
    public static Vector2 Across(Vector2 from, Vector2 here)
    {
        var along = here - from;
        var side = Vector2.Normalize(new Vector2(-along.Y, along.X));
        if (BossBrain.GetDistanceToEdge(here, side, BossBrain.Area) < BossBrain.GetDistanceToEdge(here, -side, BossBrain.Area)) side = -side;
        return here + MathF.Min(BossBrain.GetDistanceToEdge(here, side, BossBrain.Area), 400) * side;
    }

    /// <summary>Between two rays of spikes, the first of which is aimed at him. Near the boss no gap is wide enough.</summary>
    private static Vector2 Gap(BossCore boss, Vector2 here)
    {
        var rays = boss.Diff == 2 ? 20 : 16;
        var first = BossBrain.GetAngle(boss.X, boss.Y, boss.HeroX, boss.HeroY);
        return Enumerable.Range(0, rays).Select(i => BossBrain.GetPointAt(boss.X, boss.Y, first + (i + 0.5f) * MathF.Tau / rays, 360))
            .Where(spot => BossBrain.Clamp(spot, BossBrain.Area) == spot)
            .DefaultIfEmpty(here).MinBy(spot => Vector2.Distance(here, spot));
    }

    /// <summary>The shortest way off the red, and through the boss only when there is no other.</summary>
    private static Vector2? Out(BossCore boss, Vector2 here)
    {
        foreach (var through in (bool[])[false, true])
        {
            var (best, least) = (default(Vector2?), float.MaxValue);
            for (var far = 20f; far < MathF.Min(900, least); far += 20)
            {
                foreach (var spot in Around(boss, here, far))
                {
                    var cost = far + ToMiddle(boss) * Vector2.Distance(spot, BossBrain.Center) + ToBoss(boss) * BeyondReach(boss, spot);
                    if (cost < least && (through || IsOpen(boss, here, spot))) (best, least) = (spot, cost);
                }
            }
            if (best != null) return best;
        }
        return null;
    }

    public static Vector2? Away(BossCore boss, Vector2 here, Vector2 from, float far = Stride)
    {
        // Not into a corner.
        var spots = Around(boss, here, far).ToArray();
        return spots.Length == 0 ? null : spots.MaxBy(s => BossBrain.Flat(from, s) - 0.1f * Vector2.Distance(s, BossBrain.Center));
    }

    /// <summary>To a place from which he reaches the boss, around its body to the side where he has room to step away.</summary>
    private static Vector2? Closer(BossCore boss, Vector2 here, Vector2 at)
    {
        var far = BossBrain.Flat(at, here);
        var best = boss.Def.Foot.X + 72;
        var angle = BossBrain.GetAngle(at.X, at.Y, here.X, here.Y);
        var aside = BossBrain.Flat(at, BossBrain.Center) < 150 ? 0
            : BossBrain.WrapAngle(BossBrain.GetAngle(at.X, at.Y, BossBrain.Center.X, BossBrain.Center.Y) - angle);
        if (MathF.Abs(far - best) < 12 && MathF.Abs(aside) < 0.6f) return null;
        foreach (var turn in (float[])[Math.Clamp(aside, -0.3f, 0.3f), 0, 0.2f, -0.2f, 0.5f, -0.5f])
        {
            var spot = BossBrain.GetPointAt(at.X, at.Y, angle + turn, MathF.Max(best, far - Stride));
            if (BossBrain.Clamp(spot, BossBrain.Area) == spot && IsFree(boss, spot)) return spot;
        }
        return null;
    }

    private static IEnumerable<Vector2> Around(BossCore boss, Vector2 here, float far) =>
        from i in Enumerable.Range(0, 24)
        let spot = here + far * new Vector2(MathF.Cos(i * MathF.Tau / 24), MathF.Sin(i * MathF.Tau / 24))
        where BossBrain.Clamp(spot, BossBrain.Area) == spot && IsFree(boss, spot)
        select spot;

    /// <summary>The way there doesn't lead through the boss.</summary>
    private static bool IsOpen(BossCore boss, Vector2 here, Vector2 spot) => boss.Brain.Ghost()
        || OnGround.ToLine(new(boss.X, boss.Y), here, spot)
        > MathF.Min(BossBrain.Flat(here.X, here.Y, boss.X, boss.Y), boss.Def.Foot.X + 35) - 2;

    private static bool IsFree(BossCore boss, Vector2 spot)
    {
        if (!boss.Brain.Ghost() && BossBrain.Flat(boss.X, boss.Y, spot.X, spot.Y) < boss.Def.Foot.X + BossBrain.HeroFoot + 20) return false;
        if (LatePlans.IsHot(boss, spot) || boss.Brain is SlimeBrain slime && slime.HasGooOrThorns(spot)
            || boss.Brain is PenguinBrain penguin && penguin.HasTrap(spot)) return false;
        var floor = boss.Paint.Floor;
        if (floor.Covers(spot, IsGreen))
            return Enumerable.Range(0, 4).All(i => floor.Covers(BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 2, Body), IsGreen));
        // What falls from above fills its circle late: he sees the dashed rim first.
        var rings = boss is { Def.Id: "mine", State: "stun" or "breath" } or { Def.Id: "slime", State: "spitRest" }
            or { Def.Id: "penguin", State: "iceCall" or "leapAway" } ? 6 : 1;
        for (var i = 0; i < 8 * rings; i++)
            if (floor.Covers(BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 4 + i / 8 * 0.2f, Body + i / 8 * 12), IsRed)) return false;
        return !floor.Covers(spot, IsRed);
    }

    /// <summary>Or violet, where bats will fly.</summary>
    private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && (c.R > 1.5f * c.B || c.B > 2 * c.G);

    private static bool IsGreen(Color c) => c is { A: > 0.1f, G: > 0.75f } && c.G > 1.4f * c.R && c.G > 1.4f * c.B;
}
