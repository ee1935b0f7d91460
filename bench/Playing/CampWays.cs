using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// Walks home through tunnels of one cell, and straight out of the camp, at each level: where something of the camp stops the
/// cat, and by how many dots he trembles there. Argument: one level.
/// </summary>
public static class CampWays
{
    private const int Deep = 4;
    private const float Inside = 1.5f;

    private static readonly CellPos[] Sides = [new(1, 0), new(0, 1), new(-1, 0), new(0, -1)];

    public static void Run(string[] args)
    {
        var only = args.Length > 0 ? int.Parse(args[0]) : 0;
        for (var lv = 1; lv <= CampLevels.Max; lv++)
        {
            if (only > 0 && lv != only) continue;
            var level = lv;
            using var game = new HeadlessGame();
            var field = CaveShots.OpenField(7, prepare: save =>
            {
                save.Camp.Lv = level;
                save.Camp.Cleared["mine"] = 1;
            });
            field.Spawner!.IsEnabled = false;
            game.RunFrames(2);
            var (home, held) = Home(game, field);
            var (ways, ended) = Out(game, field);
            Console.WriteLine($"level {lv}: {held.Count} of {home} tunnels held, {ended.Count} of {ways} ways out end at something");
            foreach (var line in held.Concat(ended)) Console.WriteLine("  " + line);
        }
    }

    /// <summary>Straight on, and where that doesn't help, leaning to either side.</summary>
    private static (int All, List<string> Held) Home(HeadlessGame game, GameField field)
    {
        var (all, held, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in Sides)
        {
            var (way, across) = (new Vector2(-side.X, -side.Y), new Vector2(side.Y, side.X));
            for (var k = 0; k < field.CampSize; k++)
            {
                var rim = WorldGenerator.CampCenter + half * -way + (k - half + 0.5f) * across;
                for (var i = 0; i < 3 * Deep; i++)
                {
                    var cell = CellPos.FromPoint(rim + (i / 3 + 0.5f) * -way + (i % 3 - 1) * across);
                    field.World!.Set(cell.X, cell.Y, i % 3 == 1 ? CellData.Floor : CellData.Wall(WallType.Rock, 0));
                }
                field.Hero!.Teleport(rim + (Deep - 0.5f) * -way);
                all++;
                float[] leans = [0, 1, -1, 0.5f, -0.5f, 0];
                bool Inward() => Vector2.Dot(Here(field) - rim, way) > Inside;
                if (!leans.Any(lean => Walk(game, field, Vector2.Normalize(way + lean * across), Inward, 2.5f)))
                    held.Add($"home {way}, row {k}: held at {Stand(game, field, way)}");
            }
        }
        return (all, held);
    }

    /// <summary>From each half cell of the two lines through the camp's middle.</summary>
    private static (int All, List<string> Ended) Out(HeadlessGame game, GameField field)
    {
        var (all, ended, half) = (0, new List<string>(), field.CampSize / 2);
        foreach (var side in Sides)
        {
            var (way, across) = (new Vector2(side.X, side.Y), new Vector2(side.Y, side.X));
            for (var k = 0.75f - half; k < half - 0.5f; k += 0.5f)
            {
                var from = WorldGenerator.CampCenter + k * across;
                if (CampBlockers.Blocked(from, field.Hero!.BodyRadius.X, field.Hero.BodyRadius.Y)) continue;
                field.Hero.Teleport(from);
                all++;
                if (!Walk(game, field, way, () => Vector2.Dot(Here(field) - WorldGenerator.CampCenter, way) > half - 0.6f, 5))
                    ended.Add($"out {way} from {from - WorldGenerator.CampCenter}: ends at {Stand(game, field, way)}");
            }
        }
        return (all, ended);
    }

    private static Vector2 Here(GameField field) => field.Hero!.Object.WorldPosition;

    private static bool Walk(HeadlessGame game, GameField field, Vector2 way, Func<bool> there, float atMost)
    {
        Input.ReportStick(way);
        var arrived = game.RunUntil(there, atMost);
        Input.ReportStick(default);
        return arrived;
    }

    /// <summary>Where he stands, and how far he trembles while he pushes on.</summary>
    private static string Stand(HeadlessGame game, GameField field, Vector2 way)
    {
        Input.ReportStick(way);
        var (low, high) = (Here(field), Here(field));
        for (var i = 0; i < 60; i++)
        {
            game.RunFrames();
            (low, high) = (Vector2.Min(low, Here(field)), Vector2.Max(high, Here(field)));
        }
        Input.ReportStick(default);
        return $"{Here(field) - WorldGenerator.CampCenter:0.00}, trembles by {(high - low).Length() * GameUnits.HtmlCellPx:0.0} dots";
    }
}
