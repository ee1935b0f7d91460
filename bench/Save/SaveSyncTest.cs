using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SyncedSaves [HISTORIES] [FIRST]" simulates 400 or HISTORIES random histories of two or three computers whose save folders are synchronised
/// by a tool. Games are played, left open, closed and killed, and the player renames save files. Whatever a game does, its folder must still
/// contain the progress of all saves that this game didn't write itself. "SyncedSaves 1 28 tell" prints what happens in history 28.
/// </summary>
[Command("SyncedSaves")]
public static class SaveSyncTest
{
    private const int ProcessCount = 4;

    public static void Run(string[] args)
    {
        var (count, firstSeed, mode) = (ParseOr(args, 0, defaultValue: 400), ParseOr(args, 1, defaultValue: 1), args.ElementAtOrDefault(2));
        // Hide the game's log. Otherwise the results would be lost in it.
        if (mode != "tell") Console.SetError(TextWriter.Null);
        if (mode == "child")
        {
            // The children share the histories: each of the four plays every fourth one. It prints its results for the parent.
            for (var seed = firstSeed; seed < firstSeed + count; seed += ProcessCount)
                Console.WriteLine(JsonSerializer.Serialize(new SaveSyncSimulation(seed, isVerbose: false).Run()));
            return;
        }
        SaveSyncResult[] results = mode == "tell"
            ? [.. Enumerable.Range(firstSeed, count).Select(static seed => new SaveSyncSimulation(seed, isVerbose: true).Run())]
            : SimulateInChildProcesses(count, firstSeed);
        if (results.Length > 0) PrintReport(results);
        if (results.Length < count) throw new InvalidOperationException($"Only {results.Length} histories came to their end.");
    }

    /// <summary>Plays histories in several processes, because each process has only one clock and one player.</summary>
    private static SaveSyncResult[] SimulateInChildProcesses(int count, int firstSeed) =>
        [.. Enumerable.Range(0, ProcessCount).AsParallel().WithDegreeOfParallelism(ProcessCount)
            .SelectMany(child => SimulateInChildProcess(count - child, firstSeed + child)).OrderBy(static result => result.Seed)];

    private static SaveSyncResult[] SimulateInChildProcess(int count, int firstSeed)
    {
        string[] command = [typeof(SaveSyncTest).Assembly.Location, "SyncedSaves", $"{count}", $"{firstSeed}", "child"];
        using var child = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })!;
        var lines = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return [.. lines.Select(static line => JsonSerializer.Deserialize<SaveSyncResult>(line)!)];
    }

    private static void PrintReport(SaveSyncResult[] results)
    {
        foreach (var result in results)
            foreach (var fault in result.ProgressLossMessages.Concat(result.RefusedSaveMessages).Take(2))
                Console.WriteLine($"    FAULT in {result.Seed}: {fault}");
        // After a conflict, some tools keep both files and others only the newest. No game can prevent a loss then, so these histories are counted separately.
        var withToolThatKeepsBoth = results.Where(static result => result.ToolKind == SyncKind.KeepsBothAfterConflict).ToArray();
        var withToolThatKeepsNewest = results.Except(withToolThatKeepsBoth).ToArray();
        var (averageFiles, mostFiles) = (results.Average(static result => result.FileCount), results.Max(static result => result.FileCount));
        Console.WriteLine($"{results.Length} histories, {averageFiles:0.0} files in a folder at the end, at most {mostFiles}");
        PrintCount("a game lost something that no other file in its folder contained", results, static result => result.ProgressLossMessages.Length > 0);
        PrintCount("after closing the game and starting it again, another save than the main file was loaded", results,
            static result => result.RefusedSaveMessages.Length > 0);
        PrintCount("a game that was killed between two steps of a write would have begun a new save", results, static result => result.EmptiedSaveCount > 0);
        PrintCount("hours of playing were lost", withToolThatKeepsBoth, static result => result.LostHourCount > 0);
        PrintCount("the backup contained hours that the loaded save lacked, and the player wasn't told", results,
            static result => result.GamesSilentAboutBackup > 0);
        // The game keeps extra saves because they contain progress that the main file lacks.
        PrintCount("the same, but only extra saves contained them", results, static result => result.GamesSilentAboutExtraSaves > 0);
        PrintCount("hours of playing were lost by a tool that keeps only the newest file", withToolThatKeepsNewest, static result => result.LostHourCount > 0);
        PrintCount("such a tool replaced a save by one with less in it", withToolThatKeepsNewest, static result => result.HasOverwrittenProgress);
        Console.WriteLine($"{CountAutosavesWithoutPlayer(),5} writes in an hour in which nobody touched the game and nothing changed");
        var isGameToBlame = results.Any(static result => result.ProgressLossMessages.Length + result.RefusedSaveMessages.Length > 0)
            || withToolThatKeepsBoth.Any(static result => result.LostHourCount > 0);
        if (isGameToBlame) Environment.ExitCode = 1;
    }

    private static void PrintCount(string what, SaveSyncResult[] results, Func<SaveSyncResult, bool> hasHappened)
    {
        var seeds = results.Where(hasHappened).Select(static result => result.Seed).ToArray();
        var examples = seeds.Length == 0 ? "" : $" ({string.Join(' ', seeds.Take(5))}{(seeds.Length > 5 ? " …" : "")})";
        Console.WriteLine($"{seeds.Length,5} of {results.Length}: {what}{examples}");
    }

    private static int CountAutosavesWithoutPlayer()
    {
        StaticFieldReset.RunAll();
        var (clock, folder) = (new DrivenClockSource(), Directory.CreateTempSubdirectory("lampwarren").FullName);
        Clock.SetSource(clock);
        var contentCache = new SaveContentCache();
        // First play for two minutes, so that there is a save.
        var playedGame = Start();
        for (var second = 0; second < 120; second += SimulatedGame.SecondsBetweenAutosaves)
        {
            clock.Advance(SimulatedGame.SecondsBetweenAutosaves);
            playedGame.BreakWall();
        }
        playedGame.SaveAndClose();
        var untouchedGame = Start();
        for (var second = 0; second < 3600; second += SimulatedGame.SecondsBetweenAutosaves)
        {
            clock.Advance(SimulatedGame.SecondsBetweenAutosaves);
            untouchedGame.Autosave();
        }
        Directory.Delete(folder, true);
        return untouchedGame.WriteCount;

        SimulatedGame Start()
        {
            var game = new SimulatedGame(computerIndex: 0, folder, contentCache, clock, reportFault: static (_, _, _) => { });
            game.Start();
            return game;
        }
    }

    private static int ParseOr(string[] args, int index, int defaultValue) =>
        args.Length > index ? int.Parse(args[index], CultureInfo.InvariantCulture) : defaultValue;
}

/// <summary>The faults that were found in one history.</summary>
/// <param name="ProgressLossMessages">Descriptions of cases in which a game lost something that no other file in its folder contained.</param>
/// <param name="RefusedSaveMessages">Descriptions of cases in which the save with which the player wanted to go on wasn't loaded.</param>
/// <param name="EmptiedSaveCount">How often a game that was killed during a write would have begun a new save, though there was one.</param>
/// <param name="LostHourCount">Number of played hours that are in no file at the end.</param>
/// <param name="GamesSilentAboutBackup">Number of games that didn't tell the player about hours in the backup that the loaded save lacked.</param>
/// <param name="GamesSilentAboutExtraSaves">The same for hours that only extra saves contained. The game keeps these beside the main file.</param>
/// <param name="HasOverwrittenProgress">True when the tool replaced a save by one with less in it.</param>
/// <param name="FileCount">Number of files in the fullest folder at the end.</param>
internal sealed record SaveSyncResult(
    int Seed, SyncKind ToolKind, string[] ProgressLossMessages, string[] RefusedSaveMessages, int EmptiedSaveCount, int LostHourCount,
    int GamesSilentAboutBackup, int GamesSilentAboutExtraSaves, bool HasOverwrittenProgress, int FileCount);
