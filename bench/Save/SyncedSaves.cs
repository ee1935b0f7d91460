using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SyncedSaves [HISTORIES] [FIRST]" simulates two or three computers whose save folders are synchronised by a tool: 400 random histories by
/// default, in which games are played, left open, closed and killed, and the player renames save files. After everything that a game does,
/// each save of another run must still be contained in some file of the folder. "SyncedSaves 1 28 tell" prints what happens in history 28.
/// </summary>
public static class SyncedSaves
{
    private const int Processes = 4;

    public static void Run(string[] args)
    {
        var (count, first, how) = (ParseOr(args, 0, 400), ParseOr(args, 1, 1), args.ElementAtOrDefault(2));
        // Hide the game's log. Otherwise the results would be lost in it.
        if (how != "tell") Console.SetError(TextWriter.Null);
        if (how == "child")
        {
            for (var seed = first; seed < first + count; seed += Processes)
                Console.WriteLine(JsonSerializer.Serialize(new SyncedHistory(seed, false).Play()));
            return;
        }
        SyncedResult[] results = how == "tell"
            ? [.. Enumerable.Range(first, count).Select(static seed => new SyncedHistory(seed, true).Play())]
            : [.. Enumerable.Range(0, Processes).AsParallel().WithDegreeOfParallelism(Processes)
                .SelectMany(one => PlayInChild(count - one, first + one)).OrderBy(static one => one.Seed)];
        if (results.Length > 0) Report(results);
        if (results.Length < count) throw new InvalidOperationException($"Only {results.Length} histories came to their end.");
    }

    /// <summary>Plays histories in another process, because each process has only one clock and one player.</summary>
    private static SyncedResult[] PlayInChild(int count, int first)
    {
        string[] command = [typeof(SyncedSaves).Assembly.Location, nameof(SyncedSaves), $"{count}", $"{first}", "child"];
        using var child = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })!;
        var lines = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return [.. lines.Select(static line => JsonSerializer.Deserialize<SyncedResult>(line)!)];
    }

    private static void Report(SyncedResult[] all)
    {
        foreach (var one in all)
            foreach (var fault in one.LostByGame.Concat(one.Refused).Take(2)) Console.WriteLine($"    FAULT in {one.Seed}: {fault}");
        var fair = all.Where(static one => one.Tool == SyncKind.KeepsBoth).ToArray();
        var others = all.Except(fair).ToArray();
        var (files, most) = (all.Average(static one => one.Files), all.Max(static one => one.Files));
        Console.WriteLine($"{all.Length} histories, {files:0.0} files in a folder at the end, at most {most}");
        Count("a game lost something that no other file in its folder contained", all, static one => one.LostByGame.Length > 0);
        Count("after closing the game and starting it again, another save than the main file was loaded", all, static one => one.Refused.Length > 0);
        Count("a game that was killed between two steps of a write would have begun a new save", all, static one => one.Emptied > 0);
        Count("hours of playing were lost", fair, static one => one.Lost > 0);
        Count("the backup contained hours that the loaded save lacked, and the player wasn't told", all, static one => one.HiddenInBackup > 0);
        Count("the same, but only kept saves contained them", all, static one => one.HiddenInKept > 0);
        Count("hours of playing were lost by a tool that keeps only the newest file", others, static one => one.Lost > 0);
        Count("such a tool replaced a save by one with less in it", others, static one => one.HasReplacedByLess);
        Console.WriteLine($"{CountWritesWithoutPlayer(),5} writes in an hour in which nobody touched the game and nothing changed");
        if (all.Any(static one => one.LostByGame.Length + one.Refused.Length > 0) || fair.Any(static one => one.Lost > 0)) Environment.ExitCode = 1;
    }

    private static void Count(string what, SyncedResult[] of, Func<SyncedResult, bool> which)
    {
        var found = of.Where(which).Select(static one => one.Seed).ToArray();
        var some = found.Length == 0 ? "" : $" ({string.Join(' ', found.Take(5))}{(found.Length > 5 ? " …" : "")})";
        Console.WriteLine($"{found.Length,5} of {of.Length}: {what}{some}");
    }

    private static int CountWritesWithoutPlayer()
    {
        StaticReset.RunAll();
        var (clock, folder) = (new DrivenClockSource(), Directory.CreateTempSubdirectory("lampwarren").FullName);
        Clock.SetSource(clock);
        var contents = new SaveContents();
        var played = Start();
        for (var second = 0; second < 120; second += SyncedGame.WriteInterval)
        {
            clock.Advance(SyncedGame.WriteInterval);
            played.BreakWall();
        }
        played.Close();
        var alone = Start();
        for (var second = 0; second < 3600; second += SyncedGame.WriteInterval)
        {
            clock.Advance(SyncedGame.WriteInterval);
            alone.WriteRegularly();
        }
        Directory.Delete(folder, true);
        return alone.Writes;

        SyncedGame Start()
        {
            var game = new SyncedGame(0, folder, contents, clock, static (_, _, _) => { });
            game.Start();
            return game;
        }
    }

    private static int ParseOr(string[] args, int at, int otherwise) =>
        args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;
}

/// <summary>What went wrong in a history.</summary>
/// <param name="LostByGame">Descriptions of cases in which a game lost something that no other file in its folder contained.</param>
/// <param name="Refused">Descriptions of cases in which the save with which the player wanted to go on wasn't loaded.</param>
/// <param name="Emptied">How often a game that was killed during a write would have begun a new save, though there was one.</param>
/// <param name="Lost">Number of played hours that are in no file at the end.</param>
/// <param name="HiddenInBackup">Number of games whose backup contained hours that the loaded save lacked, without a message to the player.</param>
/// <param name="HiddenInKept">The same, but only kept saves contained these hours.</param>
/// <param name="HasReplacedByLess">See <see cref="SyncTool.HasReplacedByLess"/>.</param>
/// <param name="Files">Number of files in the fullest folder at the end.</param>
internal sealed record SyncedResult(
    int Seed, SyncKind Tool, string[] LostByGame, string[] Refused, int Emptied, int Lost, int HiddenInBackup, int HiddenInKept, bool HasReplacedByLess, int Files);
