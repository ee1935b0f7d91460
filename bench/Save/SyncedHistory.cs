using System.Numerics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Simulates what one player does at two or three computers whose save folders are synchronised by a <see cref="SyncTool"/>. What was played in a
/// save is a set of bits, as <see cref="SaveContent"/> explains. The output shows it as a hexadecimal number.
/// </summary>
internal sealed partial class SyncedHistory
{
    private const int EventCount = 50;
    private const string SaveName = UserDataManager.SaveFileName, ConflictSuffix = ".conflict-", OwnCopySuffix = ".mine";

    private readonly int seed;
    private readonly bool isVerbose;
    private readonly Random random;
    private readonly string rootFolder;
    private readonly string[] folders;
    private readonly SaveContents contents = new();
    private readonly SyncTool tool;
    private readonly DrivenClockSource clock = new();
    private readonly List<SyncedGame> games = [];
    /// <summary>The hours that the save contained whenever the player had played another hour.</summary>
    private readonly List<BigInteger> savedHourBits = [];

    /// <summary>The hours in each file about which the player has read a message.</summary>
    private readonly HashSet<BigInteger> hourBitsToldToPlayer = [];

    /// <summary>For each game, the files that contained hours which the loaded save lacked.</summary>
    private readonly Dictionary<SyncedGame, (string Name, BigInteger Hours)[]> filesWithMissingHours = [];
    // These are explained at SyncedResult.
    private readonly List<string> lostByGame = [], refusedSaves = [];
    private int emptiedSaveCount, untoldInBackupCount, untoldInKeptSaveCount;
    /// <summary>The bits of all hours of playing. The other bits belong to short fights, which may get lost.</summary>
    private BigInteger allHourBits;
    private int nextBit;
    private int renamedFileCount;

    public SyncedHistory(int seed, bool isVerbose)
    {
        (this.seed, this.isVerbose, random) = (seed, isVerbose, new Random(seed));
        // Use the memory file system if there is one, because each write waits for the disk.
        rootFolder = Path.Combine(Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"lampwarren-{Environment.ProcessId}-{seed}");
        // Each computer has one folder: A, B and sometimes C.
        folders = [.. Enumerable.Range(0, random.Next(2, 4)).Select(i => Directory.CreateDirectory(Path.Combine(rootFolder, "ABC"[i..(i + 1)])).FullName)];
        var kind = random.Next(4) switch { 0 => SyncKind.KeepsNewestAfterConflict, 1 => SyncKind.AlwaysCopiesNewest, _ => SyncKind.KeepsBothAfterConflict };
        tool = new SyncTool(folders, contents, kind, random);
    }

    public SyncedResult Play()
    {
        StaticReset.RunAll();
        Clock.SetSource(clock);
        for (var i = 0; i < EventCount; i++) DoRandomEvent();
        tool.FinishCopying();
        foreach (var game in games.ToArray()) EndGame(game, isClosed: true);
        // Every hour that the player has played must be in some file now.
        var files = folders.SelectMany(contents.GetFiles).Select(static file => file.Content).Where(static content => content.IsIntact).ToArray();
        var lostStates = savedHourBits.Where(hours => !Array.Exists(files, file => file.ContainsBits(hours))).ToArray();
        foreach (var hours in lostStates) Print($"Gone: {hours:x}");
        // Count the hours that even the best remaining file lacks.
        var mostLostHours = lostStates.Select(hours => files.Min(file => file.PlayedBits.CountMissing(hours))).DefaultIfEmpty().Max();
        var mostFiles = folders.Max(static folder => Directory.GetFiles(folder).Length);
        Directory.Delete(rootFolder, recursive: true);
        return new SyncedResult(
            seed, tool.Kind, [.. lostByGame], [.. refusedSaves], emptiedSaveCount, mostLostHours, untoldInBackupCount, untoldInKeptSaveCount,
            tool.HasReplacedSaveByOneWithLess, mostFiles);
    }

    private void DoRandomEvent()
    {
        var computer = random.Next(folders.Length);
        var gamesHere = games.Where(game => game.Computer == computer).ToArray();
        var game = gamesHere.Length > 0 ? gamesHere[random.Next(gamesHere.Length)] : null;
        switch (random.Next(24))
        {
            case < 6:
                SynchroniseWithAnother(computer);
                break;
            case 6:
                tool.FinishCopying();
                tool.RestoreDeletedFile(computer);
                Print($"{GetName(computer)} gets a deleted file back");
                break;
            case 7 or 8:
                ChangeMainFile(computer);
                break;
            case 9 when game != null:
                EndGame(game, isClosed: true);
                break;
            case 10 when game != null:
                EndGame(game, isClosed: false);
                break;
            case 11 when game is { IsPaused: false }:
                Print($"{GetName(computer)} fights alone");
                game.SetPlayedBit(nextBit++);
                PassSeconds(seconds: 20, game, game.FightWithoutPlayer);
                break;
            case 12 or 13:
                Print($"{GetName(computer)}: nobody touches anything for hours");
                PassSeconds(60);
                clock.Advance(random.Next(1, 5) * 3600);
                PassSeconds(10);
                break;
            case 14 or 15 or 16:
                game ??= Start(computer);
                game.ReturnToWindow();
                var seconds = random.Next(1, 25) * SyncedGame.SecondsBetweenWrites;
                var strolls = random.Next(3) > 0;
                Print($"{GetName(computer)}: {(strolls ? "strolls" : "looks into the bag")} for {seconds} seconds");
                PassSeconds(seconds, game, strolls ? game.TakeStep : game.LookAround);
                StopPlaying(game);
                break;
            // Only start the game. Two open games in one folder are rare.
            case 17 when game == null || random.Next(4) == 0:
                Start(computer);
                break;
            default:
                PlayAnHour(game ?? Start(computer));
                break;
        }
    }

    /// <summary>Lets time pass for all open games. The tool may synchronise files at any moment.</summary>
    /// <param name="playedGame">The game in which the player does something; null for none.</param>
    /// <param name="action">What the player does there, every five seconds.</param>
    private void PassSeconds(int seconds, SyncedGame? playedGame = null, Action? action = null)
    {
        for (; seconds > 0; seconds -= SyncedGame.SecondsBetweenWrites)
        {
            clock.Advance(SyncedGame.SecondsBetweenWrites);
            action?.Invoke();
            foreach (var game in games)
            {
                // Nothing happens in the other games, so it is enough if they write at every third step.
                var isThirdStep = seconds % (3 * SyncedGame.SecondsBetweenWrites) == 0;
                if (game != playedGame && !game.IsPaused && isThirdStep) game.WriteRegularly();
                if (game.IsShowingSaveMessage) NoteHoursToldToPlayer(game.Computer);
            }
            if (random.Next(4) == 0) tool.FinishCopying();
            if (random.Next(40) == 0) SynchroniseWithAnother(random.Next(folders.Length));
        }
    }

    private void SynchroniseWithAnother(int computer)
    {
        tool.SynchroniseFolders(computer, (computer + random.Next(1, folders.Length)) % folders.Length);
        Print($"{GetName(computer)} exchanges files");
    }

    private SyncedGame Start(int computer)
    {
        var game = new SyncedGame(computer, folders[computer], contents, clock, ReportFault);
        game.Start();
        var loaded = game.PlayedBits;
        // Ignore files that were named by the tool or by the player, because the player knows about these.
        filesWithMissingHours[game] = [.. contents.GetFiles(folders[computer])
            .Where(static file => !file.Name.Contains(ConflictSuffix) && !file.Name.Contains(OwnCopySuffix) && file.Content.IsIntact)
            .Select(file => (file.Name, Hours: file.Content.PlayedBits & allHourBits)).Where(file => !loaded.Includes(file.Hours))];
        games.Add(game);
        Print($"{GetName(computer)} starts with {loaded:x}");
        return game;

        void ReportFault(string call, string file, SaveContent? content)
        {
            if (content == null)
            {
                emptiedSaveCount++;
                Print($"EMPTY: killed in {call}, {GetName(computer)} would begin anew");
                return;
            }
            var hasLostHours = !(content.PlayedBits & allHourBits).IsZero;
            lostByGame.Add($"{call} of {GetName(computer)} lost {(hasLostHours ? "hours" : "a moment")} in {file}");
            Print($"FAULT: {lostByGame[^1]}: {content.PlayedBits:x}");
        }
    }

    /// <summary>The player plays for an hour. The hour gets a bit of its own, by which it can be found in the files later.</summary>
    private void PlayAnHour(SyncedGame game)
    {
        game.ReturnToWindow();
        // In a new game the choice is always 0, because the hero must break a wall first.
        var choice = random.Next(game.PlayedBits.IsZero ? 1 : 5);
        Action action = choice switch { 1 => game.Trade, 2 => game.TakeStep, _ => game.BreakWall };
        var hour = nextBit++;
        allHourBits |= BigInteger.One << hour;
        game.SetPlayedBit(hour);
        if (action == game.TakeStep) game.SolvePuzzle(hour);
        // Only play the beginning and the end of the hour, to save time.
        PassSeconds(seconds: 90, game, action);
        clock.Advance(3000);
        PassSeconds(seconds: 10, game, action);
        savedHourBits.Add(game.PlayedBits & allHourBits);
        Print($"{GetName(game.Computer)} plays an hour: {game.PlayedBits:x}");
        StopPlaying(game);
    }

    private void StopPlaying(SyncedGame game)
    {
        // A message about the save may make the player start the game again, in order to go on with the save that it mentions.
        if (game.IsShowingSaveMessage && random.Next(2) == 0)
        {
            Restart(game.Computer);
            return;
        }
        switch (random.Next(4))
        {
            case 0:
                EndGame(game, isClosed: true);
                break;
            case 1:
                // The game stays open, but it is paused.
                game.LeaveWindow();
                Print($"{GetName(game.Computer)} is left");
                break;
            default:
                // The window stays open and active.
                break;
        }
    }

    /// <summary>The player restarts the game to go on with the save that is now the main file. Checks that the game loads everything in it.</summary>
    private void Restart(int computer)
    {
        var wanted = Array.Find(contents.GetFiles(folders[computer]), static file => file.Name == SaveName).Content;
        foreach (var game in games.Where(game => game.Computer == computer).ToArray()) EndGame(game, isClosed: true);
        var loaded = Start(computer).PlayedBits;
        // A damaged main file can't be loaded. Any other save is right if it contains everything that is in the main file.
        if (wanted is not { IsIntact: true } || loaded.Includes(wanted.PlayedBits)) return;
        refusedSaves.Add($"{GetName(computer)} was started again to play {wanted.PlayedBits:x} and got {loaded:x}");
        Print($"REFUSED: {refusedSaves[^1]}");
    }

    /// <summary>Closes or kills a game. Counts it if other files contained hours that its save lacked, but no message told the player about them.</summary>
    private void EndGame(SyncedGame game, bool isClosed)
    {
        Print($"{GetName(game.Computer)} is {(isClosed ? "closed" : "killed")} with {game.PlayedBits:x}");
        if (isClosed) game.Close();
        games.Remove(game);
        if (game.HasShownSaveMessage)
        {
            NoteHoursToldToPlayer(game.Computer);
            return;
        }
        // The game shows its messages only to a player who does something.
        if (!game.HasBeenUsed) return;
        // Find the files with hours that the loaded save lacked, and that no message has mentioned.
        var untold = filesWithMissingHours[game].Where(file => !hourBitsToldToPlayer.Any(told => told.Includes(file.Hours))).ToArray();
        if (untold.Length == 0) return;
        if (Array.Exists(untold, static file => file.Name == SaveName + ".bak")) untoldInBackupCount++;
        else untoldInKeptSaveCount++;
        Print($"UNTOLD: {string.Join(", ", untold.Select(static file => $"{file.Name[SaveName.Length..]} {file.Hours:x}"))}");
    }

    /// <summary>Call this when the player has read a message about the files in a folder.</summary>
    private void NoteHoursToldToPlayer(int computer) =>
        hourBitsToldToPlayer.UnionWith(contents.GetFiles(folders[computer])
            .Where(static file => file.Content.IsIntact).Select(file => file.Content.PlayedBits & allHourBits));

    private void Print(string what)
    {
        if (!isVerbose) return;
        Console.WriteLine($"{clock.UtcNow:ddd HH:mm:ss} {what}");
        // Print only the end of each file name, because all begin in the same way.
        foreach (var folder in folders)
        {
            var files = contents.GetFiles(folder)
                .Select(static file => $"{file.Name[SaveName.Length..]} {(file.Content.IsIntact ? $"{file.Content.PlayedBits:x}" : "damaged")}");
            Console.WriteLine($"        {Path.GetFileName(folder)}: {string.Join(", ", files)}");
        }
    }

    private string GetName(int computer) => Path.GetFileName(folders[computer]);
}
