using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

// The save folder contains these files:
//
//   SaveData.dat                          the main file, which the next start loads
//   SaveData.dat.bak                      the backup: the main file before the last write, loaded if the main file can't be read
//   SaveData.dat.tmp                      a new file that is being written
//   SaveData.dat.held_new_DATE_NUMBER     a kept save about which the player hasn't been told yet
//   SaveData.dat.held_DATE_NUMBER         a kept save about which the player has been told
//   SaveData.dat.crack_1 and .crack_2     damaged files, see SaveFile.BackupCracked
//
// Players move files here, and tools that synchronise two computers replace them. So while this game is open, another save may become
// the main file. It stays the main file, and the next start loads it, until the player has chosen this game by playing on. Until then,
// this game writes its own state into a kept save.
//
// One rule protects everything that was played: a save may only disappear if another save in the folder contains everything that was
// played in it. Otherwise it is only renamed. These methods replace, rename or delete files:
//
//   Write                   replaces the main file and the backup, or this game's own kept save
//   TakeMainPlace           makes this game's save the main file again, and keeps the other save
//   MakeBackupReplaceable   renames the backup to a kept save if no other save contains it
//   DeleteSavesContainedIn  deletes kept saves, and is the only method that deletes anything
//   MarkAsRead              removes "new" from the names of kept saves

/// <summary>The files of the save, and the other saves that come to lie beside them. No save is ever lost here.</summary>
internal sealed class SaveFolder(string path)
{
    /// <summary>Part of the name of a kept save until the player has read about it.</summary>
    private const string Unread = "new_";

    private readonly string backup = path + ".bak";

    /// <summary>The file that this game wrote last, or loaded as the main file. Null if it has done neither.</summary>
    private UInt128? ownFileId;

    /// <summary>The last write in that file that contained something played.</summary>
    private (string? Run, int Number) ownPlayedWrite;

    /// <summary>A backup with this id is known to be contained in this game's save, so it needn't be read before it is replaced.</summary>
    private UInt128? replaceableBackupId;

    /// <summary>Localisation key of the message to the player after the last write; null for none.</summary>
    public string? News { get; private set; }

    /// <summary>The kept save into which this game wrote its state last; null for none.</summary>
    private string? OwnKeptSave => FindKeptSaves().FirstOrDefault(file => HasId(file, ownFileId));

    /// <summary>Reads the main file or the backup. Returns null if it doesn't exist or can't be read.</summary>
    /// <param name="isLocked">True when the file exists, but another program has locked it.</param>
    public UserData? Load(string file, out bool isLocked)
    {
        (var data, isLocked, var id) = SaveFile.Read(file);
        if (data == null) return null;
        var isMainFile = file == path;
        if (isMainFile && data.Common.IsFromOldVersion) AddOldBackup(data.Common);
        (ownFileId, ownPlayedWrite) = (isMainFile ? id : null, data.Common.LastPlayedWrite);
        return data;
    }

    /// <summary>
    /// Call this after loading. Keeps the backup if it contains something that the loaded save lacks, and finds out whether there are kept
    /// saves about which the player must be told.
    /// </summary>
    public void CheckOtherSaves(CommonData loaded) => TryToChange(() =>
    {
        if (ownFileId != null) MakeBackupReplaceable(loaded);
        // A tool may have brought back a file under its old name, though the player has read about it.
        if (FindKeptSaves(Unread).Any(static file => !File.Exists(GetReadName(file)) && SaveFile.Read(file).Data != null)) News = "save_kept";
    });

    /// <summary>
    /// Call this when the player has read about the kept saves. The one into which this game still writes stays unread, so that the next
    /// start tells about it.
    /// </summary>
    public void MarkAsRead() => TryToChange(() =>
    {
        foreach (var file in FindKeptSaves(Unread))
            if (!HasId(file, ownFileId)) TryToChange(() => File.Move(file, GetReadName(file)));
    });

    /// <summary>
    /// Writes the save if there is a reason to. It becomes the main file, unless another save is the main file and the player hasn't chosen
    /// this game yet.
    /// </summary>
    public void Write(SaveChange change, CommonData save, Func<ReadOnlySpan<byte>> encode)
    {
        News = null;
        // The main file couldn't be read at the start. It is damaged, unless a tool was only copying it then.
        if (ownFileId == null) MoveAsideIfDamaged(path);
        // Without a main file, the next start would load the backup. So a backup from another save counts as the main file.
        if (!File.Exists(path) && SaveFile.Read(backup).Data is { } next && !save.Contains(next.Common.LastPlayedWrite)) File.Move(backup, path);
        var isOtherSave = IsMainFileAnotherSave(out var other);
        if (isOtherSave && change < SaveChange.Played)
        {
            TellAboutArrival(other);
            if (IsOwnSaveContainedIn(other) || OwnKeptSave != null) return;
        }
        if (!isOtherSave && change == SaveChange.None && File.Exists(path)) return;
        var bytes = encode();
        var id = SaveFile.GetId(bytes);
        SaveFile.WriteAtomic(path, bytes, newFile =>
        {
            if (isOtherSave)
            {
                var kept = WriteKeptSave(newFile);
                if (change == SaveChange.Chosen) TakeMainPlace(kept, save);
            }
            else if (MakeBackupReplaceable(save)) SaveFile.MoveIntoPlace(newFile, path);
            else File.Move(newFile, path, true);
        });
        (replaceableBackupId, ownFileId, ownPlayedWrite) = (ownFileId, id, save.LastPlayedWrite);
    }

    /// <summary>
    /// Older versions of the game listed no runs. They wrote the backup just before the main file, which therefore contains it.
    /// </summary>
    private void AddOldBackup(CommonData main)
    {
        if (SaveFile.Read(backup).Data?.Common is { IsFromOldVersion: true } older && older.SaveCount == main.SaveCount - 1)
            main.AddWrite(older.LastPlayedWrite);
    }

    /// <summary>Returns whether somebody has replaced this game's main file by another save.</summary>
    /// <param name="other">The other save; null if it can't be read.</param>
    private bool IsMainFileAnotherSave(out CommonData? other)
    {
        other = null;
        if (!File.Exists(path)) return false;
        var id = SaveFile.ReadId(path);
        if (ownFileId != null && id == null) throw new IOException("Another program has locked the save.");
        if (ownFileId != null && id == ownFileId) return false;
        other = SaveFile.Read(path).Data?.Common;
        if (ownFileId == null || other == null || other.LastPlayedWrite != ownPlayedWrite) return true;
        // On another computer, the hero only took a few steps in the save that this game wrote last. So it still counts as this game's own.
        ownFileId = id;
        return false;
    }

    private void TellAboutArrival(CommonData? other)
    {
        if (other != null) News = IsOwnSaveContainedIn(other) ? "save_came" : "save_beside";
    }

    private bool IsOwnSaveContainedIn(CommonData? other) => ownPlayedWrite.Run == null || other?.Contains(ownPlayedWrite) == true;

    /// <summary>Turns the new file into this game's kept save, and returns its name.</summary>
    private string WriteKeptSave(string newFile)
    {
        // Replace the kept save of the last write. With a new name each time, tools that don't copy deletions would collect them all.
        var own = OwnKeptSave;
        if (own != null && TryToChange(() => File.Move(newFile, own, true))) return own;
        own = Keep(newFile);
        DeleteSavesContainedIn(own);
        News = SaveFile.Read(path).Data == null ? null : "save_beside";
        return own;
    }

    /// <summary>
    /// Makes this game's kept save the main file, because the player has chosen this game. The other save is kept. If the game is killed
    /// between two of these steps, the next start still finds a save.
    /// </summary>
    private void TakeMainPlace(string own, CommonData save)
    {
        MoveAsideIfDamaged(backup);
        if (!File.Exists(backup)) File.Copy(own, backup);
        var other = Keep(path);
        File.Move(own, path);
        MakeBackupReplaceable(save);
        DeleteSavesContainedIn(other);
    }

    /// <summary>Call this before the backup is replaced. Renames it to a kept save if no other save contains it.</summary>
    /// <returns>False while another program has locked the backup, because its contents are unknown then.</returns>
    private bool MakeBackupReplaceable(CommonData save)
    {
        if (!File.Exists(backup) || HasId(backup, replaceableBackupId)) return true;
        var (data, isLocked, id) = SaveFile.Read(backup);
        if (data == null) MoveAsideIfDamaged(backup);
        else if (save.Contains(data.Common.LastPlayedWrite)) replaceableBackupId = id;
        else if (!FindKeptSaves().Any(file => SaveFile.Read(file).Data?.Common.Contains(data.Common.LastPlayedWrite) == true))
            DeleteSavesContainedIn(Keep(backup));
        return !isLocked;
    }

    /// <summary>
    /// Renames a file to a kept save, and returns the new name. It contains a random number, so that no tool replaces the file by another one.
    /// </summary>
    private string Keep(string file)
    {
        var name = $"{path}.held_{Unread}{File.GetLastWriteTime(file):yyyy-MM-dd}_{Random.Shared.Next():x8}";
        // Pass true for "overwrite", although no file has that name. Otherwise .NET may copy the file and fail to delete the old one.
        File.Move(file, name, true);
        return name;
    }

    /// <summary>Deletes the kept saves that are contained in a new one. The player will be told about the new one.</summary>
    private void DeleteSavesContainedIn(string newSave)
    {
        Log.Info($"[UserDataManager] 다른 세이브를 '{Path.GetFileName(newSave)}' 로 보관했습니다.");
        if (SaveFile.Read(newSave).Data is not { } save) return;
        News = "save_kept";
        foreach (var file in FindKeptSaves())
        {
            if (file == newSave || SaveFile.Read(file).Data is not { } older) continue;
            if (save.Common.Contains(older.Common.LastPlayedWrite)) TryToChange(() => File.Delete(file));
        }
    }

    private string[] FindKeptSaves(string beginning = "") =>
        Directory.GetFiles(Path.GetDirectoryName(path)!, $"{Path.GetFileName(path)}.held_{beginning}*");

    /// <summary>Returns the name that a kept save gets when the player has read about it.</summary>
    private static string GetReadName(string file) => Path.Combine(Path.GetDirectoryName(file)!, Path.GetFileName(file).Replace(Unread, ""));

    private static bool HasId(string file, UInt128? id) => SaveFile.ReadId(file) is { } found && found == id;

    private static void MoveAsideIfDamaged(string file)
    {
        if (SaveFile.Read(file) is { Data: null, IsLocked: false } && !SaveFile.BackupCracked(file))
            throw new IOException("A damaged save can't be moved aside.");
    }

    /// <summary>Changes files. Returns false if another program has locked one, which then stays as it is.</summary>
    private static bool TryToChange(Action change)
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
