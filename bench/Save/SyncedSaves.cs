using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Bench.Save;

/// <summary>
/// "SyncedSaves [HISTORIES] [FIRST]" plays 400 random histories of two or three computers, unless told otherwise, whose save folders a
/// tool keeps alike: games are played, looked at, forgotten, left to fight alone, closed and killed, two in one folder too, and their
/// player moves files about. After each thing that a game does, whatever another run wrote must still lie in some file of that folder.
/// With "tell" as third word it says what happens.
/// </summary>
public static class SyncedSaves
{
    public static void Run(string[] args)
    {
        var (count, first) = (Number(args, 0, 400), Number(args, 1, 1));
        var tells = args.Length > 2;
        if (!tells) Console.SetError(TextWriter.Null);
        var histories = new List<SyncedHistory>();
        for (var seed = first; seed < first + count; seed++)
        {
            var history = new SyncedHistory(seed, tells);
            history.Play();
            histories.Add(history);
            if (history.Faults.Count > 0) Console.WriteLine($"    FAULT: history {seed}: {history.Faults[0]}{(history.Faults.Count > 1 ? $", and {history.Faults.Count - 1} more" : "")}");
            if (history.Lost > 0) Console.WriteLine($"    {(history.Tool == SyncKind.KeepsBoth ? "FAULT" : "tool")}: history {seed} lost {history.Lost} hours");
            if (history.Untold.Count > 0) Console.WriteLine($"    untold: history {seed}, {history.Untold.Count} sessions: {string.Join(" | ", history.Untold)}");
            if (history.HasBuried) Console.WriteLine($"    buried: history {seed}");
        }
        var fair = histories.Where(static history => history.Tool == SyncKind.KeepsBoth).ToArray();
        var others = histories.Except(fair).ToArray();
        Console.WriteLine($"""
            {count} histories
              {histories.Count(static one => one.Faults.Count > 0)} in which a game let go of something that no other file there held
              {histories.Count(static one => one.Emptied > 0)} in which a game that was killed within a write would have begun anew
              {fair.Count(static one => one.Lost > 0)} of {fair.Length} lost hours, and {others.Count(static one => one.Lost > 0)} of {others.Length} whose tool keeps only the newest file
              {others.Count(static one => one.HasBuried)} of these where it preferred a file with nothing new in it
              {histories.Count(static one => one.Untold.Count > 0)} in which hours were hidden for a whole session, untold
              {histories.Average(static one => one.Files):0.0} files in a folder at the end, at most {histories.Max(static one => one.Files)}
              {WritesAlone()} writes in an hour in which nobody touched the game and nothing changed
            """);
    }

    private static int WritesAlone()
    {
        StaticReset.RunAll();
        var (clock, folder) = (new DrivenClockSource(), Directory.CreateTempSubdirectory("lampwarren").FullName);
        Clock.Use(clock);
        var contents = new SaveContents();
        SyncedGame Start()
        {
            var game = new SyncedGame(0, folder, contents, clock, static (_, _, _) => { });
            game.Start();
            return game;
        }
        var played = Start();
        for (var i = 0; i < 30; i++)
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
    }

    private static int Number(string[] args, int at, int otherwise) =>
        args.Length > at ? int.Parse(args[at], CultureInfo.InvariantCulture) : otherwise;
}
