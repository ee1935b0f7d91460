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

public sealed class UserDataManagerTests : GameTest
{
    private readonly TestFolder folder = new();
    private readonly List<string> log = [];
    private readonly string path;

    public UserDataManagerTests()
    {
        path = folder.File("saves/SaveData.dat");
        Log.MessageWritten += OnLogged;
        Restart();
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
        Assert.Contains("[UserDataManager] 세이브가 없어 신규 데이터를 생성했습니다.", log);
        Assert.Equal(1, ReadSave().Common.SaveCount);

        Restart();
        Manager.Load();
        Assert.False(Manager.IsNewData);
        Assert.Contains("[UserDataManager] 세이브 로드 완료. 마지막 저장: 2026-01-05 12:00:00Z", log);
    }

    [Fact]
    public void OrdinarySavesAreWrittenAtMostEveryThreeSeconds()
    {
        Manager.Load();
        Calendar.Advance(2.9);
        Manager.Data.Camp.Lv = 2;
        Manager.Save();
        Assert.Equal(1, ReadSave().Camp.Lv);
        Calendar.Advance(0.1);
        Manager.Save();
        Assert.Equal(2, ReadSave().Camp.Lv);
        Manager.SaveIfDirty();
        Assert.Equal(2, ReadSave().Common.SaveCount);
    }

    [Fact]
    public void WithNoSaveNothingIsWrittenUntilItIsSwitchedOff()
    {
        Manager.Load();
        CheatFlags.NoSave = true;
        Manager.Data.Camp.Lv = 9;
        Manager.Save();
        Manager.SaveImmediate();
        Manager.SaveInBackground();
        Assert.Equal((1, 1), (ReadSave().Camp.Lv, Manager.Data.Common.SaveCount));
        CheatFlags.NoSave = false;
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
        WriteTwoSaves();
        File.WriteAllBytes(path, content == "garbage" ? new byte[50] : SaveFile.Encode(content));
        var damaged = File.ReadAllBytes(path);

        Restart();
        Manager.Load();
        Assert.Equal((2, false), (Manager.Data.Camp.Lv, Manager.IsNewData));
        Assert.False(File.Exists(path + ".crack_1"));

        Manager.Data.Camp.Lv = 4;
        Manager.SaveImmediate();
        Assert.Equal((4, 2), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
        Assert.Equal(damaged, File.ReadAllBytes(path + ".crack_1"));
        Manager.SaveImmediate();
        Assert.Equal(4, ReadSave(".bak").Camp.Lv);
    }

    [Fact]
    public void WhenBothFilesAreDamagedBothAreKeptAndThePlayerIsTold()
    {
        WriteTwoSaves();
        File.WriteAllText(path, "main");
        File.WriteAllText(path + ".bak", "backup");
        Restart();
        Manager.Load();
        Assert.True(Manager.IsNewData);
        Assert.Equal(1, ReadSave().Common.SaveCount);
        Manager.SaveImmediate();
        Assert.Equal(("main", "backup"), (File.ReadAllText(path + ".crack_1"), File.ReadAllText(path + ".bak.crack_1")));
        Assert.Equal(["save_unreadable"], Manager.UnreadMessages);
        Assert.Contains(log, static line => line.StartsWith("[UserDataManager] 'SaveData.dat.bak' 검증 실패: "));
        ExpectedProblems = 1;
    }

    /// <summary>Each case is what a crash or a power cut may leave behind during a write.</summary>
    [Theory]
    [InlineData("cut .tmp", 3)]
    [InlineData("whole .tmp", 3)]
    [InlineData("only .bak and .tmp", 2)]
    public void AfterAnInterruptedWriteASaveIsLoaded(string left, int expected)
    {
        WriteTwoSaves();
        File.WriteAllBytes(path + ".tmp", left.StartsWith("cut") ? new byte[7] : File.ReadAllBytes(path));
        if (left.StartsWith("only")) File.Delete(path);
        Restart();
        Manager.Load();
        Assert.Equal((expected, false), (Manager.Data.Camp.Lv, Manager.IsNewData));
        Manager.SaveImmediate();
        Assert.Equal(expected, ReadSave().Camp.Lv);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
    [InlineData(true, 0.9)]
    public void AFailedWriteIsTriedAgainAndThePlayerIsToldAfterASecond(bool inBackground, double seconds)
    {
        WriteTwoSaves();
        Manager.Data.Camp.Lv = 5;
        // A file has the name of the folder, so nothing can be written.
        var away = folder.File("away");
        Directory.Move(UserDataManager.SaveDirectory, away);
        File.WriteAllText(UserDataManager.SaveDirectory, "");
        if (inBackground) Manager.SaveInBackground();
        Manager.SaveImmediate();
        Assert.Empty(Manager.UnreadMessages);
        Calendar.Advance(seconds);
        Manager.SaveImmediate();
        Assert.Equal(seconds < 1 ? [] : ["save_fails"], Manager.UnreadMessages);
        Assert.Contains(log, line => line.StartsWith("[UserDataManager] 저장 실패: System."));
        ExpectedProblems = inBackground ? 3 : 2;

        File.Delete(UserDataManager.SaveDirectory);
        Directory.Move(away, UserDataManager.SaveDirectory);
        Assert.Equal(3, ReadSave().Camp.Lv);
        Manager.SaveIfDirty();
        Assert.Equal(5, ReadSave().Camp.Lv);
        Assert.Equal(seconds < 1 ? [] : ["save_fails", "save_works"], Manager.UnreadMessages);
    }

    [Fact]
    public void APlayerIsNotToldOfAShortFailureEvenIfItIsNoticedLate()
    {
        Manager.Load();
        using (Lock(".tmp"))
        {
            Manager.SaveImmediate();
            Manager.SaveInBackground();
            BackgroundTasks.WaitForAll();
        }
        Calendar.Advance(1.5);
        Manager.SaveInBackground();
        Manager.SaveIfDirty();
        Assert.Empty(Manager.UnreadMessages);
        ExpectedProblems = 2;
    }

    [Fact]
    public void ASaveThatWasOnlyLockedAtTheStartIsNeverLost()
    {
        WriteTwoSaves();
        for (var start = 1; start <= 3; start++)
        {
            Restart();
            using (Lock(""))
            using (Lock(".bak"))
            {
                Assert.False(Manager.Load(canWait: true));
                Assert.False(Manager.IsLoaded);
                Manager.Load();
            }
            Play(walls: 0);
            Assert.Equal(["save_unreadable", "save_came"], Manager.UnreadMessages);
            if (start == 1) Assert.Equal((3, 2), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
            Manager.UnreadMessages.Clear();
            Play(walls: 0);
            // From now on the new game is worth keeping, even though its first write fails.
            var (cave, log) = (Manager.Data.Cave, Manager.Data.Log);
            (cave.Broken, cave.Kills, log.AdsCount) = start switch { 1 => (1, 0, 0), 2 => (0, 1, 0), _ => (0, 0, 1) };
            using (Lock(".tmp"))
            {
                Manager.SaveInBackground();
                BackgroundTasks.WaitForAll();
            }
            Manager.SaveImmediate();
            Assert.Equal(1, ReadSave().Camp.Lv);
            Assert.Equal(["save_kept"], Manager.UnreadMessages);
        }
        // The first two new games and the old save, which contains its backup.
        Assert.Equal([1, 1, 3], ReadKeptSaves().Select(static data => data.Camp.Lv).Order());
        ExpectedProblems = 6;
    }

    [Fact]
    public void WhilePlayingTheMainFileStaysOursAndTheLastSaveOfEachOtherGameIsKept()
    {
        WriteTwoSaves();
        Play();
        foreach (var (run, broken) in new[] { ("b", 500), ("b", 501), ("c", 7), ("b", 502) })
        {
            Arrive(run, broken);
            foreach (var lv in (int[])[4, 5])
            {
                Manager.Data.Camp.Lv = lv;
                Manager.Data.Cave.Broken++;
                Manager.SaveImmediate();
            }
            Assert.Equal((5, 4), (ReadSave().Camp.Lv, ReadSave(".bak").Camp.Lv));
            // The player has just been told, and needn't be told of each further save.
            Assert.Equal(broken == 500 ? ["save_kept"] : [], Manager.UnreadMessages);
            Manager.UnreadMessages.Clear();
        }
        Assert.Equal([7, 502], ReadKeptSaves().Select(static data => data.Cave.Broken).Order());
    }

    /// <summary>In each case nobody really plays. So the next start loads the save that has arrived from the other computer.</summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("woken")]
    [InlineData("fights alone")]
    [InlineData("new")]
    [InlineData("only opened")]
    [InlineData("strolls")]
    [InlineData("told, then closed")]
    [InlineData("told, then at the forge")]
    public void AForgottenGameDoesNotReplaceTheSaveThatHasArrived(string what)
    {
        if (what != "new") WriteTwoSaves();
        Restart();
        Manager.Load();
        if (what is not ("new" or "only opened")) Play();
        Manager.OnPlayerLeft();
        var mine = Manager.Data.Common.Runs;
        Arrive("b", broken: 500, mine);
        switch (what)
        {
            case "woken":
                Manager.SaveInBackground();
                Manager.OnPlayerLeft();
                break;
            case "fights alone":
                Calendar.Advance(60);
                for (var kill = 0; kill < 3; kill++)
                {
                    Manager.Data.Cave.Kills++;
                    Manager.SaveInBackground();
                }
                break;
            case "only opened":
                for (var write = 0; write < 3; write++) Manager.SaveImmediate();
                break;
            case "strolls":
                Manager.SaveInBackground();
                Manager.SaveInBackground();
                Manager.UnreadMessages.Clear();
                Manager.Data.Cave.HeroX++;
                Play(walls: 0);
                break;
            case "told, then closed":
                Manager.SaveInBackground();
                Manager.SaveInBackground();
                Play();
                break;
            case "told, then at the forge":
                Manager.SaveInBackground();
                Manager.SaveTogether(static () => Manager.Data.Camp.Lv++);
                break;
        }
        Manager.SaveImmediate();
        Assert.Equal([what is "fights alone" ? "save_beside" : "save_came"], Manager.UnreadMessages);
        // What was played only here is kept.
        Assert.Equal(what is "fights alone" || what.StartsWith("told") ? 1 : 0, ReadKeptSaves().Count);

        Restart();
        Manager.Load();
        Assert.Equal(500, Manager.Data.Cave.Broken);
    }

    /// <summary>Two computers share their saves. The game is played on one of them; on the other the hero only takes a step.</summary>
    [Theory]
    [InlineData("here")]
    [InlineData("elsewhere")]
    public void AMereStepLeavesNoHeldSaveAndNoMessage(string stepped)
    {
        WriteTwoSaves();
        for (var evening = 1; evening <= 3; evening++)
        {
            Play();
            if (stepped == "elsewhere")
            {
                var other = ReadSave();
                other.Cave.HeroX += 100;
                other.Common.SaveCount++;
                File.WriteAllBytes(path, SaveFile.Encode(UserDataJson.Serialize(other)));
                Play();
                Assert.Equal(Manager.Data.Cave.Broken, ReadSave().Cave.Broken);
            }
            else
            {
                var runs = ReadSave().Common.Runs;
                Restart();
                Manager.Load();
                // Two steps, so that the backup contains one, too.
                for (var step = 1; step <= 2; step++)
                {
                    Calendar.Advance(5);
                    Input.LastActivity = Clock.UtcNow;
                    Manager.Data.Cave.HeroX = evening + step;
                    Manager.SaveImmediate();
                    Assert.Equal(evening + step, ReadSave().Cave.HeroX);
                }
                Arrive("b", 500 * evening, runs);
            }
            Restart();
            Manager.Load();
            Manager.SaveIfDirty();
            Assert.Empty(Manager.UnreadMessages);
            Assert.Empty(ReadKeptSaves());
        }
    }

    /// <summary>Otherwise a tool that synchronises two computers would prefer this file to the one that was played on the other.</summary>
    [Fact]
    public void WhileNobodyPlaysNothingIsWritten()
    {
        WriteTwoSaves();
        Restart();
        Manager.Load();
        var before = Directory.GetFiles(UserDataManager.SaveDirectory).Select(File.ReadAllBytes).ToArray();
        for (var write = 0; write < 3; write++)
        {
            Calendar.Advance(5);
            Manager.SaveInBackground();
        }
        Manager.OnPlayerLeft();
        InGameScene.SaveIfPossible();
        Assert.Equal(before, Directory.GetFiles(UserDataManager.SaveDirectory).Select(File.ReadAllBytes));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ThePlayerIsToldOfAReplacedSaveAtEachStartUntilTheMessageWasRead(bool isAside)
    {
        WriteTwoSaves();
        Play();
        if (isAside)
        {
            // Main file and backup are replaced together. The player reads about it and plays on, so the next start must tell again.
            Manager.OnPlayerLeft();
            Arrive("b", 500);
            File.Copy(path, path + ".bak", true);
            foreach (var broken in (int[])[998, 999])
            {
                Manager.Data.Cave.Broken = broken;
                Manager.SaveImmediate();
                if (broken == 998) Manager.MarkMessageAsRead();
            }
        }
        else
        {
            Arrive("b", 500);
        }
        for (var start = 0; start < 3; start++)
        {
            Restart();
            Manager.Load();
            Manager.SaveIfDirty();
            Assert.Equal(500, Manager.Data.Cave.Broken);
            Assert.Equal(start < 2 ? ["save_kept"] : [], Manager.UnreadMessages);
            if (start == 1) Manager.MarkMessageAsRead();
        }
        Assert.Contains(ReadKeptSaves(), data => data.Camp.Lv == 3 && data.Cave.Broken == (isAside ? 999 : 4));
    }

    /// <summary>The player renames the kept save to the main file, while the game is open or after closing it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AKeptSaveCanBecomeTheMainFileAgain(bool isOpen)
    {
        WriteTwoSaves();
        Play();
        Arrive("b", 500);
        for (var time = 0; time < 3; time++)
        {
            Play();
            Play();
            Assert.Equal(["save_kept"], Manager.UnreadMessages);
            Manager.UnreadMessages.Clear();
            Manager.OnPlayerLeft();
            if (!isOpen) Restart();
            File.Move(Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Single(static file => Read(file).Cave.Broken == 500), path, true);
            if (!isOpen) break;
            Manager.SaveInBackground();
            Manager.SaveIfDirty();
            Assert.Equal(["save_beside"], Manager.UnreadMessages);
            Manager.UnreadMessages.Clear();
        }
        Manager.SaveImmediate();
        Restart();
        Manager.Load();
        Manager.SaveImmediate();
        // The save that the player has replaced is kept.
        Assert.Equal(500, Manager.Data.Cave.Broken);
        Assert.Contains(ReadKeptSaves(), static data => data.Camp.Lv == 3);
    }

    [Fact]
    public void ANewGameReplacesTheSaveThatHasArrivedOnceItWasPlayed()
    {
        Manager.Load();
        Play();
        Arrive("b", 500);
        Manager.Data.Camp.Lv = 2;
        Manager.SaveImmediate();
        Assert.Equal(["save_kept"], Manager.UnreadMessages);
        Assert.Equal(2, ReadSave().Camp.Lv);
    }

    [Fact]
    public void SwappingTheNamesOfTwoSavesLosesNeither()
    {
        WriteTwoSaves();
        Play();
        Manager.OnPlayerLeft();
        Arrive("b", 500);
        Manager.SaveImmediate();
        Manager.OnPlayerLeft();
        var kept = Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Single();
        File.Move(path, path + "1");
        File.Move(kept, path);
        File.Move(path + "1", kept);
        for (var minute = 0; minute < 3; minute++)
        {
            Manager.UnreadMessages.Clear();
            Play();
        }
        Assert.Contains(ReadKeptSaves(), static data => data.Cave.Broken == 500);
    }

    [Fact]
    public void IfTheBackupCannotBeReplacedTheSaveIsStillWritten()
    {
        if (!OperatingSystem.IsLinux()) return;
        var deep = UseDeepFolder();
        Manager.Load();
        Directory.CreateDirectory(UserDataManager.BackupPath);
        foreach (var lv in (int[])[2, 3])
        {
            Manager.Data.Camp.Lv = lv;
            Manager.SaveImmediate();
        }
        StaticReset.RunAll();
        UserDataManager.SaveDirectory = deep;
        Manager.Load();
        Assert.Equal(3, Manager.Data.Camp.Lv);
    }

    [Fact]
    public void WhileSavingFailsOrdinaryChangesAreTriedEveryThreeSeconds()
    {
        Manager.Load();
        Calendar.Advance(3);
        using (Lock(".tmp"))
        {
            for (var change = 0; change < 20; change++)
            {
                Manager.Save();
                Calendar.Advance(0.2);
            }
        }
        ExpectedProblems = 2;
    }

    [Fact]
    public void ADamagedSaveThatCannotBeMovedAsideIsNotReplaced()
    {
        if (!OperatingSystem.IsLinux()) return;
        var deep = UseDeepFolder();
        Manager.Load();
        Manager.SaveImmediate();
        foreach (var file in (string[])[UserDataManager.SavePath, UserDataManager.BackupPath]) File.WriteAllText(file, "damaged");
        StaticReset.RunAll();
        UserDataManager.SaveDirectory = deep;
        Manager.Load();
        Calendar.Advance(1);
        Manager.SaveImmediate();
        Assert.Equal(["damaged", "damaged"], Directory.GetFiles(deep, "SaveData.dat*").Where(static f => !f.EndsWith(".tmp")).Select(File.ReadAllText));
        Assert.Equal(["save_unreadable", "save_fails"], Manager.UnreadMessages);
        ExpectedProblems = Log.ProblemCount;
    }

    [Theory]
    [InlineData("")]
    [InlineData(".bak")]
    [InlineData(".tmp")]
    public void AFolderWithTheNameOfASaveFileIsRenamed(string suffix)
    {
        WriteTwoSaves();
        File.Delete(path + suffix);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(path + suffix).FullName, "note"), "mine");
        Manager.Data.Camp.Lv = 5;
        Manager.SaveImmediate();
        Assert.Equal(5, ReadSave().Camp.Lv);
        Assert.Equal("mine", File.ReadAllText(path + suffix + ".folder_1/note"));
    }

    [Fact]
    public void ASaveFromWithinTheSavingEventIsPartOfTheSameWrite()
    {
        Manager.Load();
        Manager.Saving += () =>
        {
            Manager.Data.Camp.Lv++;
            Manager.SaveInBackground();
            Manager.SaveImmediate();
        };
        Manager.SaveImmediate();
        Assert.Equal((2, 2), (ReadSave().Camp.Lv, ReadSave().Common.SaveCount));
    }

    [Fact]
    public void ASaveWaitsForTheBackgroundWriteBeforeIt()
    {
        Manager.Load();
        for (var lv = 2; lv < 60; lv += 2)
        {
            Manager.Data.Camp.Lv = lv;
            Manager.SaveInBackground();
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
        Assert.False(Manager.ImportFromCloud("null"));
        Assert.False(Manager.ImportFromCloud("{\"Camp\":7}"));
        Assert.Equal(1, ReadSave().Camp.Lv);
        Assert.True(Manager.ImportFromCloud(text));
        Assert.Equal(6, ReadSave().Camp.Lv);
        ExpectedProblems = 1;
    }

    private void OnLogged(LogLevel level, string text)
    {
        log.Add(text);
        // If the game is killed now, the next start must find a main file.
        if (text.Contains(".held_")) Assert.True(File.Exists(path));
    }

    /// <summary>Locks a file like another program. On Windows, the file can't even be renamed then.</summary>
    private FileStream Lock(string suffix) => new(path + suffix, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

    /// <summary>Uses a save folder with a very long path. The save's own names still fit, but the longer names of files that are moved aside don't.</summary>
    private string UseDeepFolder()
    {
        const int longest = 4095;
        var deep = folder.Path;
        while (longest - deep.Length > 270) deep = Path.Combine(deep, new string('d', 200));
        return UserDataManager.SaveDirectory = Path.Combine(deep, new string('d', longest - deep.Length - "//SaveData.dat.bak".Length));
    }

    /// <summary>Starts the game again, with the same folder.</summary>
    private void Restart()
    {
        StaticReset.RunAll();
        UserDataManager.SaveDirectory = folder.File("saves");
    }

    /// <summary>Writes a main file with camp level 3 and a backup with camp level 2.</summary>
    private void WriteTwoSaves()
    {
        Manager.Load();
        foreach (var lv in (int[])[2, 3])
        {
            Manager.Data.Camp.Lv = lv;
            Manager.SaveImmediate();
        }
    }

    /// <summary>Replaces the main file by a save from another computer.</summary>
    /// <param name="run">The run in which it was played there.</param>
    /// <param name="broken">The number of broken walls, by which the tests recognise it.</param>
    /// <param name="from">The runs of the save with which the other computer began; none for a new game.</param>
    private void Arrive(string run, int broken, Dictionary<string, int>? from = null)
    {
        var save = new UserData { Cave = { Broken = broken }, Common = { SaveCount = 1000 + broken, Runs = new(from ?? []) } };
        save.Common.AddProgress((run, save.Common.SaveCount));
        File.WriteAllBytes(path, SaveFile.Encode(UserDataJson.Serialize(save)));
    }

    /// <summary>Plays for 75 seconds, with input and a save every 15 seconds.</summary>
    /// <param name="walls">Walls that are broken before each save; 0 if the player only looks on.</param>
    private void Play(int walls = 1)
    {
        for (var step = 0; step < 5; step++)
        {
            Calendar.Advance(15);
            Input.LastActivity = Clock.UtcNow;
            Manager.Data.Cave.Broken += walls;
            Manager.SaveImmediate();
        }
    }

    private static List<UserData> ReadKeptSaves() => [.. Directory.GetFiles(UserDataManager.SaveDirectory, "*.held_*").Select(Read)];

    private UserData ReadSave(string suffix = "") => Read(path + suffix);

    private static UserData Read(string file)
    {
        Assert.True(SaveFile.TryDecode(File.ReadAllBytes(file), out var text, out _));
        return UserDataJson.Deserialize<UserData>(text)!;
    }
}
