using System.Diagnostics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// "Wander [MINUTES [SEED]]" lets the hero dig his way through all regions, twice with the same seed. It prints how long each minute takes,
/// whether memory grows, and whether both runs end in the same way.
/// </summary>
[Command("Wander")]
public static class RandomWalkTest
{
    public static void Run(string[] args)
    {
        var minutes = args.Length > 0 ? int.Parse(args[0]) : 10;
        var seed = args.Length > 1 ? int.Parse(args[1]) : 1;
        var first = PlayGameAndGetSave(minutes, seed);
        Console.WriteLine(first == PlayGameAndGetSave(minutes, seed) ? "Both runs ended in the same state." : "FAULT: the runs ended in different states.");
    }

    private static void ClearWallsAroundHero(GameField field)
    {
        var (x, y) = field.WorldToCell(field.Hero!.Object.WorldPosition);
        for (var i = 0; i < 9; i++) field.World!.Clear(x - 1 + i % 3, y - 1 + i / 3, out _);
    }

    private static string PlayGameAndGetSave(int minutes, int seed)
    {
        var folder = Directory.CreateTempSubdirectory("wander").FullName;
        try
        {
            DataFolder.UseWithoutLocking(folder);
            var began = Stopwatch.GetTimestamp();
            using var game = new HeadlessGame(seed);
            Log.ClearProblems();
            GameStart.Run();
            while (!UserDataManager.Instance.IsLoaded) game.RunFrames();
            FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
            while (GameField.Instance?.Hero == null) game.RunFrames();
            ComicPictures.SkipIntro(game);
            Console.WriteLine($"game started in {Stopwatch.GetElapsedTime(began).TotalSeconds:0.00} s");

            // Set the seed again, because loading may take more frames in one run than in the other.
            CheatFlags.NoSave = true;
            Rand.SeedAll(seed);

            const int StepsPerMinute = 240, FramesPerStep = 15, StepsInSameDirection = 20;
            var way = new Rand(seed);
            for (var minute = 1; minute <= minutes; minute++)
            {
                var bytes = GC.GetAllocatedBytesForCurrentThread();
                began = Stopwatch.GetTimestamp();
                GameField.Instance!.Teleport(new Vector2(1000 + way.NextFloat(-400, 400), 1000 + way.NextFloat(-400, 400)));
                for (var i = 0; i < StepsPerMinute; i++)
                {
                    if (i % StepsInSameDirection == 0) Input.ReportStick(Vector2.Normalize(way.NextPointInDisc() + new Vector2(0.001f)));
                    ClearWallsAroundHero(GameField.Instance);
                    game.RunFrames(FramesPerStep);
                }
                bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
                Console.WriteLine($"minute {minute}: {Stopwatch.GetElapsedTime(began).TotalSeconds:0.00} s, {GC.GetTotalMemory(true) / 1e6:0.0} MB in use, "
                    + $"{bytes / 1e6:0.0} MB allocated, {Log.ProblemCount} errors, {GameField.Instance.Region.Key}");
            }
            SceneTree.NotifyQuit();
            // Leave out the lines with times, because they differ from run to run.
            return string.Join('\n', UserDataJson.Serialize(UserDataManager.Instance.Data).Split('\n').Where(l => !l.Contains("Time")));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
