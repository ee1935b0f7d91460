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
/// "WholeGame [SEED [HOURS]] [aloud] [from=MISSION] [save=DIR]" plays the game as a person does, through all missions, and prints how long
/// each took. The simulated player closes the game every half hour, and when he can only wait for the furnace. "aloud" prints every step.
/// "from=60" begins with the 60th mission. "save=DIR" continues the save in that folder and keeps it.
/// </summary>
[Command("WholeGame")]
public static class WholeGamePlaythrough
{
    private const double SessionSeconds = 1800;

    /// <summary>Memory may grow by this factor within an hour.</summary>
    private const double MaxHourlyMemoryGrowthFactor = 1.1;

    public static void Run(string[] args)
    {
        var seed = args.Length > 0 ? int.Parse(args[0]) : 1;
        var end = 3600 * (args.Length > 1 ? double.Parse(args[1]) : 10);
        var kept = Array.Find(args, a => a.StartsWith("save=", StringComparison.Ordinal))?[5..];
        var folder = kept ?? Directory.CreateTempSubdirectory("wholegame").FullName;
        var diary = new Diary { PrintsEverything = args.Contains("aloud") };
        // Seconds of play, and seconds with the game closed.
        var (played, away, began) = (0.0, 0.0, Stopwatch.GetTimestamp());
        var (news, chases) = (new NoveltyLog(), new ChaseTimes());
        Action<double> onFrame = news.OnFrame;
        onFrame += chases.OnFrame;
        Log.ClearProblems();
        var frameBefore = MeasureFrameMilliseconds(seed);
        try
        {
            DataFolder.UseWithoutLocking(folder);
            if (Array.Find(args, a => a.StartsWith("from=", StringComparison.Ordinal)) is { } from) WriteSaveBeforeMission(seed, int.Parse(from[5..]) - 1);
            var (goesOn, memory) = (true, new List<double>());
            while (goesOn && played < end)
            {
                var session = PlaySession(seed, playedSeconds: played, awaySeconds: away, endSeconds: end, onFrame, diary, memory);
                chases.OnGameClosed();
                (goesOn, played) = (session.HasMissionsLeft, session.SecondsPlayed);
                away += session.SecondsToWait;
                diary.AddFurnaceWait(session.SecondsToWait);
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
            if (kept == null) Directory.Delete(folder, recursive: true);
        }
        Console.WriteLine($"{played / 3600:0.0} hours played in {Stopwatch.GetElapsedTime(began).TotalSeconds:0} s, "
            + $"{diary.SecondsWaitedForFurnace / 3600:0.0} waited, {Log.ProblemCount} errors, {GC.GetTotalMemory(true) / 1e6:0} MB");
        Console.WriteLine($"a frame of a new game: {frameBefore:0.000} ms before all this, {MeasureFrameMilliseconds(seed):0.000} ms after it");
        Console.WriteLine(news);
        Console.WriteLine(chases);
        if (Log.ProblemCount > 0) Environment.ExitCode = 1;
    }

    /// <summary>
    /// Opens the game, plays until the simulated player closes it, and returns whether missions are left, the seconds of play so far, and how
    /// long he now waits. It isn't inlined, so that afterwards no reference keeps the game in memory.
    /// </summary>
    /// <param name="playedSeconds">Seconds of play before this session.</param>
    /// <param name="endSeconds">The session ends when the game was played for this long in total.</param>
    /// <param name="memory">Receives the megabytes in use at the start of each hour.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (bool HasMissionsLeft, double SecondsPlayed, double SecondsToWait) PlaySession(
        int seed, double playedSeconds, double awaySeconds, double endSeconds, Action<double> onFrame, Diary diary, List<double> memory)
    {
        using var game = new HeadlessGame(seed + (int)playedSeconds);
        game.ClockSource.Advance(playedSeconds + awaySeconds);
        OpenGame(game);
        if (playedSeconds >= 3600 * memory.Count) CheckMemoryGrowth(memory, diary);
        var driver = new GameDriver(game, playedSeconds) { OnFramePlayed = onFrame };
        var player = new Adventurer(GameField.Instance!, driver, diary);
        var goesOn = player.PlayAndCheckForMoreMissions(Math.Min(endSeconds, playedSeconds + SessionSeconds));
        SceneTree.NotifyQuit();
        return (goesOn, driver.SecondsPlayed, player.SecondsUntilFurnaceIsReady);
    }

    /// <summary>Adds the memory in use to the list, and stops the game if it has grown too much since the hours before.</summary>
    private static void CheckMemoryGrowth(List<double> memory, Diary diary)
    {
        GC.Collect(2, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        memory.Add(Environment.WorkingSet / 1e6);
        // Ignore the first two hours: much of the game runs for the first time then, and compiling it takes memory.
        if (memory.Count > 3 && memory[^1] > MaxHourlyMemoryGrowthFactor * memory.SkipLast(1).Max())
            diary.StopGame($"memory grew within an hour: {string.Join(' ', memory.Select(m => $"{m:0}"))} MB");
    }

    /// <summary>Measures a frame of a new game. The result must not depend on what this process played before.</summary>
    private static double MeasureFrameMilliseconds(int seed)
    {
        var folder = Directory.CreateTempSubdirectory("newgame").FullName;
        DataFolder.UseWithoutLocking(folder);
        using var game = new HeadlessGame(seed);
        OpenGame(game);
        ComicPictures.SkipIntro(game);
        // Play for a while first, so that everything is compiled and optimised.
        game.RunSeconds(600);
        var times = new List<double>();
        for (var i = 0; i < 6000; i++)
        {
            var began = Stopwatch.GetTimestamp();
            game.RunFrames();
            times.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        }
        SceneTree.NotifyQuit();
        Directory.Delete(folder, recursive: true);
        return times.Order().ElementAt(times.Count / 2);
    }

    /// <summary>Writes a save with which a mission begins.</summary>
    private static void WriteSaveBeforeMission(int seed, int missionIndex)
    {
        using var game = new HeadlessGame(seed);
        OpenGame(game);
        ComicPictures.SkipIntro(game);
        MissionSkip.SkipToMission(GameField.Instance!, missionIndex);
        SceneTree.NotifyQuit();
    }

    private static void OpenGame(HeadlessGame game)
    {
        GameStart.Run();
        var isOpen = game.RunUntil(static () => GameField.Instance?.Hero != null && !StartupScreen.IsOpen, maxSeconds: 60);
        if (!isOpen) throw new InvalidOperationException("the field didn't open");
    }
}
