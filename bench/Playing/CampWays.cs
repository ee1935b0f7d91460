using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "CampWays [LEVEL]" tests whether the hero gets stuck at something in the camp, at each level. He walks home through tunnels that are
/// one cell wide, and straight out of the camp. For each place that stops him it prints how many design pixels he trembles there.
/// </summary>
public static class CampWays
{
    private const int TunnelLength = 4;
    private const float InsideDistance = 1.5f;

    private static readonly CellPos[] Sides = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    public static void Run(string[] args)
    {
        var only = args.Length > 0 ? int.Parse(args[0]) : 0;
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            if (only > 0 && lv != only) continue;
            var level = lv;
            using var game = new HeadlessGame();
            var field = CaveShots.OpenField(seed: 7, prepare: save =>
            {
                save.Camp.Lv = level;
                save.Camp.Cleared["mine"] = 1;
            });
            field.Spawner!.IsEnabled = false;
            game.RunFrames(2);
            var (tunnels, stuckInTunnels) = TryWaysHome(game, field);
            var (waysOut, stuckOnWaysOut) = TryWaysOut(game, field);
            Console.WriteLine($"level {lv}: he got stuck in {stuckInTunnels.Count} of {tunnels} tunnels into the camp "
                + $"and on {stuckOnWaysOut.Count} of {waysOut} ways out");
            foreach (var line in stuckInTunnels.Concat(stuckOnWaysOut)) Console.WriteLine("  " + line);
        }
    }

    /// <summary>Walks into the camp from every cell of its edge: straight on, and if that fails also leaning to either side.</summary>
    private static (int Count, List<string> Stuck) TryWaysHome(HeadlessGame game, GameField field)
    {
        var (count, stuck, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in Sides)
        {
            var (way, across) = (new Vector2(-side.X, -side.Y), new Vector2(side.Y, side.X));
            for (var k = 0; k < field.CampSize; k++)
            {
                var entrance = WorldGenerator.CampCenter + half * -way + (k - half + 0.5f) * across;
                // Three cells across: a wall, the tunnel, and another wall.
                for (var i = 0; i < 3 * TunnelLength; i++)
                {
                    var cell = CellPos.FromPoint(entrance + (i / 3 + 0.5f) * -way + (i % 3 - 1) * across);
                    field.World!.Set(cell.X, cell.Y, i % 3 == 1 ? CellData.Floor : CellData.Wall(WallType.Rock, 0));
                }
                field.Hero!.Teleport(entrance + (TunnelLength - 0.5f) * -way);
                count++;
                // Each lean is how far he walks to the side for each cell ahead. He goes on from where the last try ended.
                float[] leans = [0, 1, -1, 0.5f, -0.5f, 0];
                bool IsInside() => Vector2.Dot(GetHeroPosition(field) - entrance, way) > InsideDistance;
                if (!leans.Any(lean => Walk(game, field, Vector2.Normalize(way + lean * across), IsInside, atMost: 2.5f)))
                    stuck.Add($"home {way}, row {k}: stuck at {DescribePosition(game, field, way)}");
            }
        }
        return (count, stuck);
    }

    /// <summary>Walks out of the camp in all four directions, starting at each half cell of the lines through its middle.</summary>
    private static (int Count, List<string> Stuck) TryWaysOut(HeadlessGame game, GameField field)
    {
        var (count, stuck, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in Sides)
        {
            var (way, across) = (new Vector2(side.X, side.Y), new Vector2(side.Y, side.X));
            for (var k = 0.75f - half; k < half - 0.5f; k += 0.5f)
            {
                var from = WorldGenerator.CampCenter + k * across;
                if (CampBlockers.Blocked(from, field.Hero!.BodyRadius.X, field.Hero.BodyRadius.Y)) continue;
                field.Hero.Teleport(from);
                count++;
                bool IsOutside() => Vector2.Dot(GetHeroPosition(field) - WorldGenerator.CampCenter, way) > half - 0.6f;
                if (!Walk(game, field, way, IsOutside, atMost: 5))
                    stuck.Add($"out {way} from {from - WorldGenerator.CampCenter}: stuck at {DescribePosition(game, field, way)}");
            }
        }
        return (count, stuck);
    }

    private static Vector2 GetHeroPosition(GameField field) => field.Hero!.Object.WorldPosition;

    /// <summary>Walks in one direction. Returns false if the hero doesn't arrive within this many seconds.</summary>
    private static bool Walk(HeadlessGame game, GameField field, Vector2 way, Func<bool> isThere, float atMost)
    {
        Input.ReportStick(way);
        var arrived = game.RunUntil(isThere, atMost);
        Input.ReportStick(default);
        return arrived;
    }

    /// <summary>Returns where the hero is, and how far he trembles while he goes on pushing.</summary>
    private static string DescribePosition(HeadlessGame game, GameField field, Vector2 way)
    {
        Input.ReportStick(way);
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
