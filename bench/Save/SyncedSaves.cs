using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SyncedSaves [HISTORIES] [FIRST]" plays 400 random histories of two or three computers, unless told otherwise, whose save folders a
/// tool keeps alike: games are played, strolled in, forgotten, left to fight alone, closed and killed, two in one folder too, and their
/// player moves files about. After each thing that a game does, whatever another run wrote must still lie in some file of that folder.
/// With "tell" as third word it says what happens: "SyncedSaves 1 28 tell" for the 28th.
/// </summary>
public static class SyncedSaves
{
    private const int Processes = 4;

    public static void Run(string[] args)
    {
        var (count, first, how) = (Number(args, 0, 400), Number(args, 1, 1), args.ElementAtOrDefault(2));
        // The game's log would be all that is seen.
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
                .SelectMany(one => PlayBeside(count - one, first + one)).OrderBy(static one => one.Seed)];
        if (results.Length > 0) Report(results);
        if (results.Length < count) throw new InvalidOperationException($"Only {results.Length} histories came to their end.");
    }

    /// <summary>A process has one clock and one player.</summary>
    private static SyncedResult[] PlayBeside(int count, int first)
    {
        string[] command = [typeof(SyncedSaves).Assembly.Location, nameof(SyncedSaves), $"{count}", $"{first}", "child"];
        using var child = Process.Start(new ProcessStartInfo("dotnet", command) { RedirectStandardOutput = true })!;
        var lines = child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return [.. lines.Select(static line => JsonSerializer.Deserialize<SyncedResult>(line)!)];
    }

    private static void Report(SyncedResult[] all)
    {
        foreach (var one in all)
            foreach (var fault in one.LetGo.Concat(one.Refused).Take(2)) Console.WriteLine($"    FAULT in {one.Seed}: {fault}");
        var fair = all.Where(static one => one.Tool == SyncKind.KeepsBoth).ToArray();
        var others = all.Except(fair).ToArray();
        var (files, most) = (all.Average(static one => one.Files), all.Max(static one => one.Files));
        Console.WriteLine($"{all.Length} histories, {files:0.0} files in a folder at the end, at most {most}");
        Count("a game let go of something that no other file there held", all, static one => one.LetGo.Length > 0);
        Count("closing and starting again didn't lead to the save that stood there", all, static one => one.Refused.Length > 0);
        Count("a game that was killed between two steps of a write would have begun anew", all, static one => one.Emptied > 0);
        Count("hours were lost", fair, static one => one.Lost > 0);
        Count("the backup had hours that the loaded save lacked, and nobody said so", all, static one => one.HiddenInBackup > 0);
        Count("only kept files had them", all, static one => one.HiddenInKept > 0);
        Count("hours were lost with a tool that keeps only the newest file", others, static one => one.Lost > 0);
        Count("such a tool preferred a file with nothing new in it", others, static one => one.HasBuried);
        Console.WriteLine($"{WritesAlone(),5} writes in an hour in which nobody touched the game and nothing changed");
        if (all.Any(static one => one.LetGo.Length + one.Refused.Length > 0) || fair.Any(static one => one.Lost > 0)) Environment.ExitCode = 1;
    }

    private static void Count(string what, SyncedResult[] of, Func<SyncedResult, bool> which)
    {
        var found = of.Where(which).Select(static one => one.Seed).ToArray();
        var some = found.Length == 0 ? "" : $" ({string.Join(' ', found.Take(5))}{(found.Length > 5 ? " …" : "")})";
        Console.WriteLine($"{found.Length,5} of {of.Length}: {what}{some}");
    }

    private static int WritesAlone()
    {
        StaticReset.RunAll();
        var (clock, folder) = (new DrivenClockSource(), Directory.CreateTempSubdirectory("lampwarren").FullName);
        Clock.Use(clock);
        var contents = new SaveContents();
        var played = Start();
        for (var second = 0; second < 120; second += SyncedGame.Gap)
        {
            clock.Pass(SyncedGame.Gap);
            played.BreakWall();
        }
        played.Close();
        var alone = Start();
        for (var second = 0; second < 3600; second += SyncedGame.Gap)
        {
            clock.Pass(SyncedGame.Gap);
            alone.GoOn();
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

    private static int Number(string[] args, int at, int otherwise) =>
        args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;
}

/// <param name="LetGo">Each time that a game let go of something which no other file there held.</param>
/// <param name="Refused">Each time that the save which a player wanted to go on with wasn't loaded.</param>
/// <param name="Emptied">How often a game that was killed within a write would have begun anew, beside all its files.</param>
/// <param name="Lost">How many hours are in no file at the end.</param>
/// <param name="HiddenInBackup">Sessions without a word of the hours that the loaded save lacked, and its backup had.</param>
/// <param name="HiddenInKept">The same where only other files had them.</param>
/// <param name="HasBuried">The tool replaced a file by one with less in it, only because that was written later.</param>
internal sealed record SyncedResult(
    int Seed, SyncKind Tool, string[] LetGo, string[] Refused, int Emptied, int Lost, int HiddenInBackup, int HiddenInKept, bool HasBuried, int Files);
