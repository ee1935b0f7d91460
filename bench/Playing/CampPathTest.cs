using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "CampWays [LEVEL]" tests at all levels of the camp, or only at LEVEL, whether the hero gets stuck at something. He walks home through
/// tunnels that are one cell wide, and straight out of the camp. Where he is stuck he should stand still, so it prints how far he trembles.
/// </summary>
[Command("CampWays")]
public static class CampPathTest
{
    private const int TunnelLengthCells = 4;

    /// <summary>The hero has come home when he is this many cells inside the edge of the camp.</summary>
    private const float CampArrivalDepthCells = 1.5f;

    private static readonly CellPos[] DirectionsOutOfCamp = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    public static void Run(string[] args)
    {
        int? onlyLevel = args.Length > 0 ? int.Parse(args[0]) : null;
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            if (onlyLevel != null && lv != onlyLevel) continue;
            var level = lv;
            using var game = new HeadlessGame();
            var field = CavePictures.OpenField(seed: 7, prepare: save =>
            {
                save.Camp.Lv = level;
                // A beaten boss lets the totem appear, which may be in the way, too.
                save.Camp.Cleared["mine"] = 1;
            });
            field.Spawner!.IsEnabled = false;
            game.RunFrames(2);
            var (tunnels, stuckInTunnels) = WalkHomeThroughTunnels(game, field);
            var (waysOut, stuckOnWaysOut) = WalkOutOfCamp(game, field);
            Console.WriteLine($"level {lv}: he got stuck in {stuckInTunnels.Count} of {tunnels} tunnels into the camp "
                + $"and on {stuckOnWaysOut.Count} of {waysOut} ways out");
            foreach (var line in stuckInTunnels.Concat(stuckOnWaysOut)) Console.WriteLine("  " + line);
        }
    }

    /// <summary>Digs a tunnel to each cell of the camp's edge and walks home through it. If he gets stuck there, he tries to slip past on both sides.</summary>
    private static (int PathCount, List<string> PlacesWhereStuck) WalkHomeThroughTunnels(HeadlessGame game, GameField field)
    {
        var (count, stuck, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in DirectionsOutOfCamp)
        {
            var (outwards, inwards, across) = (new Vector2(side.X, side.Y), new Vector2(-side.X, -side.Y), new Vector2(side.Y, side.X));
            for (var row = 0; row < field.CampSize; row++)
            {
                var middleOfRow = row - half + 0.5f;
                var entrance = WorldGenerator.CampCenter + half * outwards + middleOfRow * across;
                DigTunnel(field, entrance, outwards, across);
                field.Hero!.Teleport(entrance + (TunnelLengthCells - 0.5f) * outwards);
                count++;
                // Cells sideways per cell inwards. The hero tries them in turn until he is in the camp, each from where the last try ended.
                float[] sidewaysSteps = [0, 1, -1, 0.5f, -0.5f, 0];
                bool IsInside() => Vector2.Dot(GetHeroPosition(field) - entrance, inwards) > CampArrivalDepthCells;
                bool TryWalkIn(float aside) => WalkUntil(game, field, Vector2.Normalize(inwards + aside * across), IsInside, maxSeconds: 2.5f);
                if (!sidewaysSteps.Any(TryWalkIn))
                    stuck.Add($"home {inwards}, row {row}: stuck at {WalkOneSecondAndDescribeTrembling(game, field, inwards)}");
            }
        }
        return (count, stuck);
    }

    private static void DigTunnel(GameField field, Vector2 entrance, Vector2 outwards, Vector2 across)
    {
        for (var distance = 0; distance < TunnelLengthCells; distance++)
            for (var side = -1; side <= 1; side++)
            {
                var cell = CellPos.FromPoint(entrance + (distance + 0.5f) * outwards + side * across);
                field.World!.Set(cell.X, cell.Y, side == 0 ? CellData.Floor : CellData.Wall(WallType.Rock, 0));
            }
    }

    /// <summary>Walks straight to each side of the camp, from points half a cell apart on a line through its middle.</summary>
    private static (int PathCount, List<string> PlacesWhereStuck) WalkOutOfCamp(HeadlessGame game, GameField field)
    {
        // Distances inwards from the edge of the camp, in cells. The hero can't get to the edge itself: his body touches the rock behind it first.
        const float EdgeToStart = 0.75f, EdgeToGoal = 0.6f;
        var (count, stuck, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in DirectionsOutOfCamp)
        {
            var (way, across) = (new Vector2(side.X, side.Y), new Vector2(side.Y, side.X));
            for (var offset = EdgeToStart - half; offset <= half - EdgeToStart; offset += 0.5f)
            {
                var from = WorldGenerator.CampCenter + offset * across;
                if (CampBlockers.Blocked(from, field.Hero!.BodyRadius.X, field.Hero.BodyRadius.Y)) continue;
                field.Hero.Teleport(from);
                count++;
                bool IsAtEdge() => Vector2.Dot(GetHeroPosition(field) - WorldGenerator.CampCenter, way) > half - EdgeToGoal;
                if (!WalkUntil(game, field, way, IsAtEdge, maxSeconds: 5))
                    stuck.Add($"out {way} from {from - WorldGenerator.CampCenter}: stuck at {WalkOneSecondAndDescribeTrembling(game, field, way)}");
            }
        }
        return (count, stuck);
    }

    private static Vector2 GetHeroPosition(GameField field) => field.Hero!.Object.WorldPosition;

    private static bool WalkUntil(HeadlessGame game, GameField field, Vector2 direction, Func<bool> hasArrived, float maxSeconds)
    {
        Input.ReportStick(direction);
        var arrived = game.RunUntil(hasArrived, maxSeconds);
        Input.ReportStick(default);
        return arrived;
    }

    private static string WalkOneSecondAndDescribeTrembling(HeadlessGame game, GameField field, Vector2 direction)
    {
        // He should stand still in front of an obstacle. Measure how far he still moves within a second.
        Input.ReportStick(direction);
        var (low, high) = (GetHeroPosition(field), GetHeroPosition(field));
        for (var i = 0; i < 60; i++)
        {
            game.RunFrames();
            (low, high) = (Vector2.Min(low, GetHeroPosition(field)), Vector2.Max(high, GetHeroPosition(field)));
        }
        Input.ReportStick(default);
        return $"{GetHeroPosition(field) - WorldGenerator.CampCenter:0.00}, trembles by {(high - low).Length() * GameUnits.HtmlCellPx:0.0} pixels";
    }
}
