using System.Diagnostics;
using System.Runtime.CompilerServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Field;
using Lampwarren.Game.Start;

namespace Lampwarren.Bench.Playing;

/// <summary>
/// Plays the real game from a new save, as a person does, through all missions, and tells how long each took. He closes the
/// game now and then, and whenever only the furnace works. Arguments: seed, hours, "aloud" to hear of every step, "from=60" to
/// begin with that mission, counted from 1, "save=DIR" to go on with the save in that folder and to keep it.
/// </summary>
public static class WholeGame
{
    /// <summary>How long he plays at a time, and by how much memory may grow within an hour.</summary>
    private const double Sitting = 1800, Growth = 1.1;

    public static void Run(string[] args)
    {
        var seed = args.Length > 0 ? int.Parse(args[0]) : 1;
        var end = 3600 * (args.Length > 1 ? double.Parse(args[1]) : 10);
        var kept = Array.Find(args, a => a.StartsWith("save=", StringComparison.Ordinal))?[5..];
        var folder = kept ?? Directory.CreateTempSubdirectory("wholegame").FullName;
        var (diary, played, away, began) = (new Diary { Aloud = args.Contains("aloud") }, 0.0, 0.0, Stopwatch.GetTimestamp());
        var (news, chases) = (new News(), new Chases());
        Action<double> eyes = news.Look;
        eyes += chases.Look;
        Log.ClearProblems();
        var frameBefore = NewGame(seed);
        try
        {
            DataFolder.Use(folder);
            if (Array.Find(args, a => a.StartsWith("from=", StringComparison.Ordinal)) is { } from) BeginAt(seed, int.Parse(from[5..]) - 1);
            var (goesOn, memory) = (true, new List<double>());
            while (goesOn && played < end)
            {
                var sitting = Sit(seed, played, away, end, eyes, diary, memory);
                chases.Forget();
                (goesOn, played) = (sitting.GoesOn, sitting.Played);
                away += sitting.Waits;
                diary.Wait(sitting.Waits);
            }
            Console.WriteLine($"MB at the start of each hour: {string.Join(' ', memory.Select(m => $"{m:0}"))}");
            Console.WriteLine(goesOn ? "time is up" : "all missions done");
        }
        catch (InvalidOperationException e)
        {
            Console.WriteLine("STOPPED: " + e.Message);
            Environment.ExitCode = 1;
        }
        finally
        {
            if (kept == null) Directory.Delete(folder, true);
        }
        Console.WriteLine($"{played / 3600:0.0} hours played in {Stopwatch.GetElapsedTime(began).TotalSeconds:0} s, {diary.Waited / 3600:0.0} waited, "
            + $"{Log.ProblemCount} errors, {GC.GetTotalMemory(true) / 1e6:0} MB");
        Console.WriteLine($"a frame of a new game: {frameBefore:0.000} ms before all this, {NewGame(seed):0.000} ms after it");
        Console.WriteLine(news);
        Console.WriteLine(chases);
        if (Log.ProblemCount > 0) Environment.ExitCode = 1;
    }

    /// <summary>He opens the game and plays for a while. A method of its own, so that nothing of it stays in memory.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (bool GoesOn, double Played, double Waits) Sit(int seed, double played, double away, double end, Action<double> eyes, Diary diary, List<double> memory)
    {
        using var game = new HeadlessGame(seed + (int)played);
        game.ClockSource.Advance(played + away);
        Open(game);
        if (played >= 3600 * memory.Count)
        {
            GC.Collect(2, GCCollectionMode.Aggressive, true, true);
            memory.Add(Environment.WorkingSet / 1e6);
            // In the first two hours much of the game runs for the first time, and is compiled.
            if (memory.Count > 3 && memory[^1] > Growth * memory.SkipLast(1).Max())
                diary.Stop($"memory grew within an hour: {string.Join(' ', memory.Select(m => $"{m:0}"))} MB");
        }
        var hands = new Hands(game, played) { Eyes = eyes };
        var hero = new Adventurer(GameField.Instance!, hands, diary);
        var goesOn = hero.Play(Math.Min(end, played + Sitting));
        SceneTree.NotifyQuit();
        return (goesOn, hands.Played, hero.Waits);
    }

    /// <summary>Milliseconds that a frame of a fresh game takes, whatever was played before in this process.</summary>
    private static double NewGame(int seed)
    {
        var folder = Directory.CreateTempSubdirectory("newgame").FullName;
        DataFolder.Use(folder);
        using var game = new HeadlessGame(seed);
        Open(game);
        Comics.Skip(game);
        game.RunSeconds(600); // until all of it is compiled well
        var times = new List<double>();
        for (var i = 0; i < 6000; i++)
        {
            var began = Stopwatch.GetTimestamp();
            game.RunFrames();
            times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        }
        SceneTree.NotifyQuit();
        Directory.Delete(folder, true);
        return times.Order().ElementAt(times.Count / 2);
    }

    private static void BeginAt(int seed, int mission)
    {
        using var game = new HeadlessGame(seed);
        Open(game);
        Comics.Skip(game);
        LaterStart.Write(GameField.Instance!, mission);
        SceneTree.NotifyQuit();
    }

    private static void Open(HeadlessGame game)
    {
        GameStart.Run();
        if (!game.RunUntil(static () => GameField.Instance?.Hero != null && !StartupScreen.IsOpen, 60)) throw new InvalidOperationException("the field didn't open");
    }
}
