using System.Numerics;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// Simulates what one player does at two or three computers whose save folders are synchronised by a <see cref="SimulatedSyncTool"/>. Each save
/// shows which hours were played in it, by the bits that <see cref="SaveContent"/> explains. The output shows these bits as a hexadecimal number.
/// </summary>
internal sealed partial class SaveSyncSimulation
{
    private const int EventsPerSimulation = 50;
    private const string SaveName = UserDataManager.SaveFileName, ConflictSuffix = ".conflict-", PlayerCopySuffix = ".mine";

    private readonly int seed;
    private readonly bool isVerbose;
    private readonly Random random;
    private readonly string rootFolder;
    private readonly string[] folders;
    private readonly SaveContentCache contentCache = new();
    private readonly SimulatedSyncTool syncTool;
    private readonly DrivenClockSource clock = new();
    private readonly List<SimulatedGame> games = [];
    /// <summary>For each hour that was played: the set of all hours that the save contained afterwards.</summary>
    private readonly List<BigInteger> savedHourLongSessionBits = [];

    /// <summary>For each file about which the player has read a message: the hours in it.</summary>
    private readonly HashSet<BigInteger> mentionedHourLongSessionBits = [];

    /// <summary>For each game, the files with hours that were missing in the save that it loaded.</summary>
    private readonly Dictionary<SimulatedGame, (string Name, BigInteger Hours)[]> filesWithMissingHoursByGame = [];
    // These are explained at SaveSyncResult.
    private readonly List<string> progressLossMessages = [], refusedSaveMessages = [];
    private int emptiedSaveCount, gamesSilentAboutBackup, gamesSilentAboutExtraSaves;
    /// <summary>The bits of all sessions that were hours of playing. They must not get lost. All others are short fights, which may.</summary>
    private BigInteger allHourLongSessionBits;
    private int nextSessionNumber;
    private int renamedFileCount;

    public SaveSyncSimulation(int seed, bool isVerbose)
    {
        (this.seed, this.isVerbose, random) = (seed, isVerbose, new Random(seed));
        // Use the memory file system if there is one, because each write waits for the disk.
        rootFolder = Path.Combine(Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"lampwarren-{Environment.ProcessId}-{seed}");
        // Each computer has one folder: A, B and sometimes C.
        folders = [.. Enumerable.Range(0, random.Next(2, 4)).Select(i => Directory.CreateDirectory(Path.Combine(rootFolder, "ABC"[i..(i + 1)])).FullName)];
        var kind = random.Next(4) switch { 0 => SyncKind.KeepsNewestAfterConflict, 1 => SyncKind.AlwaysCopiesNewest, _ => SyncKind.KeepsBothAfterConflict };
        syncTool = new SimulatedSyncTool(folders, contentCache, kind, random);
    }

    public SaveSyncResult Run()
    {
        StaticFieldReset.RunAll();
        Clock.SetSource(clock);
        for (var i = 0; i < EventsPerSimulation; i++) DoRandomEvent();
        syncTool.FinishHalfCopiedFiles();
        foreach (var game in games.ToArray()) CloseOrKillGame(game, isClosed: true);
        // Each set of hours that a save has ever contained must still be in one of the remaining files.
        var files = folders.SelectMany(contentCache.GetFiles).Select(static file => file.Content).Where(static content => content.IsIntact).ToArray();
        var lostHourSets = savedHourLongSessionBits.Where(hours => !Array.Exists(files, file => file.ContainsSessions(hours))).ToArray();
        foreach (var hours in lostHourSets) Print($"Gone: {hours:x}");
        // Count the hours that even the best remaining file lacks.
        var mostLostHours = lostHourSets.Select(hours => files.Min(file => file.PlayedSessionBits.CountSessionsOnlyInOther(hours))).DefaultIfEmpty().Max();
        var mostFiles = folders.Max(static folder => Directory.GetFiles(folder).Length);
        Directory.Delete(rootFolder, recursive: true);
        return new SaveSyncResult(
            seed, syncTool.Kind, [.. progressLossMessages], [.. refusedSaveMessages], emptiedSaveCount, LostHourCount: mostLostHours,
            gamesSilentAboutBackup, gamesSilentAboutExtraSaves, syncTool.HasOverwrittenProgress, FileCount: mostFiles);
    }

    private void DoRandomEvent()
    {
        var computerIndex = random.Next(folders.Length);
        var gamesHere = games.Where(game => game.ComputerIndex == computerIndex).ToArray();
        var game = gamesHere.Length > 0 ? gamesHere[random.Next(gamesHere.Length)] : null;
        switch (random.Next(24))
        {
            case < 6:
                SynchroniseWithOtherComputer(computerIndex);
                break;
            case 6:
                syncTool.FinishHalfCopiedFiles();
                syncTool.RestoreRandomDeletedFile(computerIndex);
                Print($"{GetFolderName(computerIndex)} gets a deleted file back");
                break;
            case 7 or 8:
                RenameOrCopySaveFilesAtRandom(computerIndex);
                break;
            case 9 when game != null:
                CloseOrKillGame(game, isClosed: true);
                break;
            case 10 when game != null:
                CloseOrKillGame(game, isClosed: false);
                break;
            case 11 when game is { IsPaused: false }:
                Print($"{GetFolderName(computerIndex)} fights alone");
                game.AddPlayedSession(nextSessionNumber++);
                PassSeconds(seconds: 20, game, game.LetHeroFightAlone);
                break;
            case 12 or 13:
                Print($"{GetFolderName(computerIndex)}: nobody touches anything for hours");
                PassSeconds(60);
                clock.Advance(random.Next(1, 5) * 3600);
                PassSeconds(10);
                break;
            case 14 or 15 or 16:
                game ??= StartGame(computerIndex);
                game.SwitchBackToGame();
                var seconds = random.Next(1, 25) * SimulatedGame.SecondsBetweenAutosaves;
                var strolls = random.Next(3) > 0;
                Print($"{GetFolderName(computerIndex)}: {(strolls ? "strolls" : "looks into the bag")} for {seconds} seconds");
                PassSeconds(seconds, game, strolls ? game.MoveHero : game.RecordInputAndAutosave);
                LeaveOrCloseGameAtRandom(game);
                break;
            // The player starts a game without playing. Two open games in one folder are rare.
            case 17 when game == null || random.Next(4) == 0:
                StartGame(computerIndex);
                break;
            default:
                PlayAnHour(game ?? StartGame(computerIndex));
                break;
        }
    }

    /// <summary>Lets time pass for all open games. The synchronisation tool may copy files at any moment.</summary>
    /// <param name="playedGame">The game in which the player does something; null for none.</param>
    /// <param name="playerAction">What the player does there, every five seconds. This also saves the game.</param>
    private void PassSeconds(int seconds, SimulatedGame? playedGame = null, Action? playerAction = null)
    {
        for (; seconds > 0; seconds -= SimulatedGame.SecondsBetweenAutosaves)
        {
            clock.Advance(SimulatedGame.SecondsBetweenAutosaves);
            playerAction?.Invoke();
            foreach (var game in games)
            {
                // Nothing happens in the other games, so it is enough if they write at every third step.
                var isThirdStep = seconds % (3 * SimulatedGame.SecondsBetweenAutosaves) == 0;
                if (game != playedGame && !game.IsPaused && isThirdStep) game.Autosave();
                if (game.IsShowingSaveMessage) RecordFilesMentionedToPlayer(game.ComputerIndex);
            }
            if (random.Next(4) == 0) syncTool.FinishHalfCopiedFiles();
            if (random.Next(40) == 0) SynchroniseWithOtherComputer(random.Next(folders.Length));
        }
    }

    private void SynchroniseWithOtherComputer(int computerIndex)
    {
        syncTool.SynchroniseFolders(computerIndex, (computerIndex + random.Next(1, folders.Length)) % folders.Length);
        Print($"{GetFolderName(computerIndex)} exchanges files");
    }

    private SimulatedGame StartGame(int computerIndex)
    {
        var game = new SimulatedGame(computerIndex, folders[computerIndex], contentCache, clock, ReportFault);
        game.Start();
        var loadedSessions = game.PlayedSessionBits;
        // The game must tell the player about files with hours that the loaded save lacks. CloseOrKillGame checks that. Short fights don't count,
        // nor do copies that the player or the tool has made.
        var filesOfGames = contentCache.GetFiles(folders[computerIndex])
            .Where(static file => !file.Name.Contains(ConflictSuffix) && !file.Name.Contains(PlayerCopySuffix) && file.Content.IsIntact);
        filesWithMissingHoursByGame[game] = [.. filesOfGames.Select(file => (file.Name, Hours: file.Content.PlayedSessionBits & allHourLongSessionBits))
            .Where(file => !loadedSessions.IncludesSessions(file.Hours))];
        games.Add(game);
        Print($"{GetFolderName(computerIndex)} starts with {loadedSessions:x}");
        return game;

        void ReportFault(string call, string file, SaveContent? content)
        {
            if (content == null)
            {
                emptiedSaveCount++;
                Print($"EMPTY: killed in {call}, {GetFolderName(computerIndex)} would begin anew");
                return;
            }
            var hasLostHours = !(content.PlayedSessionBits & allHourLongSessionBits).IsZero;
            progressLossMessages.Add($"{call} of {GetFolderName(computerIndex)} lost {(hasLostHours ? "hours" : "a moment")} in {file}");
            Print($"FAULT: {progressLossMessages[^1]}: {content.PlayedSessionBits:x}");
        }
    }

    /// <summary>The player plays for an hour. It is a session with a number, whose bit shows later which files contain the hour.</summary>
    private void PlayAnHour(SimulatedGame game)
    {
        game.SwitchBackToGame();
        // In a new game the choice is always 0, because the hero must break a wall first.
        var choice = random.Next(game.PlayedSessionBits.IsZero ? 1 : 5);
        Action action = choice switch { 1 => game.BuySomething, 2 => game.MoveHero, _ => game.BreakWall };
        var sessionNumber = nextSessionNumber++;
        allHourLongSessionBits |= BigInteger.One << sessionNumber;
        game.AddPlayedSession(sessionNumber);
        // Walking alone is no progress.
        if (action == game.MoveHero) game.SolvePuzzle(sessionNumber);
        // Only play the beginning and the end of the hour, to save time.
        PassSeconds(seconds: 90, game, action);
        clock.Advance(3000);
        PassSeconds(seconds: 10, game, action);
        savedHourLongSessionBits.Add(game.PlayedSessionBits & allHourLongSessionBits);
        Print($"{GetFolderName(game.ComputerIndex)} plays an hour: {game.PlayedSessionBits:x}");
        LeaveOrCloseGameAtRandom(game);
    }

    private void LeaveOrCloseGameAtRandom(SimulatedGame game)
    {
        // A message about the save may make the player start the game again, in order to go on with the save that it mentions.
        if (game.IsShowingSaveMessage && random.Next(2) == 0)
        {
            RestartGame(game.ComputerIndex);
            return;
        }
        // Half of the time, the game stays open in the active window.
        var choice = random.Next(4);
        if (choice == 0) CloseOrKillGame(game, isClosed: true);
        if (choice != 1) return;
        game.SwitchToOtherWindow();
        Print($"{GetFolderName(game.ComputerIndex)} is left");
    }

    /// <summary>The player restarts the game to go on with the main file. Checks that the game loads everything that was played in it.</summary>
    private void RestartGame(int computerIndex)
    {
        var mainContent = Array.Find(contentCache.GetFiles(folders[computerIndex]), static file => file.Name == SaveName).Content;
        foreach (var game in games.Where(game => game.ComputerIndex == computerIndex).ToArray()) CloseOrKillGame(game, isClosed: true);
        var loadedSessions = StartGame(computerIndex).PlayedSessionBits;
        // A damaged main file can't be loaded. The game may load another file if that contains the same sessions, or more.
        if (mainContent is not { IsIntact: true } || loadedSessions.IncludesSessions(mainContent.PlayedSessionBits)) return;
        refusedSaveMessages.Add($"{GetFolderName(computerIndex)} was started again to play {mainContent.PlayedSessionBits:x} and got {loadedSessions:x}");
        Print($"REFUSED: {refusedSaveMessages[^1]}");
    }

    /// <summary>Closes or kills a game. Counts it if other files contained hours that its save lacked, but no message mentioned them to the player.</summary>
    private void CloseOrKillGame(SimulatedGame game, bool isClosed)
    {
        Print($"{GetFolderName(game.ComputerIndex)} is {(isClosed ? "closed" : "killed")} with {game.PlayedSessionBits:x}");
        if (isClosed) game.SaveAndClose();
        games.Remove(game);
        if (game.HasShownSaveMessage)
        {
            RecordFilesMentionedToPlayer(game.ComputerIndex);
            return;
        }
        // The game shows its messages only to a player who does something.
        if (!game.HasPlayerActedSinceStart) return;
        var unmentionedFiles = filesWithMissingHoursByGame[game]
            .Where(file => !mentionedHourLongSessionBits.Any(mentionedHours => mentionedHours.IncludesSessions(file.Hours))).ToArray();
        if (unmentionedFiles.Length == 0) return;
        if (Array.Exists(unmentionedFiles, static file => file.Name == SaveName + ".bak")) gamesSilentAboutBackup++;
        else gamesSilentAboutExtraSaves++;
        Print($"UNTOLD: {string.Join(", ", unmentionedFiles.Select(static file => $"{file.Name[SaveName.Length..]} {file.Hours:x}"))}");
    }

    /// <summary>Call this when the player has read a message about the files in a folder.</summary>
    private void RecordFilesMentionedToPlayer(int computerIndex) =>
        mentionedHourLongSessionBits.UnionWith(contentCache.GetFiles(folders[computerIndex])
            .Where(static file => file.Content.IsIntact).Select(file => file.Content.PlayedSessionBits & allHourLongSessionBits));

    private void Print(string what)
    {
        if (!isVerbose) return;
        Console.WriteLine($"{clock.UtcNow:ddd HH:mm:ss} {what}");
        // Print only the end of each file name, because all begin in the same way.
        foreach (var folder in folders)
        {
            var files = contentCache.GetFiles(folder)
                .Select(static file => $"{file.Name[SaveName.Length..]} {(file.Content.IsIntact ? $"{file.Content.PlayedSessionBits:x}" : "damaged")}");
            Console.WriteLine($"        {Path.GetFileName(folder)}: {string.Join(", ", files)}");
        }
    }

    private string GetFolderName(int computerIndex) => Path.GetFileName(folders[computerIndex]);
}
