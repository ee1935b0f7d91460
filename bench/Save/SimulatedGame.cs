using System.Numerics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// One open game, and what its player does there. Several games share the static fields of this process, so before each call a game sets its
/// save folder and the time of its player's last input. After the call, every state that the
/// folder had meanwhile is checked, as if the computer had crashed then.
/// </summary>
/// <param name="reportFault">
/// Called with the name of the call, a file and its content, when this game has lost a save that it didn't write itself. Called without a
/// content when a game that was killed at that moment would begin a new save, though there was one.
/// </param>
internal sealed class SimulatedGame(
    int computerIndex, string folder, SaveContentCache contentCache, DrivenClockSource clock, Action<string, string, SaveContent?> reportFault)
{
    public const int SecondsBetweenAutosaves = 5;

    private readonly UserDataManager saveManager = new();
    private readonly HashSet<SaveContent> savesWrittenByThisGame = [];
    private DateTime lastInputTime;

    /// <summary>Index of the computer on which the game runs.</summary>
    public int ComputerIndex => computerIndex;

    public bool IsPaused { get; private set; }

    public bool IsShowingSaveMessage { get; private set; }

    public bool HasShownSaveMessage { get; private set; }

    public bool HasPlayerActedSinceStart { get; private set; }

    /// <summary>Number of calls that wrote a new file.</summary>
    public int WriteCount { get; private set; }

    public BigInteger PlayedSessionBits => SaveContent.GetSessionBits(saveManager.Data);

    public void Start()
    {
        lastInputTime = clock.UtcNow;
        CallAndCheckSaves("Load", () => saveManager.Load());
    }

    public void Autosave()
    {
        // The message that was shown at the last write has been read by now.
        if (IsShowingSaveMessage) saveManager.MarkMessageAsRead();
        CallAndCheckSaves("SaveOnWorkerThread", saveManager.SaveOnWorkerThread);
        // A message is shown only while the player is there.
        IsShowingSaveMessage = saveManager.UnreadMessages.Count > 0 && clock.UtcNow - lastInputTime < TimeSpan.FromSeconds(30);
        HasShownSaveMessage |= IsShowingSaveMessage;
    }

    /// <summary>The player is there, but changes nothing.</summary>
    public void RecordInputAndAutosave()
    {
        RecordPlayerInput();
        Autosave();
    }

    public void MoveHero()
    {
        saveManager.Data.Cave.HasHero = true;
        saveManager.Data.Cave.HeroX++;
        RecordInputAndAutosave();
    }

    public void BreakWall()
    {
        saveManager.Data.Cave.Broken++;
        MoveHero();
    }

    /// <param name="puzzleNumber">Each number stands for another puzzle, and also decides its kind.</param>
    public void SolvePuzzle(int puzzleNumber)
    {
        var cave = saveManager.Data.Cave;
        List<string>[] solvedByKind = [cave.Done, cave.AltarDone, cave.FrostAwake, cave.ShrineAwake];
        solvedByKind[puzzleNumber % solvedByKind.Length].Add($"{puzzleNumber}");
        RecordInputAndAutosave();
    }

    /// <summary>The player buys something. The game saves at once, but shows no message about the save, because a screen is open.</summary>
    public void BuySomething()
    {
        RecordPlayerInput();
        saveManager.Data.Currency.Gold++;
        CallAndCheckSaves("SaveTogether", () => saveManager.SaveTogether(saveManager.Save));
    }

    public void LetHeroFightAlone()
    {
        saveManager.Data.Cave.Kills++;
        Autosave();
    }

    public void AddPlayedSession(int sessionNumber) => SaveContent.AddPlayedSession(saveManager.Data, sessionNumber);

    public void SwitchToOtherWindow()
    {
        if (!IsPaused) CallAndCheckSaves("Rest", saveManager.OnPlayerLeftWindow);
        IsPaused = true;
    }

    public void SwitchBackToGame()
    {
        RecordPlayerInput();
        // After a pause, the game saves in its first frame.
        if (IsPaused) Autosave();
        IsPaused = false;
    }

    public void SaveAndClose() => CallAndCheckSaves("SaveChanges", () =>
    {
        saveManager.PrepareLastWrite();
        saveManager.SaveIfChanged();
    });

    private void RecordPlayerInput()
    {
        lastInputTime = clock.UtcNow;
        HasPlayerActedSinceStart = true;
    }

    /// <summary>Calls a method of the save manager, and checks that no save would be lost if the computer crashed at any moment of the call.</summary>
    private void CallAndCheckSaves(string callName, Action call)
    {
        UserDataManager.SaveDirectory = folder;
        Input.LastActivityTime = lastInputTime;
        var before = contentCache.GetFiles(folder);
        FolderWatcher.StartWatching(folder);
        call();
        BackgroundTasks.WaitForAll();
        saveManager.FinishWriting();
        contentCache.ForgetFolder(folder);
        var after = contentCache.GetFiles(folder);
        if (before.SequenceEqual(after)) return;
        var newContents = after.Select(static file => file.Content).Except(before.Select(static file => file.Content)).ToArray();
        if (newContents.Length > 0) WriteCount++;
        savesWrittenByThisGame.UnionWith(newContents);
        CheckFolderStates(callName, before, FolderWatcher.GetFilesAfterEachChange(before, after));
    }

    private void CheckFolderStates(string callName, SavedFile[] before, List<SavedFile[]> folderStates)
    {
        foreach (var (file, content) in before)
        {
            // The game may replace the saves that it wrote itself, but must not lose any other.
            if (savesWrittenByThisGame.Contains(content)) continue;
            if (folderStates.Exists(files => !IsContainedInAnyFile(files, content))) reportFault(callName, file, content);
        }
        // If a save could be loaded before the call, the next start must find one in each of these states, too. Starting a game takes long, so
        // only try it where neither the main file nor the backup can be loaded.
        var hasLostAllSaves = HasLoadableMainFileOrBackup(before)
            && folderStates.Exists(files => !HasLoadableMainFileOrBackup(files) && WouldNextStartBeginNewSave(files));
        if (hasLostAllSaves) reportFault(callName, "", null);
    }

    /// <summary>Returns whether some file contains everything that was played in this content. Damaged files needn't be kept.</summary>
    private static bool IsContainedInAnyFile(SavedFile[] files, SaveContent content)
    {
        if (!content.IsIntact) return true;
        // A different save may contain the same progress. It doesn't count in a temporary file, because the next write replaces that.
        return Array.Exists(files, file => file.Content == content || file.Content.ContainsSessions(content.PlayedSessionBits) && !file.Name.EndsWith(".tmp"));
    }

    private bool HasLoadableMainFileOrBackup(SavedFile[] files) =>
        Array.Exists(files, file => file.Name is UserDataManager.SaveFileName or UserDataManager.SaveFileName + ".bak"
                && (savesWrittenByThisGame.Contains(file.Content) || file.Content.IsIntact));

    /// <summary>Returns whether a game that is started with only these files would begin a new save.</summary>
    private bool WouldNextStartBeginNewSave(SavedFile[] files)
    {
        var copyOfFolder = Directory.CreateDirectory(folder + "-killed").FullName;
        foreach (var (name, content) in files) File.WriteAllBytes(Path.Combine(copyOfFolder, name), content.Bytes);
        UserDataManager.SaveDirectory = copyOfFolder;
        var nextGame = new UserDataManager();
        nextGame.Load();
        BackgroundTasks.WaitForAll();
        UserDataManager.SaveDirectory = folder;
        Directory.Delete(copyOfFolder, recursive: true);
        return nextGame.IsNewData;
    }
}
