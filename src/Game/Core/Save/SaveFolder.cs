using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

// The save folder contains these files:
//
//   SaveData.dat                          the main file, which the next start loads
//   SaveData.dat.bak                      the backup: the main file before the last write, loaded if the main file can't be read
//   SaveData.dat.tmp                      a new file that is being written
//   SaveData.dat.held_new_DATE_NUMBER     an extra save that the player hasn't been told about yet
//   SaveData.dat.held_DATE_NUMBER         an extra save that the player has been told about
//   SaveData.dat.crack_1 and .crack_2     damaged files, see SaveFile.BackupCracked
//
// An extra save is never loaded. It is kept so that no progress is lost: the player can rename it to the main file.
//
// A session is the time from one start of the game to its end. During a session, another save may become the main file, because players move
// files here, and tools that synchronise two computers replace them. The other save then stays the main file, and the next start loads it.
// Meanwhile, this session writes its own save into an extra save. But if the player goes on playing here for a minute, they have chosen this
// session's save. It then becomes the main file again, and the other save becomes an extra save.
//
// One rule protects all progress: a save may only disappear if another save in the folder includes its whole progress. Otherwise it is only
// renamed. CommonData explains how the progress of two saves is compared. These methods rename or replace files: RepairMainFile, ReplaceMainFile,
// KeepAsExtraSave, SwapWithMainFile, TryMakeBackupReplaceable and MarkExtraSavesAsKnownToPlayer. Only AnnounceExtraSaveAndDeleteOlder deletes any.

/// <summary>Writes and protects the files of the save, and the other saves in the same folder.</summary>
internal sealed class SaveFolder(string mainFile)
{
    /// <summary>Part of the name of an extra save until the player has been told about it.</summary>
    private const string NewToPlayerFileMark = "new_";

    private readonly string backup = mainFile + ".bak";

    /// <summary>Id of the file that this session wrote last, or loaded as the main file. Null if it has done neither.</summary>
    private UInt128? lastLoadedOrWrittenFileId;

    /// <summary>The newest progress in this session's own file.</summary>
    private (string? Session, int WriteNumber) sessionProgress;

    /// <summary>Id of a backup whose progress is included in this session's save. It can be overwritten without reading it first.</summary>
    private UInt128? replaceableBackupId;

    /// <summary>Localisation key of the message that the player gets after the last write; null for none.</summary>
    public string? OtherSaveMessageKey { get; private set; }

    /// <summary>The extra save that this session writes while another save is the main file; null if there is none.</summary>
    private string? ExtraSaveOfThisSession => FindExtraSaves().FirstOrDefault(file => HasId(file, lastLoadedOrWrittenFileId));

    /// <summary>Reads the main file or the backup. Returns null if it doesn't exist or can't be read.</summary>
    /// <param name="isLocked">True when the file exists, but another program has locked it.</param>
    public UserData? Load(string file, out bool isLocked)
    {
        (var data, isLocked, var id) = SaveFile.Read(file);
        if (data == null) return null;
        var isMainFile = file == mainFile;
        // A save of an older version doesn't list the progress that it includes. So find out whether it includes the backup's.
        if (isMainFile && data.Common.IsFromOldVersion) MarkBackupProgressIfIncludedIn(data.Common);
        // Remember the id of the main file, so that Write notices when somebody has replaced it by another save. If the backup was loaded, there is no
        // readable main file to compare with.
        lastLoadedOrWrittenFileId = isMainFile ? id : null;
        sessionProgress = data.Common.NewestProgress;
        return data;
    }

    /// <summary>Call this after loading. Makes the backup an extra save if it has progress that the loaded save lacks.</summary>
    public void KeepBackupAsExtraSaveIfNeeded(CommonData loadedSave) => TryFileChange(() =>
    {
        if (lastLoadedOrWrittenFileId != null) TryMakeBackupReplaceable(loadedSave);
        // Tell the player about extra saves that are marked as new. Leave out those that also exist without the mark: the player knows them, and a
        // tool that synchronises folders has only restored the marked copy.
        if (FindExtraSaves(NewToPlayerFileMark).Any(static file => !File.Exists(GetPathWithoutNewMark(file)) && SaveFile.Read(file).Data != null))
            OtherSaveMessageKey = "save_kept";
    });

    /// <summary>Call this when the player has read the message about the extra saves. The next start then doesn't show it again.</summary>
    public void MarkExtraSavesAsKnownToPlayer() => TryFileChange(() =>
    {
        // The extra save that this session still writes keeps its mark, because the next start must tell the player about it.
        foreach (var file in FindExtraSaves(NewToPlayerFileMark))
            if (!HasId(file, lastLoadedOrWrittenFileId)) TryFileChange(() => File.Move(file, GetPathWithoutNewMark(file)));
    });

    /// <summary>Writes this session's save if it has changed or its file is missing. If the main file is another save now, both are kept.</summary>
    public void Write(SaveChange changeSinceLastWrite, CommonData save, Func<ReadOnlySpan<byte>> encode)
    {
        OtherSaveMessageKey = null;
        RepairMainFile(save);
        var wasMainFileReplaced = CheckIfMainFileWasReplaced(out var saveInMainFile);
        var isWriteNeeded = wasMainFileReplaced ? IsExtraSaveNeeded(changeSinceLastWrite, saveInMainFile) : IsNewMainFileNeeded(changeSinceLastWrite);
        if (!isWriteNeeded) return;

        var bytes = encode();
        var id = SaveFile.GetId(bytes);
        SaveFile.WriteAtomic(mainFile, bytes, moveFinishedFile: newFile =>
        {
            if (wasMainFileReplaced) KeepBothSaves(newFile, changeSinceLastWrite, save);
            else ReplaceMainFile(newFile, save);
        });
        // The new file includes all progress of this session's previous file. If that previous file is the backup now, the next write may replace it.
        replaceableBackupId = lastLoadedOrWrittenFileId;
        lastLoadedOrWrittenFileId = id;
        sessionProgress = save.NewestProgress;
    }

    /// <summary>Moves a damaged main file aside. If the main file is missing and the backup is another save, makes the backup the main file.</summary>
    private void RepairMainFile(CommonData save)
    {
        // The main file couldn't be read at the start. Either it is damaged, or another program had only locked it for a moment.
        if (lastLoadedOrWrittenFileId == null) MoveAsideIfDamaged(mainFile);
        if (File.Exists(mainFile) || SaveFile.Read(backup).Data is not { } next) return;
        // Without a main file, the next start would load the backup. If that is another save, make it the main file, so that Write keeps both.
        if (!save.IncludesProgressUpTo(next.Common.NewestProgress)) File.Move(backup, mainFile);
    }

    private bool IsNewMainFileNeeded(SaveChange changeSinceLastWrite) => changeSinceLastWrite != SaveChange.None || !File.Exists(mainFile);

    private bool IsExtraSaveNeeded(SaveChange changeSinceLastWrite, CommonData? saveInMainFile)
    {
        if (changeSinceLastWrite is SaveChange.Progress or SaveChange.ProgressInChosenSave) return true;
        AnnounceReplacedMainFile(saveInMainFile);
        // Without new progress, an extra save is only needed if no file includes what this session has written before.
        var isEarlierProgressSafe = IncludesAllSessionProgress(saveInMainFile) || ExtraSaveOfThisSession != null;
        return !isEarlierProgressSafe;
    }

    private void ReplaceMainFile(string newFile, CommonData save)
    {
        var canReplaceBackup = TryMakeBackupReplaceable(save);
        // The old main file becomes the backup. If another program has locked the backup, the old main file is overwritten instead.
        if (canReplaceBackup) SaveFile.MoveIntoPlace(newFile, mainFile);
        else File.Move(newFile, mainFile, true);
    }

    private void KeepBothSaves(string newFile, SaveChange changeSinceLastWrite, CommonData save)
    {
        var extraSave = KeepAsExtraSave(newFile);
        // After a minute of play, the player has chosen this session's save. It becomes the main file again, and the main file becomes an extra save.
        if (changeSinceLastWrite == SaveChange.ProgressInChosenSave) SwapWithMainFile(extraSave, save);
    }

    private void MarkBackupProgressIfIncludedIn(CommonData main)
    {
        // If the main file was written right after its backup, it includes the backup's progress.
        if (SaveFile.Read(backup).Data?.Common is { IsFromOldVersion: true } older && older.SaveCount == main.SaveCount - 1)
            main.MarkSessionProgressAsIncluded(older.NewestProgress);
    }

    /// <summary>Returns whether another save has replaced this session's main file. That save is null if it can't be read.</summary>
    private bool CheckIfMainFileWasReplaced(out CommonData? saveInMainFile)
    {
        saveInMainFile = null;
        if (!File.Exists(mainFile)) return false;
        // If this session has neither loaded nor written a file yet, every main file is another save.
        var hasOwnFile = lastLoadedOrWrittenFileId != null;
        var id = SaveFile.ReadId(mainFile);
        if (hasOwnFile && id == null) throw new IOException("Another program has locked the save.");
        if (hasOwnFile && id == lastLoadedOrWrittenFileId) return false;
        saveInMainFile = SaveFile.Read(mainFile).Data?.Common;
        var hasSameProgress = hasOwnFile && saveInMainFile?.NewestProgress == sessionProgress;
        if (!hasSameProgress) return true;
        // Another computer has only written this session's save again, for example after the hero took a few steps. Overwriting the file loses
        // nothing, so treat it as this session's own from now on.
        lastLoadedOrWrittenFileId = id;
        return false;
    }

    private void AnnounceReplacedMainFile(CommonData? saveInMainFile)
    {
        if (saveInMainFile != null) OtherSaveMessageKey = IncludesAllSessionProgress(saveInMainFile) ? "save_came" : "save_beside";
    }

    private bool IncludesAllSessionProgress(CommonData? saveInMainFile) =>
        sessionProgress.Session == null || saveInMainFile?.IncludesProgressUpTo(sessionProgress) == true;

    /// <summary>Keeps this session's new file as an extra save, because another save is the main file now.</summary>
    private string KeepAsExtraSave(string newFile)
    {
        // Each write replaces this session's extra save, which keeps its name. With a new name for each write, the player would end up with many files,
        // because some tools that synchronise folders never delete anything.
        var extraSave = ExtraSaveOfThisSession;
        if (extraSave != null && TryFileChange(() => File.Move(newFile, extraSave, true))) return extraSave;
        // This session has no extra save yet, or another program has locked it.
        var newExtraSave = MoveAsideAsExtraSave(newFile);
        AnnounceExtraSaveAndDeleteOlder(newExtraSave);
        // Replace the message "save_kept", because there are two saves now. If the main file can't be read, there is only one, so show no message.
        OtherSaveMessageKey = SaveFile.Read(mainFile).Data == null ? null : "save_beside";
        return newExtraSave;
    }

    /// <summary>Makes this session's save the main file again, and the other save an extra save.</summary>
    private void SwapWithMainFile(string extraSave, CommonData save)
    {
        // For a moment there is no main file. Make sure that there is a backup: if the game is killed then, the next start loads it.
        MoveAsideIfDamaged(backup);
        if (!File.Exists(backup)) File.Copy(extraSave, backup);
        var otherSave = MoveAsideAsExtraSave(mainFile);
        File.Move(extraSave, mainFile);
        // If the backup has progress that no other file has, it becomes an extra save, too, because the next write would replace it.
        TryMakeBackupReplaceable(save);
        AnnounceExtraSaveAndDeleteOlder(otherSave);
    }

    /// <summary>Makes sure that the backup's progress isn't lost when the file is replaced. Returns false if another program has locked it.</summary>
    private bool TryMakeBackupReplaceable(CommonData save)
    {
        if (!File.Exists(backup) || HasId(backup, replaceableBackupId)) return true;
        var (data, isLocked, id) = SaveFile.Read(backup);
        if (data == null)
        {
            MoveAsideIfDamaged(backup);
            // A locked backup must not be replaced, because its progress is unknown.
            return !isLocked;
        }
        var progress = data.Common.NewestProgress;
        var isInThisSave = save.IncludesProgressUpTo(progress);
        if (isInThisSave) replaceableBackupId = id;
        var isInOtherFile = isInThisSave || FindExtraSaves().Any(file => SaveFile.Read(file).Data?.Common.IncludesProgressUpTo(progress) == true);
        // Rename the backup, so that it is kept as an extra save.
        if (!isInOtherFile) AnnounceExtraSaveAndDeleteOlder(MoveAsideAsExtraSave(backup));
        return true;
    }

    private string MoveAsideAsExtraSave(string file)
    {
        // Without the random number, a tool that synchronises folders could replace the file by another one with the same name.
        var extraSave = $"{mainFile}.held_{NewToPlayerFileMark}{File.GetLastWriteTime(file):yyyy-MM-dd}_{Random.Shared.Next():x8}";
        // Pass true for "overwrite", although no file has that name. Otherwise .NET may copy the file and fail to delete the old one.
        File.Move(file, extraSave, true);
        return extraSave;
    }

    /// <summary>Tells the player about a new extra save, and deletes the older ones whose whole progress it includes.</summary>
    private void AnnounceExtraSaveAndDeleteOlder(string extraSave)
    {
        // "Another save was kept under this name."
        Log.Info($"[UserDataManager] 다른 세이브를 '{Path.GetFileName(extraSave)}' 로 보관했습니다.");
        if (SaveFile.Read(extraSave).Data is not { } save) return;
        OtherSaveMessageKey = "save_kept";
        foreach (var file in FindExtraSaves())
        {
            if (file == extraSave || SaveFile.Read(file).Data is not { } older) continue;
            if (save.Common.IncludesProgressUpTo(older.Common.NewestProgress)) TryFileChange(() => File.Delete(file));
        }
    }

    private string[] FindExtraSaves(string mark = "") =>
        Directory.GetFiles(Path.GetDirectoryName(mainFile)!, $"{Path.GetFileName(mainFile)}.held_{mark}*");

    private static string GetPathWithoutNewMark(string file) =>
        Path.Combine(Path.GetDirectoryName(file)!, Path.GetFileName(file).Replace(NewToPlayerFileMark, ""));

    private static bool HasId(string file, UInt128? id) => SaveFile.ReadId(file) is { } found && found == id;

    private static void MoveAsideIfDamaged(string file)
    {
        if (SaveFile.Read(file) is { Data: null, IsLocked: false } && !SaveFile.BackupCracked(file))
            throw new IOException("A damaged save can't be moved aside.");
    }

    /// <summary>Changes files. Returns false if another program has locked one, which then stays as it is.</summary>
    private static bool TryFileChange(Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
