using System.Numerics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// What one player does at two or three computers whose save folders a <see cref="SyncTool"/> keeps alike. What was played is told as a number
/// with a bit for each thing.
/// </summary>
internal sealed partial class SyncedHistory
{
    private const int Steps = 50;
    private const string Save = UserDataManager.SaveFileName, Conflict = ".conflict-", Mine = ".mine";

    private readonly int seed;
    private readonly bool tells;
    private readonly Random random;
    private readonly string home;
    private readonly string[] folders;
    private readonly SaveContents contents = new();
    private readonly SyncTool tool;
    private readonly DrivenClockSource clock = new();
    private readonly List<SyncedGame> games = [];
    private readonly List<BigInteger> saved = [];

    /// <summary>States of which the player knows that they lie in some file.</summary>
    private readonly HashSet<BigInteger> known = [];

    /// <summary>What lay beside the save that a game loaded.</summary>
    private readonly Dictionary<SyncedGame, (string Name, BigInteger State)[]> beside = [];
    private readonly List<string> letGo = [], refused = [];
    private BigInteger hours;
    private int things, renamed, emptied, hiddenInBackup, hiddenInKept;

    public SyncedHistory(int seed, bool tells)
    {
        (this.seed, this.tells, random) = (seed, tells, new Random(seed));
        // Each write waits for the disk, so memory is much faster.
        home = Path.Combine(Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"lampwarren-{Environment.ProcessId}-{seed}");
        folders = [.. Enumerable.Range(0, random.Next(2, 4)).Select(i => Directory.CreateDirectory(Path.Combine(home, "ABC"[i..(i + 1)])).FullName)];
        var kind = random.Next(4) switch { 0 => SyncKind.KeepsNewest, 1 => SyncKind.CopiesNewest, _ => SyncKind.KeepsBoth };
        tool = new SyncTool(folders, contents, kind, random);
    }

    public SyncedResult Play()
    {
        StaticReset.RunAll();
        Clock.Use(clock);
        for (var step = 0; step < Steps; step++) Step();
        tool.Finish();
        foreach (var game in games.ToArray()) End(game, true);
        var files = folders.SelectMany(contents.In).Select(static file => file.Content).Where(static content => content.IsWhole).ToArray();
        var gone = saved.Where(state => !Array.Exists(files, file => file.Holds(state))).ToArray();
        foreach (var state in gone) Tell($"Gone: {state:x}");
        var lost = gone.Select(state => files.Min(file => (int)BigInteger.PopCount(state & ~file.Played))).DefaultIfEmpty().Max();
        var most = folders.Max(static folder => Directory.GetFiles(folder).Length);
        Directory.Delete(home, true);
        return new SyncedResult(seed, tool.Kind, [.. letGo], [.. refused], emptied, lost, hiddenInBackup, hiddenInKept, tool.HasBuried, most);
    }

    private void Step()
    {
        var at = random.Next(folders.Length);
        var here = games.Where(game => game.At == at).ToArray();
        var game = here.Length > 0 ? here[random.Next(here.Length)] : null;
        switch (random.Next(24))
        {
            case < 6:
                Exchange(at);
                break;
            case 6:
                tool.Finish();
                tool.BringBack(at);
                Tell($"{Name(at)} gets a deleted file back");
                break;
            case 7 or 8:
                MoveFile(at);
                break;
            case 9 when game != null:
                End(game, true);
                break;
            case 10 when game != null:
                End(game, false);
                break;
            case 11 when game is { IsLeft: false }:
                Tell($"{Name(at)} fights alone");
                game.Mark(things++);
                Pass(20, game, game.FightAlone);
                break;
            case 12 or 13:
                Tell($"{Name(at)}: nobody touches anything for hours");
                Pass(60);
                clock.Pass(random.Next(1, 5) * 3600);
                Pass(10);
                break;
            case 14 or 15 or 16:
                game ??= Start(at);
                game.ComeBack();
                var seconds = random.Next(1, 25) * SyncedGame.Gap;
                var strolls = random.Next(3) > 0;
                Tell($"{Name(at)}: {(strolls ? "strolls" : "looks into the bag")} for {seconds} seconds");
                Pass(seconds, game, strolls ? game.Stroll : game.Look);
                GoAway(game);
                break;
            // Nobody touches it then. Two in one folder are rare.
            case 17 when game == null || random.Next(4) == 0:
                Start(at);
                break;
            default:
                PlayAnHour(game ?? Start(at));
                break;
        }
    }

    /// <summary>Time goes by for all games that are open, and the tool may bring something at any moment.</summary>
    private void Pass(int seconds, SyncedGame? played = null, Action? does = null)
    {
        for (; seconds > 0; seconds -= SyncedGame.Gap)
        {
            clock.Pass(SyncedGame.Gap);
            does?.Invoke();
            foreach (var game in games)
            {
                // Nothing happens in the others, so they needn't write as often.
                if (game != played && !game.IsLeft && seconds % (3 * SyncedGame.Gap) == 0) game.GoOn();
                if (game.Tells) Learn(game.At);
            }
            if (random.Next(4) == 0) tool.Finish();
            if (random.Next(40) == 0) Exchange(random.Next(folders.Length));
        }
    }

    private void Exchange(int at)
    {
        tool.Exchange(at, (at + random.Next(1, folders.Length)) % folders.Length);
        Tell($"{Name(at)} exchanges files");
    }

    private SyncedGame Start(int at)
    {
        SyncedGame game = null!;
        game = new SyncedGame(at, folders[at], contents, clock, (call, file, content) =>
        {
            if (content == null)
            {
                emptied++;
                Tell($"EMPTY: killed in {call}, {Name(at)} would begin anew");
                return;
            }
            letGo.Add($"{call} of {Name(at)} let go of {((content.Played & hours).IsZero ? "a moment" : "hours")} in {file}");
            Tell($"FAULT: {letGo[^1]}: {content.Played:x}");
        });
        game.Start();
        var loaded = game.Played;
        // What the tool or the player himself has named tells its own story.
        beside[game] = [.. contents.In(folders[at])
            .Where(static file => !file.Name.Contains(Conflict) && !file.Name.Contains(Mine) && file.Content.IsWhole)
            .Select(file => (file.Name, State: file.Content.Played & hours)).Where(file => !(file.State & ~loaded).IsZero)];
        games.Add(game);
        Tell($"{Name(at)} starts with {loaded:x}");
        return game;
    }

    private void PlayAnHour(SyncedGame game)
    {
        game.ComeBack();
        // A new game begins behind walls.
        Action does = random.Next(game.Played.IsZero ? 1 : 5) switch { 1 => game.Trade, 2 => game.Stroll, _ => game.BreakWall };
        hours |= BigInteger.One << things;
        game.Mark(things);
        if (does == game.Stroll) game.SolvePuzzle(things);
        things++;
        Pass(90, game, does);
        clock.Pass(3000);
        Pass(10, game, does);
        saved.Add(game.Played & hours);
        Tell($"{Name(game.At)} plays an hour: {game.Played:x}");
        GoAway(game);
    }

    private void GoAway(SyncedGame game)
    {
        if (game.Tells && random.Next(2) == 0)
        {
            Restart(game.At);
            return;
        }
        switch (random.Next(4))
        {
            case 0:
                End(game, true);
                break;
            case 1:
                game.Leave();
                Tell($"{Name(game.At)} is left");
                break;
        }
    }

    /// <summary>Whoever has read that a save came, or has put one there, closes the game to go on with that one.</summary>
    private void Restart(int at)
    {
        var wanted = Array.Find(contents.In(folders[at]), static file => file.Name == Save).Content;
        foreach (var game in games.Where(game => game.At == at).ToArray()) End(game, true);
        var loaded = Start(at).Played;
        if (wanted is not { IsWhole: true } || (wanted.Played & ~loaded).IsZero) return;
        refused.Add($"{Name(at)} was started again to play {wanted.Played:x} and got {loaded:x}");
        Tell($"REFUSED: {refused[^1]}");
    }

    private void End(SyncedGame game, bool closes)
    {
        Tell($"{Name(game.At)} is {(closes ? "closed" : "killed")} with {game.Played:x}");
        if (closes) game.Close();
        games.Remove(game);
        if (game.HasTold) Learn(game.At);
        var hidden = beside[game].Where(file => !known.Any(state => (file.State & ~state).IsZero)).ToArray();
        if (game.HasTold || !game.IsSeen || hidden.Length == 0) return;
        if (Array.Exists(hidden, static file => file.Name == Save + ".bak")) hiddenInBackup++;
        else hiddenInKept++;
        Tell($"UNTOLD: {string.Join(", ", hidden.Select(static file => $"{file.Name[Save.Length..]} {file.State:x}"))}");
    }

    private void Learn(int at) =>
        known.UnionWith(contents.In(folders[at]).Where(static file => file.Content.IsWhole).Select(file => file.Content.Played & hours));

    private void Tell(string what)
    {
        if (!tells) return;
        Console.WriteLine($"{clock.UtcNow:ddd HH:mm:ss} {what}");
        foreach (var folder in folders)
        {
            var files = contents.In(folder).Select(static file => $"{file.Name[Save.Length..]} {(file.Content.IsWhole ? $"{file.Content.Played:x}" : "damaged")}");
            Console.WriteLine($"        {Path.GetFileName(folder)}: {string.Join(", ", files)}");
        }
    }

    private string Name(int at) => Path.GetFileName(folders[at]);
}
