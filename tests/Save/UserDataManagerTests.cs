using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Save;

/// <summary>
/// Tests the files of the save: the main file, its backup (.bak), the file being written (.tmp), damaged files (.crack), and extra saves (.held).
/// The player may still want an extra save, because it contains progress that the main file lacks. SaveFolder explains when the game creates one.
///
/// A tool may synchronise the folder with other computers where the player has the same game. It replaces the main file by a save from there.
/// The camp's level (Lv) and the number of broken walls (Broken) only tell the saves apart.
/// </summary>
public sealed class UserDataManagerTests : GameTest
{
    /// <summary>The camp's level in the two files that WriteMainFileAndBackup writes.</summary>
    private const int CampLvInMainFile = 3, CampLvInBackup = 2;
    private const int BrokenWallsInOtherSave = 500;

    private readonly TestFolder folder = new();
    private readonly List<string> log = [];
    private readonly string mainFilePath;

    public UserDataManagerTests()
    {
        mainFilePath = folder.GetFilePath("saves/SaveData.dat");
        Log.MessageWritten += OnLogged;
        RestartGame();
    }

    private static UserDataManager Manager => UserDataManager.Instance;

    public override void Dispose()
    {
        base.Dispose();
        Log.MessageWritten -= OnLogged;
        folder.Dispose();
    }

    [Fact]
    public void TheFirstStartWritesANewSaveAndTheNextStartReadsIt()
    {
        Manager.Load();
        Assert.True(Manager.IsNewData);
        Assert.Contains("[UserDataManager] 세이브가 없어 신규 데이터를 생성했습니다.", log); // "There was no save, so a new one was created."
        Assert.Equal(1, ReadSave().Common.SaveCount);

        RestartGame();
        Manager.Load();
        Assert.False(Manager.IsNewData);
        Assert.Contains("[UserDataManager] 세이브 로드 완료. 마지막 저장: 2026-01-05 12:00:00Z", log); // "The save was loaded. Last write: …"
    }

    [Fact]
    public void OrdinarySavesAreWrittenAtMostEveryThreeSeconds()
    {
        Manager.Load();
        // Load has just written a new save. The next write must come at least three seconds later, so the first call of Save writes nothing.
        ClockSource.Advance(2.9);
        Manager.Data.Camp.Lv = 2;
        Manager.Save();
        Assert.Equal(1, ReadSave().Camp.Lv);
        ClockSource.Advance(0.1);
        Manager.Save();
        Assert.Equal(2, ReadSave().Camp.Lv);
        // Everything is written, so this does nothing.
        Manager.SaveIfDirty();
        Assert.Equal(2, ReadSave().Common.SaveCount);
    }

    [Fact]
    public void NothingIsWrittenWhileTheNoSaveCheatIsOn()
    {
        Manager.Load();
        CheatFlags.NoSave = true;
        Manager.Data.Camp.Lv = 9;
        Manager.Save();
        Manager.SaveImmediate();
        Manager.SaveOnWorkerThread();
        Assert.Equal(1, ReadSave().Camp.Lv);
        Assert.Equal(1, Manager.Data.Common.SaveCount);
        CheatFlags.NoSave = false;
        // The calls above have cleared the mark for unsaved changes, so this writes nothing.
        Manager.SaveIfDirty();
        Assert.Equal(1, ReadSave().Camp.Lv);
        Manager.SaveImmediate();
        Assert.Equal(9, ReadSave().Camp.Lv);
    }

    [Theory]
    [InlineData("garbage")]
    [InlineData("null")]
    [InlineData("{\"Camp\":")]
    public void WhenTheSaveIsDamagedItsBackupIsLoadedAndTheDamagedFileNeverBecomesTheBackup(string content)
    {
        WriteMainFileAndBackup();
        File.WriteAllBytes(mainFilePath, content == "garbage" ? new byte[50] : SaveFile.Encode(content));
        var damaged = File.ReadAllBytes(mainFilePath);

        RestartGame();
        Manager.Load();
        Assert.Equal(CampLvInBackup, Manager.Data.Camp.Lv);
        Assert.False(Manager.IsNewData);
        Assert.False(File.Exists(mainFilePath + ".crack_1"));

        // Only the first write renames the damaged file. It keeps the backup.
        Manager.Data.Camp.Lv = 4;
        Manager.SaveImmediate();
        Assert.Equal((4, CampLvInBackup), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
        Assert.Equal(damaged, File.ReadAllBytes(mainFilePath + ".crack_1"));
        // The second write turns the file of the first write into the backup.
        Manager.SaveImmediate();
        Assert.Equal(4, ReadSave(".bak").Camp.Lv);
    }

    [Fact]
    public void WhenBothFilesAreDamagedBothAreKeptAndThePlayerIsTold()
    {
        WriteMainFileAndBackup();
        File.WriteAllText(mainFilePath, "main");
        File.WriteAllText(mainFilePath + ".bak", "backup");
        RestartGame();
        Manager.Load();
        Assert.True(Manager.IsNewData);
        // The new game was written at once. The next write turns that file into the backup. The damaged files must survive both writes.
        Assert.Equal(1, ReadSave().Common.SaveCount);
        Manager.SaveImmediate();
        Assert.Equal(("main", "backup"), (File.ReadAllText(mainFilePath + ".crack_1"), File.ReadAllText(mainFilePath + ".bak.crack_1")));
        Assert.Equal(["save_unreadable"], Manager.UnreadMessages);
        Assert.Contains(log, static line => line.StartsWith("[UserDataManager] 'SaveData.dat.bak' 검증 실패: ")); // "Verification failed"
        ExpectedLoggedErrorCount = 1;
    }

    [Theory]
    [InlineData(false, true, CampLvInMainFile)]
    [InlineData(true, true, CampLvInMainFile)]
    [InlineData(true, false, CampLvInBackup)]
    public void AfterAnInterruptedWriteASaveIsLoaded(bool isNewFileComplete, bool hasMainFile, int expectedLv)
    {
        WriteMainFileAndBackup();
        // The write was interrupted before the new file (.tmp) became the main file. The old main file may have been renamed already, to make room for it.
        File.WriteAllBytes(mainFilePath + ".tmp", isNewFileComplete ? File.ReadAllBytes(mainFilePath) : new byte[7]);
        if (!hasMainFile) File.Delete(mainFilePath);
        RestartGame();
        Manager.Load();
        Assert.Equal(expectedLv, Manager.Data.Camp.Lv);
        Assert.False(Manager.IsNewData);
        Manager.SaveImmediate();
        Assert.Equal(expectedLv, ReadSave().Camp.Lv);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
    [InlineData(true, 0.9)]
    public void AFailedWriteIsTriedAgainAndThePlayerIsToldAfterASecond(bool inBackground, double seconds)
    {
        WriteMainFileAndBackup();
        Manager.Data.Camp.Lv = 5;
        // Put a file in the place of the save folder, so that nothing can be written.
        var away = folder.GetFilePath("away");
        Directory.Move(UserDataManager.SaveDirectory, away);
        File.WriteAllText(UserDataManager.SaveDirectory, "");
        if (inBackground) Manager.SaveOnWorkerThread();
        Manager.SaveImmediate();
        Assert.Empty(Manager.UnreadMessages);
        ClockSource.Advance(seconds);
        Manager.SaveImmediate();
        var isPlayerTold = seconds >= 1;
        Assert.Equal(isPlayerTold ? ["save_fails"] : [], Manager.UnreadMessages);
        Assert.Contains(log, line => line.StartsWith("[UserDataManager] 저장 실패: System.")); // "Saving failed"
        // SaveImmediate has logged two errors, and SaveOnWorkerThread one more if it was called.
        ExpectedLoggedErrorCount = inBackground ? 3 : 2;

        File.Delete(UserDataManager.SaveDirectory);
        Directory.Move(away, UserDataManager.SaveDirectory);
        // The old save is still there. The next call replaces it.
        Assert.Equal(CampLvInMainFile, ReadSave().Camp.Lv);
        Manager.SaveIfDirty();
        Assert.Equal(5, ReadSave().Camp.Lv);
        Assert.Equal(isPlayerTold ? ["save_fails", "save_works"] : [], Manager.UnreadMessages);
    }

    [Fact]
    public void AFailureOfLessThanASecondIsNotReportedEvenIfItIsNoticedLate()
    {
        Manager.Load();
        using (LockFile(".tmp"))
        {
            // Both writes fail. The second one runs in the background, so the game notices its failure only at the next call.
            Manager.SaveImmediate();
            Manager.SaveOnWorkerThread();
            BackgroundTasks.WaitForAll();
        }
        // The next call comes 1.5 seconds later. But then the file is free again, so the player needn't know.
        ClockSource.Advance(1.5);
        Manager.SaveOnWorkerThread();
        Manager.SaveIfDirty();
        Assert.Empty(Manager.UnreadMessages);
        ExpectedLoggedErrorCount = 2;
    }

    /// <summary>
    /// At each start, another program has locked both files of the save, so that the game begins a new one. The old save must come back as soon as it can
    /// be read again, and the new one must be kept if it contains any progress.
    /// </summary>
    [Fact]
    public void ASaveThatIsLockedAtTheStartIsNeverLost()
    {
        WriteMainFileAndBackup();
        // Each of these makes the new game worth keeping: a broken wall, a killed monster, or a watched ad.
        Action<UserData>[] progress = [static save => save.Cave.Broken = 1, static save => save.Cave.Kills = 1, static save => save.Log.AdsCount = 1];
        for (var start = 0; start < progress.Length; start++)
        {
            StartWhileSavesAreLocked();
            // Nothing worth keeping has happened. So the old save stays the main file, and the next start would load it.
            PlayOverAMinute(wallsBrokenPerSave: 0);
            Assert.Equal(["save_unreadable", "save_came"], Manager.UnreadMessages);
            if (start == 0) Assert.Equal((CampLvInMainFile, CampLvInBackup), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
            Manager.UnreadMessages.Clear();
            PlayOverAMinute(wallsBrokenPerSave: 0);

            // Now the new game becomes the main file, even though its first write fails. The old save is kept as an extra save.
            progress[start](Manager.Data);
            using (LockFile(".tmp"))
            {
                Manager.SaveOnWorkerThread();
                BackgroundTasks.WaitForAll();
            }
            Manager.SaveImmediate();
            Assert.Equal(1, ReadSave().Camp.Lv);
            Assert.Equal(["save_kept"], Manager.UnreadMessages);
        }
        // The extra saves are the first two new games (level 1) and the old save. The backup of the old save had no progress of its own.
        Assert.Equal([1, 1, CampLvInMainFile], ReadExtraSaves().Select(static data => data.Camp.Lv).Order());
        // At each start, an error tells that the save couldn't be read, and another one that the write has failed.
        ExpectedLoggedErrorCount = 2 * progress.Length;

        void StartWhileSavesAreLocked()
        {
            RestartGame();
            using (LockFile(""))
            using (LockFile(".bak"))
            {
                // At first the game waits. Then it gives up and begins a new save.
                Assert.False(Manager.Load(canWait: true));
                Assert.False(Manager.IsLoaded);
                Manager.Load();
            }
        }
    }

    /// <summary>While the player plays here, saves of two other computers (b and c) replace the main file again and again.</summary>
    [Fact]
    public void WhilePlayingTheMainFileStaysOursAndTheLastSaveOfEachOtherComputerIsKept()
    {
        WriteMainFileAndBackup();
        PlayOverAMinute();
        // The number of broken walls tells the arriving saves apart.
        const int FirstSaveOfB = 500, LastSaveOfB = 502, OnlySaveOfC = 7;
        foreach (var (computer, walls) in new[] { ("b", FirstSaveOfB), ("b", 501), ("c", OnlySaveOfC), ("b", LastSaveOfB) })
        {
            ReceiveSaveFromOtherComputer(computer, walls);
            foreach (var lv in (int[])[4, 5])
            {
                Manager.Data.Camp.Lv = lv;
                Manager.Data.Cave.Broken++;
                Manager.SaveImmediate();
            }
            // After two writes, both the main file and the backup are ours again.
            Assert.Equal((5, 4), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
            // Only the first save that arrives brings a message.
            Assert.Equal(walls == FirstSaveOfB ? ["save_kept"] : [], Manager.UnreadMessages);
            Manager.UnreadMessages.Clear();
        }
        Assert.Equal([OnlySaveOfC, LastSaveOfB], ReadExtraSaves().Select(static data => data.Cave.Broken).Order());
    }

    /// <summary>The player continues on another computer. The next start must load the save from there, whatever this game does meanwhile.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("woken")]
    [InlineData("fights alone")]
    [InlineData("new")]
    [InlineData("only opened")]
    [InlineData("strolls")]
    [InlineData("told, then closed")]
    [InlineData("told, then at the forge")]
    public void AGameLeftOpenDoesNotReplaceTheSaveOfAnotherComputer(string openGameSituation)
    {
        // "new": there was no save before. "only opened": nothing was played. "closed": the game ends at once.
        if (openGameSituation != "new") WriteMainFileAndBackup();
        RestartGame();
        Manager.Load();
        if (openGameSituation is not ("new" or "only opened")) PlayOverAMinute();
        Manager.OnPlayerLeftWindow();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave, lastWriteBySession: Manager.Data.Common.Runs);
        switch (openGameSituation)
        {
            case "woken":
                // The computer was asleep. The player returns to the game for a moment, but doesn't play.
                Manager.SaveOnWorkerThread();
                Manager.OnPlayerLeftWindow();
                break;
            case "fights alone":
                // Nobody is there, but the hero kills monsters by himself.
                ClockSource.Advance(60);
                for (var kill = 0; kill < 3; kill++)
                {
                    Manager.Data.Cave.Kills++;
                    Manager.SaveOnWorkerThread();
                }
                break;
            case "only opened":
                for (var write = 0; write < 3; write++) Manager.SaveImmediate();
                break;
            case "strolls":
                // The player is told of the other save, and then walks around without changing anything.
                Manager.SaveOnWorkerThread();
                Manager.SaveOnWorkerThread();
                Manager.UnreadMessages.Clear();
                Manager.Data.Cave.HeroX++;
                PlayOverAMinute(wallsBrokenPerSave: 0);
                break;
            case "told, then closed":
                // The message about the other save is on the screen, but the player plays on before reading it.
                Manager.SaveOnWorkerThread();
                Manager.SaveOnWorkerThread();
                PlayOverAMinute();
                break;
            case "told, then at the forge":
                Manager.SaveOnWorkerThread();
                Manager.SaveTogether(static () => Manager.Data.Camp.Lv++);
                break;
        }
        Manager.SaveImmediate();
        Assert.Equal([openGameSituation is "fights alone" ? "save_beside" : "save_came"], Manager.UnreadMessages);
        var hasProgressOnlyHere = openGameSituation is "fights alone" || openGameSituation.StartsWith("told");
        Assert.Equal(hasProgressOnlyHere ? 1 : 0, ReadExtraSaves().Count);

        RestartGame();
        Manager.Load();
        Assert.Equal(BrokenWallsInOtherSave, Manager.Data.Cave.Broken);
    }

    [Fact]
    public void MovingTheHeroOnAnotherComputerLeavesNoExtraSaveAndNoMessage()
    {
        WriteMainFileAndBackup();
        for (var evening = 1; evening <= 3; evening++)
        {
            PlayOverAMinute();
            // The other computer goes on with this save, but only moves the hero. Then its save replaces the main file here.
            var other = ReadSave();
            other.Cave.HeroX += 100;
            other.Common.SaveCount++;
            File.WriteAllBytes(mainFilePath, SaveFile.Encode(UserDataJson.Serialize(other)));
            PlayOverAMinute();
            // The main file contains the walls that were broken here meanwhile.
            Assert.Equal(Manager.Data.Cave.Broken, ReadSave().Cave.Broken);
            AssertNextStartFindsNoOtherSave();
        }
    }

    /// <summary>On this computer, the hero only walks some steps. The other one breaks walls, but continues a save without these steps.</summary>
    [Fact]
    public void MovingTheHeroOnThisComputerLeavesNoExtraSaveAndNoMessage()
    {
        WriteMainFileAndBackup();
        for (var evening = 1; evening <= 3; evening++)
        {
            PlayOverAMinute();
            var sessionsBefore = ReadSave().Common.Runs;
            RestartGame();
            Manager.Load();
            // Save twice, so that the new position is in the backup, too.
            for (var step = 1; step <= 2; step++)
            {
                ClockSource.Advance(5);
                Input.LastActivityTime = Clock.UtcNow;
                Manager.Data.Cave.HeroX = evening + step;
                Manager.SaveImmediate();
                Assert.Equal(evening + step, ReadSave().Cave.HeroX);
            }
            // Of what happened here, the other computer's save lacks only the hero's new position. That isn't worth an extra save.
            ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave * evening, lastWriteBySession: sessionsBefore);
            AssertNextStartFindsNoOtherSave();
        }
    }

    /// <summary>If an idle game wrote its save, a tool that synchronises computers would prefer it to the save that was played elsewhere.</summary>
    [Fact]
    public void WhileNobodyPlaysNothingIsWritten()
    {
        WriteMainFileAndBackup();
        RestartGame();
        Manager.Load();
        var before = Directory.GetFiles(UserDataManager.SaveDirectory).Select(File.ReadAllBytes).ToArray();
        // The game is open, but there is no input, and nothing in the save changes.
        for (var write = 0; write < 3; write++)
        {
            ClockSource.Advance(seconds: 5);
            Manager.SaveOnWorkerThread();
        }
        Manager.OnPlayerLeftWindow();
        InGameScene.SaveIfPossible();
        Assert.Equal(before, Directory.GetFiles(UserDataManager.SaveDirectory).Select(File.ReadAllBytes));
    }

    /// <summary>The save of another computer replaces the one that was played here, which becomes an extra save.</summary>
    [Fact]
    public void ThePlayerIsToldOfAReplacedSaveAtEachStartUntilTheMessageWasRead()
    {
        WriteMainFileAndBackup();
        PlayOverAMinute();
        // Only the main file is replaced. The backup still contains what was played here, except for the last wall.
        var wallsInBackup = Manager.Data.Cave.Broken - 1;
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        AssertExtraSaveIsReportedAtTwoStarts(wallsInBackup);
    }

    /// <summary>The player reads the message about the other save, but then plays on. So the next start must show it again.</summary>
    [Fact]
    public void TheMessageAboutAReplacedSaveIsRepeatedAfterPlayingOn()
    {
        const int WallsAtMessage = 998, WallsAtEnd = 999;
        WriteMainFileAndBackup();
        PlayOverAMinute();
        Manager.OnPlayerLeftWindow();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        File.Copy(mainFilePath, mainFilePath + ".bak", overwrite: true);
        // The main file and the backup now come from the other computer. The game keeps both, because the player has left, and writes an extra save.
        Manager.Data.Cave.Broken = WallsAtMessage;
        Manager.SaveImmediate();
        Manager.MarkMessageAsRead();
        Manager.Data.Cave.Broken = WallsAtEnd;
        Manager.SaveImmediate();
        AssertExtraSaveIsReportedAtTwoStarts(WallsAtEnd);
    }

    private void AssertExtraSaveIsReportedAtTwoStarts(int brokenWallsInExtraSave)
    {
        // The player reads the message at the second start, so the third one doesn't show it again.
        for (var start = 0; start < 3; start++)
        {
            RestartGame();
            Manager.Load();
            Manager.SaveIfDirty();
            Assert.Equal(BrokenWallsInOtherSave, Manager.Data.Cave.Broken);
            Assert.Equal(start < 2 ? ["save_kept"] : [], Manager.UnreadMessages);
            if (start == 1) Manager.MarkMessageAsRead();
        }
        Assert.Contains(ReadExtraSaves(), data => data.Camp.Lv == CampLvInMainFile && data.Cave.Broken == brokenWallsInExtraSave);
    }

    /// <summary>After playing on two computers, one save is the main file, and the other one is kept as an extra save. Players can exchange them.</summary>
    [Fact]
    public void PlayersCanMakeAnExtraSaveTheMainFileWhileTheGameIsClosed()
    {
        WriteMainFileAndBackup();
        PlayOverAMinute();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        PlayUntilOtherSaveBecomesExtraSave();
        RestartGame();
        RenameExtraSaveToMainFile();
        // Nothing is loaded yet, so this must leave the files as they are.
        Manager.SaveImmediate();
        AssertNextStartLoadsOtherSave();
    }

    /// <summary>The player renames the extra save while the game is open. The game must not replace it, because the next start should load it.</summary>
    [Fact]
    public void PlayersCanMakeAnExtraSaveTheMainFileWhileTheGameIsOpen()
    {
        WriteMainFileAndBackup();
        PlayOverAMinute();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        // Three times, the player continues the game of this computer, and then changes to the other save.
        for (var time = 0; time < 3; time++)
        {
            PlayUntilOtherSaveBecomesExtraSave();
            RenameExtraSaveToMainFile();
            Manager.SaveOnWorkerThread();
            // Wait for this write. It finds the other save, and tells the player that the next start will load it.
            Manager.SaveIfDirty();
            Assert.Equal(["save_beside"], Manager.UnreadMessages);
            Manager.UnreadMessages.Clear();
        }
        Manager.SaveImmediate();
        AssertNextStartLoadsOtherSave();
    }

    [Fact]
    public void ANewGameWithProgressStaysTheMainFileWhenAnotherSaveArrives()
    {
        Manager.Load();
        PlayOverAMinute();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        Manager.Data.Camp.Lv = 2;
        Manager.SaveImmediate();
        Assert.Equal(["save_kept"], Manager.UnreadMessages);
        Assert.Equal(2, ReadSave().Camp.Lv);
    }

    [Fact]
    public void SwappingTheNamesOfTwoSavesLosesNeither()
    {
        WriteMainFileAndBackup();
        PlayOverAMinute();
        // While the player is away, the save of another computer replaces the main file. So the game writes its own save into an extra file (.held).
        Manager.OnPlayerLeftWindow();
        ReceiveSaveFromOtherComputer("b", brokenWalls: BrokenWallsInOtherSave);
        Manager.SaveImmediate();
        Manager.OnPlayerLeftWindow();
        // The player exchanges the names of the two files, so that the save that was played here is the main file again.
        SwapNames(mainFilePath, Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Single());
        // Then the player goes on with the game that is still open, and reads its messages. The other save must be kept, however often the game writes.
        for (var minute = 0; minute < 3; minute++)
        {
            Manager.UnreadMessages.Clear();
            PlayOverAMinute();
        }
        Assert.Contains(ReadExtraSaves(), static data => data.Cave.Broken == BrokenWallsInOtherSave);
    }

    [Fact]
    public void IfTheBackupCannotBeReplacedTheSaveIsStillWritten()
    {
        if (!OperatingSystem.IsLinux()) return; // Other systems don't allow such long paths.
        var folderWithLongPath = UseFolderWithVeryLongPath();
        Manager.Load();
        // This folder is in the place of the backup. It can't be renamed, because its path would be too long.
        Directory.CreateDirectory(UserDataManager.BackupPath);
        foreach (var lv in (int[])[2, 3])
        {
            Manager.Data.Camp.Lv = lv;
            Manager.SaveImmediate();
        }
        // Start the game again.
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = folderWithLongPath;
        Manager.Load();
        Assert.Equal(3, Manager.Data.Camp.Lv);
    }

    [Fact]
    public void WhileWritingFailsTheGameTriesAgainEveryThreeSeconds()
    {
        Manager.Load();
        // The last write was three seconds ago, so the next change is written at once. But another program has locked the new file, so every write fails.
        ClockSource.Advance(3);
        using (LockFile(".tmp"))
        {
            for (var change = 0; change < 20; change++)
            {
                Manager.Save();
                ClockSource.Advance(0.2);
            }
        }
        // There were only two attempts: with the first change, and three seconds later.
        ExpectedLoggedErrorCount = 2;
    }

    [Fact]
    public void ADamagedSaveThatCannotBeMovedAsideIsNotReplaced()
    {
        if (!OperatingSystem.IsLinux()) return; // Other systems don't allow such long paths.
        var folderWithLongPath = UseFolderWithVeryLongPath();
        Manager.Load();
        Manager.SaveImmediate();
        foreach (var file in (string[])[UserDataManager.SavePath, UserDataManager.BackupPath]) File.WriteAllText(file, "damaged");
        // Start the game again. It can't rename the damaged files to .crack_1, because their paths would be too long.
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = folderWithLongPath;
        Manager.Load();
        ClockSource.Advance(1);
        Manager.SaveImmediate();
        var files = Directory.GetFiles(folderWithLongPath, "SaveData.dat*").Where(static file => !file.EndsWith(".tmp"));
        Assert.Equal(["damaged", "damaged"], files.Select(File.ReadAllText));
        Assert.Equal(["save_unreadable", "save_fails"], Manager.UnreadMessages);
        // Accept any number of logged errors, because this test is only about the files and the messages to the player.
        ExpectedLoggedErrorCount = Log.ProblemCount;
    }

    [Theory]
    [InlineData("")]
    [InlineData(".bak")]
    [InlineData(".tmp")]
    public void AFolderWithTheNameOfASaveFileIsRenamed(string suffix)
    {
        WriteMainFileAndBackup();
        // A folder with a note in it is in the place of the file.
        File.Delete(mainFilePath + suffix);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(mainFilePath + suffix).FullName, "note"), "mine");
        Manager.Data.Camp.Lv = 5;
        Manager.SaveImmediate();
        Assert.Equal(5, ReadSave().Camp.Lv);
        Assert.Equal("mine", File.ReadAllText(mainFilePath + suffix + ".folder_1/note"));
    }

    [Fact]
    public void SavingDuringTheSavingEventCausesNoSecondWrite()
    {
        Manager.Load();
        // Listeners copy their state into the save before it's written, and may ask for a write themselves.
        Manager.Saving += () =>
        {
            Manager.Data.Camp.Lv++;
            Manager.SaveOnWorkerThread();
            Manager.SaveImmediate();
        };
        Manager.SaveImmediate();
        // The listener was called once. The save was written twice: as a new game, and now.
        Assert.Equal((2, 2), (ReadSave().Camp.Lv, ReadSave().Common.SaveCount));
    }

    [Fact]
    public void ASaveWaitsForTheBackgroundWriteBeforeIt()
    {
        Manager.Load();
        for (var lv = 2; lv < 60; lv += 2)
        {
            // The second write must come last, and keep the first one as the backup.
            Manager.Data.Camp.Lv = lv;
            Manager.SaveOnWorkerThread();
            Manager.Data.Camp.Lv = lv + 1;
            Manager.SaveImmediate();
            Assert.Equal((lv + 1, lv), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
        }
    }

    [Fact]
    public void ImportedTextReplacesTheSaveOnlyIfItCanBeRead()
    {
        Manager.Load();
        Manager.Data.Camp.Lv = 6;
        var text = Manager.ExportForCloud()!;
        Manager.ResetData();
        // The first text contains no save. The second one is damaged, which logs an error.
        Assert.False(Manager.ImportFromCloud("null"));
        Assert.False(Manager.ImportFromCloud("{\"Camp\":7}"));
        Assert.Equal(1, ReadSave().Camp.Lv);
        Assert.True(Manager.ImportFromCloud(text));
        Assert.Equal(6, ReadSave().Camp.Lv);
        ExpectedLoggedErrorCount = 1;
    }

    private void OnLogged(LogLevel level, string text)
    {
        log.Add(text);
        // The game may be killed right after it has moved a save aside. Even then, the next start must find a main file.
        if (text.Contains(".held_")) Assert.True(File.Exists(mainFilePath));
    }

    /// <summary>Locks a file like another program. On Windows, the file can't even be renamed then.</summary>
    private FileStream LockFile(string suffix) => new(mainFilePath + suffix, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

    /// <summary>Uses a save folder with a very long path. The save's own names still fit, but the longer names of files that are moved aside don't.</summary>
    private string UseFolderWithVeryLongPath()
    {
        const int LongestPath = 4095;
        var directory = folder.Path;
        while (LongestPath - directory.Length > 270) directory = Path.Combine(directory, new string('d', 200));
        var lastNameLength = LongestPath - directory.Length - "//SaveData.dat.bak".Length;
        return UserDataManager.SaveDirectory = Path.Combine(directory, new string('d', lastNameLength));
    }

    /// <summary>Starts the game again, with the same folder.</summary>
    private void RestartGame()
    {
        StaticFieldReset.RunAll();
        UserDataManager.SaveDirectory = folder.GetFilePath("saves");
    }

    private void WriteMainFileAndBackup()
    {
        Manager.Load();
        foreach (var lv in (int[])[CampLvInBackup, CampLvInMainFile])
        {
            Manager.Data.Camp.Lv = lv;
            Manager.SaveImmediate();
        }
    }

    /// <summary>Replaces the main file by a save from another computer. A session is the time from one start of the game to its end.</summary>
    /// <param name="lastWriteBySession">Earlier sessions that the save continues, with the number of their last write. Null for a new game.</param>
    private void ReceiveSaveFromOtherComputer(string session, int brokenWalls, Dictionary<string, int>? lastWriteBySession = null)
    {
        UserData save = new() { Cave = { Broken = brokenWalls }, Common = { SaveCount = 1000 + brokenWalls, Runs = new(lastWriteBySession ?? []) } };
        save.Common.MarkSessionProgressAsIncluded((session, save.Common.SaveCount));
        File.WriteAllBytes(mainFilePath, SaveFile.Encode(UserDataJson.Serialize(save)));
    }

    /// <summary>Plays for 75 seconds, with input and a save every 15 seconds. After a minute, the game replaces another computer's save.</summary>
    private void PlayOverAMinute(int wallsBrokenPerSave = 1)
    {
        for (var step = 0; step < 5; step++)
        {
            ClockSource.Advance(15);
            Input.LastActivityTime = Clock.UtcNow;
            Manager.Data.Cave.Broken += wallsBrokenPerSave;
            Manager.SaveImmediate();
        }
    }

    /// <summary>Plays on after another computer's save has replaced the main file, until the game has moved that save aside.</summary>
    private void PlayUntilOtherSaveBecomesExtraSave()
    {
        PlayOverAMinute();
        PlayOverAMinute();
        Assert.Equal(["save_kept"], Manager.UnreadMessages);
        Manager.UnreadMessages.Clear();
        Manager.OnPlayerLeftWindow();
    }

    /// <summary>Renames the other computer's save, as a player would who wants to continue with it.</summary>
    private void RenameExtraSaveToMainFile()
    {
        var extraSave = Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Single(file => Read(file).Cave.Broken == BrokenWallsInOtherSave);
        File.Move(extraSave, mainFilePath, overwrite: true);
    }

    private static void SwapNames(string file, string otherFile)
    {
        File.Move(file, file + "1");
        File.Move(otherFile, file);
        File.Move(file + "1", otherFile);
    }

    private void AssertNextStartLoadsOtherSave()
    {
        RestartGame();
        Manager.Load();
        Manager.SaveImmediate();
        Assert.Equal(BrokenWallsInOtherSave, Manager.Data.Cave.Broken);
        Assert.Contains(ReadExtraSaves(), static data => data.Camp.Lv == CampLvInMainFile);
    }

    private void AssertNextStartFindsNoOtherSave()
    {
        RestartGame();
        Manager.Load();
        Manager.SaveIfDirty();
        Assert.Empty(Manager.UnreadMessages);
        Assert.Empty(ReadExtraSaves());
    }

    private static List<UserData> ReadExtraSaves() => [.. Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Select(Read)];

    private UserData ReadSave(string suffix = "") => Read(mainFilePath + suffix);

    private static UserData Read(string file)
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(file), out var text, out _));
        return UserDataJson.Deserialize<UserData>(text)!;
    }
}
