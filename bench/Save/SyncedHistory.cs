using System.Numerics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Simulates what one player does at two or three computers whose save folders are synchronised by a <see cref="SyncTool"/>. What a save
/// contains is shown as a number with one bit for each thing that was played.
/// </summary>
internal sealed partial class SyncedHistory
{
    /// <summary>Number of random events in a history.</summary>
    private const int Steps = 50;
    private const string Save = UserDataManager.SaveFileName, Conflict = ".conflict-", Mine = ".mine";

    private readonly int seed;
    private readonly bool isVerbose;
    private readonly Random random;
    private readonly string home;
    private readonly string[] folders;
    private readonly SaveContents contents = new();
    private readonly SyncTool tool;
    private readonly DrivenClockSource clock = new();
    private readonly List<SyncedGame> games = [];
    /// <summary>What each save contained when an hour of playing was over.</summary>
    private readonly List<BigInteger> saved = [];

    /// <summary>Contents of the files about which the player has read a message.</summary>
    private readonly HashSet<BigInteger> known = [];

    /// <summary>For each game, the files that contained more than the save that it loaded.</summary>
    private readonly Dictionary<SyncedGame, (string Name, BigInteger State)[]> beside = [];
    // These are explained at SyncedResult.
    private readonly List<string> lostByGame = [], refused = [];
    private int emptied, hiddenInBackup, hiddenInKept;
    /// <summary>The bits of the things that took an hour to play. The others are short.</summary>
    private BigInteger hours;
    private int things, renamed;

    public SyncedHistory(int seed, bool isVerbose)
    {
        (this.seed, this.isVerbose, random) = (seed, isVerbose, new Random(seed));
        // Use the memory file system if there is one, because each write waits for the disk.
        home = Path.Combine(Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"lampwarren-{Environment.ProcessId}-{seed}");
        folders = [.. Enumerable.Range(0, random.Next(2, 4)).Select(i => Directory.CreateDirectory(Path.Combine(home, "ABC"[i..(i + 1)])).FullName)];
        var kind = random.Next(4) switch { 0 => SyncKind.KeepsNewest, 1 => SyncKind.CopiesNewest, _ => SyncKind.KeepsBoth };
        tool = new SyncTool(folders, contents, kind, random);
    }

    public SyncedResult Play()
    {
        StaticReset.RunAll();
        Clock.SetSource(clock);
        for (var step = 0; step < Steps; step++) DoRandomEvent();
        tool.FinishCopying();
        foreach (var game in games.ToArray()) End(game, true);
        var files = folders.SelectMany(contents.GetFiles).Select(static file => file.Content).Where(static content => content.IsIntact).ToArray();
        var gone = saved.Where(state => !Array.Exists(files, file => file.Contains(state))).ToArray();
        foreach (var state in gone) Print($"Gone: {state:x}");
        var lost = gone.Select(state => files.Min(file => (int)BigInteger.PopCount(state & ~file.Played))).DefaultIfEmpty().Max();
        var most = folders.Max(static folder => Directory.GetFiles(folder).Length);
        Directory.Delete(home, true);
        return new SyncedResult(seed, tool.Kind, [.. lostByGame], [.. refused], emptied, lost, hiddenInBackup, hiddenInKept, tool.HasReplacedByLess, most);
    }

    private void DoRandomEvent()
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
                tool.FinishCopying();
                tool.RestoreDeletedFile(at);
                Print($"{GetName(at)} gets a deleted file back");
                break;
            case 7 or 8:
                ChangeMainFile(at);
                break;
            case 9 when game != null:
                End(game, true);
                break;
            case 10 when game != null:
                End(game, false);
                break;
            case 11 when game is { IsLeft: false }:
                Print($"{GetName(at)} fights alone");
                game.AddPlayed(things++);
                PassTime(20, game, game.FightAlone);
                break;
            case 12 or 13:
                Print($"{GetName(at)}: nobody touches anything for hours");
                PassTime(60);
                clock.Advance(random.Next(1, 5) * 3600);
                PassTime(10);
                break;
            case 14 or 15 or 16:
                game ??= Start(at);
                game.ComeBack();
                var seconds = random.Next(1, 25) * SyncedGame.WriteInterval;
                var strolls = random.Next(3) > 0;
                Print($"{GetName(at)}: {(strolls ? "strolls" : "looks into the bag")} for {seconds} seconds");
                PassTime(seconds, game, strolls ? game.TakeStep : game.LookAround);
                LeaveOrClose(game);
                break;
            // Only start the game. Two open games in one folder are rare.
            case 17 when game == null || random.Next(4) == 0:
                Start(at);
                break;
            default:
                PlayAnHour(game ?? Start(at));
                break;
        }
    }

    /// <summary>Lets time pass for all open games. The tool may synchronise files at any moment.</summary>
    /// <param name="played">The game in which the player does something; null for none.</param>
    /// <param name="does">What the player does there, again and again.</param>
    private void PassTime(int seconds, SyncedGame? played = null, Action? does = null)
    {
        for (; seconds > 0; seconds -= SyncedGame.WriteInterval)
        {
            clock.Advance(SyncedGame.WriteInterval);
            does?.Invoke();
            foreach (var game in games)
            {
                // Nothing happens in the other games, so it is enough if they write less often.
                if (game != played && !game.IsLeft && seconds % (3 * SyncedGame.WriteInterval) == 0) game.WriteRegularly();
                if (game.IsShowingNews) NoteKnownSaves(game.At);
            }
            if (random.Next(4) == 0) tool.FinishCopying();
            if (random.Next(40) == 0) Exchange(random.Next(folders.Length));
        }
    }

    private void Exchange(int at)
    {
        tool.Exchange(at, (at + random.Next(1, folders.Length)) % folders.Length);
        Print($"{GetName(at)} exchanges files");
    }

    private SyncedGame Start(int at)
    {
        SyncedGame game = null!;
        game = new SyncedGame(at, folders[at], contents, clock, (call, file, content) =>
        {
            if (content == null)
            {
                emptied++;
                Print($"EMPTY: killed in {call}, {GetName(at)} would begin anew");
                return;
            }
            lostByGame.Add($"{call} of {GetName(at)} lost {((content.Played & hours).IsZero ? "a moment" : "hours")} in {file}");
            Print($"FAULT: {lostByGame[^1]}: {content.Played:x}");
        });
        game.Start();
        var loaded = game.Played;
        // Ignore files that were named by the tool or by the player, because the player knows about these.
        beside[game] = [.. contents.GetFiles(folders[at])
            .Where(static file => !file.Name.Contains(Conflict) && !file.Name.Contains(Mine) && file.Content.IsIntact)
            .Select(file => (file.Name, State: file.Content.Played & hours)).Where(file => !(file.State & ~loaded).IsZero)];
        games.Add(game);
        Print($"{GetName(at)} starts with {loaded:x}");
        return game;
    }

    private void PlayAnHour(SyncedGame game)
    {
        game.ComeBack();
        // In a new game, the hero must break a wall first.
        Action does = random.Next(game.Played.IsZero ? 1 : 5) switch { 1 => game.Trade, 2 => game.TakeStep, _ => game.BreakWall };
        hours |= BigInteger.One << things;
        game.AddPlayed(things);
        if (does == game.TakeStep) game.SolvePuzzle(things);
        things++;
        PassTime(90, game, does);
        clock.Advance(3000);
        PassTime(10, game, does);
        saved.Add(game.Played & hours);
        Print($"{GetName(game.At)} plays an hour: {game.Played:x}");
        LeaveOrClose(game);
    }

    private void LeaveOrClose(SyncedGame game)
    {
        if (game.IsShowingNews && random.Next(2) == 0)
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
                Print($"{GetName(game.At)} is left");
                break;
        }
    }

    /// <summary>The player closes the game and starts it again to go on with another save. Checks that this save is loaded.</summary>
    private void Restart(int at)
    {
        var wanted = Array.Find(contents.GetFiles(folders[at]), static file => file.Name == Save).Content;
        foreach (var game in games.Where(game => game.At == at).ToArray()) End(game, true);
        var loaded = Start(at).Played;
        if (wanted is not { IsIntact: true } || (wanted.Played & ~loaded).IsZero) return;
        refused.Add($"{GetName(at)} was started again to play {wanted.Played:x} and got {loaded:x}");
        Print($"REFUSED: {refused[^1]}");
    }

    private void End(SyncedGame game, bool closes)
    {
        Print($"{GetName(game.At)} is {(closes ? "closed" : "killed")} with {game.Played:x}");
        if (closes) game.Close();
        games.Remove(game);
        if (game.HasShownNews) NoteKnownSaves(game.At);
        var hidden = beside[game].Where(file => !known.Any(state => (file.State & ~state).IsZero)).ToArray();
        if (game.HasShownNews || !game.HasBeenUsed || hidden.Length == 0) return;
        if (Array.Exists(hidden, static file => file.Name == Save + ".bak")) hiddenInBackup++;
        else hiddenInKept++;
        Print($"UNTOLD: {string.Join(", ", hidden.Select(static file => $"{file.Name[Save.Length..]} {file.State:x}"))}");
    }

    /// <summary>Call this when the player has read a message about the files in a folder.</summary>
    private void NoteKnownSaves(int at) =>
        known.UnionWith(contents.GetFiles(folders[at]).Where(static file => file.Content.IsIntact).Select(file => file.Content.Played & hours));

    private void Print(string what)
    {
        if (!isVerbose) return;
        Console.WriteLine($"{clock.UtcNow:ddd HH:mm:ss} {what}");
        foreach (var folder in folders)
        {
            var files = contents.GetFiles(folder).Select(static file => $"{file.Name[Save.Length..]} {(file.Content.IsIntact ? $"{file.Content.Played:x}" : "damaged")}");
            Console.WriteLine($"        {Path.GetFileName(folder)}: {string.Join(", ", files)}");
        }
    }

    private string GetName(int at) => Path.GetFileName(folders[at]);
}
