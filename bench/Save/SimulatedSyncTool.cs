namespace Lampwarren.Bench.Save;

/// <summary>
/// Simulates a tool that synchronises the save folders of several computers. The tool copies changes late and not all at once, and
/// some files are only half copied for a while.
/// </summary>
internal sealed class SimulatedSyncTool(string[] folders, SaveContentCache contentCache, SyncKind kind, Random random)
{
    /// <summary>What the tool knows about the files of each folder, by their names. It also remembers deleted files.</summary>
    private readonly Dictionary<string, FileCopy>[] lastKnownFilesByFolder = [.. folders.Select(static _ => new Dictionary<string, FileCopy>())];
    private readonly List<(FileStream File, byte[] Missing)> halfCopiedFiles = [];
    private int conflictCount;

    public SyncKind Kind => kind;

    /// <summary>True when the tool has replaced a save by a newer one that contains less progress.</summary>
    public bool HasOverwrittenProgress { get; private set; }

    public void SynchroniseFolders(int folderIndexA, int folderIndexB)
    {
        FinishHalfCopiedFiles();
        RecordFileChanges(folderIndexA);
        RecordFileChanges(folderIndexB);
        var names = lastKnownFilesByFolder[folderIndexA].Keys.Union(lastKnownFilesByFolder[folderIndexB].Keys).ToArray();
        // Synchronise only the main file, only the backup, or all files. Half of the time, each file is left out with a probability of 30 %.
        var onlyName = random.Next(6) switch { 0 => "SaveData.dat", 1 => "SaveData.dat.bak", _ => null };
        var chance = random.Next(2) == 0 ? 1 : 0.7;
        foreach (var name in names)
            if (onlyName == null ? random.NextDouble() < chance : name == onlyName) SynchroniseFile(name, folderIndexA, folderIndexB);
        contentCache.ForgetFolder(folders[folderIndexA]);
        contentCache.ForgetFolder(folders[folderIndexB]);
    }

    /// <summary>Completes the half copied files, even if they were renamed meanwhile.</summary>
    public void FinishHalfCopiedFiles()
    {
        foreach (var (file, missing) in halfCopiedFiles)
        {
            file.Write(missing);
            file.Dispose();
        }
        if (halfCopiedFiles.Count > 0) Array.ForEach(folders, contentCache.ForgetFolder);
        halfCopiedFiles.Clear();
    }

    /// <summary>Brings back a deleted file, like a computer that was switched off for a long time.</summary>
    public void RestoreRandomDeletedFile(int folderIndex)
    {
        RecordFileChanges(folderIndex);
        // Sort them, so that the same seed always chooses the same file.
        var deleted = lastKnownFilesByFolder[folderIndex].Values.Where(static copy => copy is { Content: null, PreviousContent: not null })
            .OrderBy(static copy => copy.PreviousContent!.IndexInWritingOrder).ToArray();
        if (deleted.Length == 0) return;
        var copy = deleted[random.Next(deleted.Length)];
        File.WriteAllBytes(Path.Combine(folders[folderIndex], copy.Name), copy.PreviousContent!.Bytes);
        contentCache.ForgetFolder(folders[folderIndex]);
    }

    /// <summary>
    /// Notes which files were changed, created or deleted in a folder since the last call. The number of changes in each folder shows
    /// later whether one of two copies includes all changes of the other one.
    /// </summary>
    private void RecordFileChanges(int folderIndex)
    {
        var files = contentCache.GetFiles(folders[folderIndex]).ToDictionary(static file => file.Name, static file => file.Content);
        foreach (var name in files.Keys.Union(lastKnownFilesByFolder[folderIndex].Keys).ToArray())
        {
            var content = files.GetValueOrDefault(name);
            var last = lastKnownFilesByFolder[folderIndex].GetValueOrDefault(name);
            if (content == last?.Content) continue;
            var changeCounts = last?.ChangeCountByFolder.ToArray() ?? new int[folders.Length];
            changeCounts[folderIndex]++;
            // If the file was already deleted at the last call, keep the content that it had before the deletion.
            var previousContent = last?.Content ?? last?.PreviousContent;
            lastKnownFilesByFolder[folderIndex][name] = new FileCopy(name, content, previousContent, changeCounts);
        }
    }

    private void SynchroniseFile(string name, int folderIndexA, int folderIndexB)
    {
        var (copyInA, copyInB) = (lastKnownFilesByFolder[folderIndexA].GetValueOrDefault(name), lastKnownFilesByFolder[folderIndexB].GetValueOrDefault(name));
        // A copy is null if its folder never had the file. The content of a deleted file is null.
        if (copyInA?.Content == copyInB?.Content) return;
        // If only one side has changed the file since the last time, its copy replaces the other one.
        if (kind != SyncKind.AlwaysCopiesNewest)
        {
            if (copyInB != null && (copyInA == null || copyInB.ContainsAllChangesOf(copyInA)))
            {
                WriteCopy(folderIndexA, copyInB);
                return;
            }
            if (copyInA != null && (copyInB == null || copyInA.ContainsAllChangesOf(copyInB)))
            {
                WriteCopy(folderIndexB, copyInA);
                return;
            }
        }
        // Both folders have changed the file, or the tool doesn't care who has. A file wins over a deletion, and a newer file over an older one.
        var hasBWon = copyInA?.Content == null || copyInB?.Content?.IndexInWritingOrder > copyInA.Content.IndexInWritingOrder;
        if (hasBWon) ResolveConflict(folderIndexB, copyInB!, folderIndexA, copyInA);
        else ResolveConflict(folderIndexA, copyInA!, folderIndexB, copyInB);
    }

    /// <summary>Replaces the losing copy of a file by the winning one. Some tools keep the losing copy under a new name.</summary>
    private void ResolveConflict(int winningFolder, FileCopy winner, int losingFolder, FileCopy? loser)
    {
        if (loser?.Content is { } lost)
        {
            if (kind == SyncKind.KeepsBothAfterConflict)
                File.WriteAllBytes(Path.Combine(folders[losingFolder], $"{winner.Name}.conflict-{++conflictCount}"), lost.Bytes);
            // The tool keeps no copy of the losing save. Progress is lost if that contained everything that the winner contains, and more.
            else if (lost.PlayedSessionBits != winner.Content!.PlayedSessionBits && lost.ContainsSessions(winner.Content.PlayedSessionBits))
                HasOverwrittenProgress = true;
        }
        // Give the winner the higher change counts of both copies. Otherwise the next synchronisation would find the same conflict again.
        var changeCounts = loser == null ? winner.ChangeCountByFolder : [.. winner.ChangeCountByFolder.Zip(loser.ChangeCountByFolder, Math.Max)];
        var merged = winner with { ChangeCountByFolder = changeCounts };
        lastKnownFilesByFolder[winningFolder][winner.Name] = merged;
        WriteCopy(losingFolder, merged);
    }

    private void WriteCopy(int folderIndex, FileCopy copy)
    {
        lastKnownFilesByFolder[folderIndex][copy.Name] = copy;
        var path = Path.Combine(folders[folderIndex], copy.Name);
        if (copy.Content == null)
        {
            File.Delete(path);
            return;
        }
        var bytes = copy.Content.Bytes;
        // One file in twelve stays half copied until FinishHalfCopiedFiles is called.
        var isCopiedAtOnce = random.Next(12) > 0;
        if (isCopiedAtOnce)
        {
            File.WriteAllBytes(path, bytes);
            return;
        }
        var half = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        half.Write(bytes.AsSpan(0, bytes.Length / 2));
        halfCopiedFiles.Add((half, bytes[(bytes.Length / 2)..]));
    }

    /// <param name="Content">The file's content; null if it was deleted.</param>
    /// <param name="ChangeCountByFolder">For each folder, how often the file was changed there.</param>
    private sealed record FileCopy(string Name, SaveContent? Content, SaveContent? PreviousContent, int[] ChangeCountByFolder)
    {
        /// <summary>Returns whether this copy contains all changes of the other one.</summary>
        public bool ContainsAllChangesOf(FileCopy other) => ChangeCountByFolder.Zip(other.ChangeCountByFolder).All(static pair => pair.First >= pair.Second);
    }
}

/// <summary>How a tool that synchronises folders treats conflicts, which are files that both computers have changed.</summary>
internal enum SyncKind
{
    KeepsBothAfterConflict,
    KeepsNewestAfterConflict,
    /// <summary>Copies the version that was written last even without a conflict. Deleted files come back.</summary>
    AlwaysCopiesNewest,
}
