namespace Lampwarren.Bench.Save;

/// <summary>How a tool that synchronises folders treats conflicts, which are files that both computers have changed.</summary>
internal enum SyncKind
{
    KeepsBothAfterConflict,
    KeepsNewestAfterConflict,
    /// <summary>Copies the version that was written last even without a conflict. Deleted files come back.</summary>
    AlwaysCopiesNewest,
}

/// <summary>
/// Simulates a tool that synchronises the save folders of several computers. It is late, it doesn't copy all files at once, and some files are
/// only half copied for a while.
/// </summary>
internal sealed class SyncTool(string[] folders, SaveContents contents, SyncKind kind, Random random)
{
    /// <summary>What the tool knows about the files of each folder, by their names. It also remembers deleted files.</summary>
    private readonly Dictionary<string, Copy>[] lastKnownCopies = [.. folders.Select(static _ => new Dictionary<string, Copy>())];
    private readonly List<(FileStream File, byte[] Missing)> halfCopied = [];
    private int conflictCount;

    public SyncKind Kind => kind;

    /// <summary>True when the tool has replaced a save by one with less in it, only because that one was written later.</summary>
    public bool HasReplacedSaveByOneWithLess { get; private set; }

    public void SynchroniseFolders(int folderA, int folderB)
    {
        FinishCopying();
        NoteChanges(folderA);
        NoteChanges(folderB);
        var names = lastKnownCopies[folderA].Keys.Union(lastKnownCopies[folderB].Keys).ToArray();
        // Synchronise only the main file, only the backup, or all files. Half of the time, each file is left out with a probability of 30 %.
        var onlyName = random.Next(6) switch { 0 => "SaveData.dat", 1 => "SaveData.dat.bak", _ => null };
        var chance = random.Next(2) == 0 ? 1 : 0.7;
        foreach (var name in names)
            if (onlyName == null ? random.NextDouble() < chance : name == onlyName) SynchroniseFile(name, folderA, folderB);
        contents.ForgetFiles(folders[folderA]);
        contents.ForgetFiles(folders[folderB]);
    }

    /// <summary>Completes the half copied files, even if they were renamed meanwhile.</summary>
    public void FinishCopying()
    {
        foreach (var (file, missing) in halfCopied)
        {
            file.Write(missing);
            file.Dispose();
        }
        if (halfCopied.Count > 0) Array.ForEach(folders, contents.ForgetFiles);
        halfCopied.Clear();
    }

    /// <summary>Brings back a deleted file, like a computer that was switched off for a long time.</summary>
    public void RestoreDeletedFile(int folder)
    {
        NoteChanges(folder);
        // Sort them, so that the same seed always chooses the same file.
        var deleted = lastKnownCopies[folder].Values.Where(static copy => copy is { Content: null, PreviousContent: not null })
            .OrderBy(static copy => copy.PreviousContent!.Number).ToArray();
        if (deleted.Length == 0) return;
        var copy = deleted[random.Next(deleted.Length)];
        File.WriteAllBytes(Path.Combine(folders[folder], copy.Name), copy.PreviousContent!.Bytes);
        contents.ForgetFiles(folders[folder]);
    }

    /// <summary>Counts the changes since the last call. These counts show later which of two copies is based on the other one.</summary>
    private void NoteChanges(int folder)
    {
        var files = contents.GetFiles(folders[folder]).ToDictionary(static file => file.Name, static file => file.Content);
        foreach (var name in files.Keys.Union(lastKnownCopies[folder].Keys).ToArray())
        {
            var content = files.GetValueOrDefault(name);
            var last = lastKnownCopies[folder].GetValueOrDefault(name);
            if (content == last?.Content) continue;
            var changeCounts = last?.ChangeCounts.ToArray() ?? new int[folders.Length];
            changeCounts[folder]++;
            // If the file comes back after a deletion, its previous content is the one from before the deletion.
            lastKnownCopies[folder][name] = new Copy(name, content, last?.Content ?? last?.PreviousContent, changeCounts);
        }
    }

    private void SynchroniseFile(string name, int folderA, int folderB)
    {
        var (copyInA, copyInB) = (lastKnownCopies[folderA].GetValueOrDefault(name), lastKnownCopies[folderB].GetValueOrDefault(name));
        if (copyInA?.Content == copyInB?.Content) return;
        // If only one side has changed the file since the last time, its copy replaces the other one.
        if (kind != SyncKind.AlwaysCopiesNewest)
        {
            if (copyInB != null && (copyInA == null || copyInB.IsBasedOn(copyInA)))
            {
                WriteCopy(folderA, copyInB);
                return;
            }
            if (copyInA != null && (copyInB == null || copyInA.IsBasedOn(copyInB)))
            {
                WriteCopy(folderB, copyInA);
                return;
            }
        }
        // Both have changed it, or the tool always copies the newest one. An existing file wins over a deletion, and a newer file over an older one.
        var hasBWon = copyInA?.Content == null || copyInB?.Content?.Number > copyInA.Content.Number;
        if (hasBWon) ResolveConflict(folderB, copyInB!, folderA, copyInA);
        else ResolveConflict(folderA, copyInA!, folderB, copyInB);
    }

    /// <summary>Replaces the losing copy of a file by the winning one. Some tools keep the losing copy under a new name.</summary>
    private void ResolveConflict(int winningFolder, Copy winner, int losingFolder, Copy? loser)
    {
        if (loser?.Content is { } lost)
        {
            if (kind == SyncKind.KeepsBothAfterConflict)
                File.WriteAllBytes(Path.Combine(folders[losingFolder], $"{winner.Name}.conflict-{++conflictCount}"), lost.Bytes);
            // The replaced save contained everything that the winner contains, and more.
            else if (lost.PlayedBits != winner.Content!.PlayedBits && lost.ContainsBits(winner.Content.PlayedBits)) HasReplacedSaveByOneWithLess = true;
        }
        // The winner counts as based on both copies from now on.
        var changeCounts = loser == null ? winner.ChangeCounts : [.. winner.ChangeCounts.Zip(loser.ChangeCounts, Math.Max)];
        var merged = winner with { ChangeCounts = changeCounts };
        lastKnownCopies[winningFolder][winner.Name] = merged;
        WriteCopy(losingFolder, merged);
    }

    private void WriteCopy(int folder, Copy copy)
    {
        lastKnownCopies[folder][copy.Name] = copy;
        var path = Path.Combine(folders[folder], copy.Name);
        if (copy.Content == null)
        {
            File.Delete(path);
            return;
        }
        var bytes = copy.Content.Bytes;
        // One file in twelve stays half copied until FinishCopying is called.
        var isCopiedAtOnce = random.Next(12) > 0;
        if (isCopiedAtOnce)
        {
            File.WriteAllBytes(path, bytes);
            return;
        }
        var half = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        half.Write(bytes.AsSpan(0, bytes.Length / 2));
        halfCopied.Add((half, bytes[(bytes.Length / 2)..]));
    }

    /// <param name="Content">The file's content; null if it was deleted.</param>
    /// <param name="ChangeCounts">For each folder, how often the file was changed there.</param>
    private sealed record Copy(string Name, SaveContent? Content, SaveContent? PreviousContent, int[] ChangeCounts)
    {
        /// <summary>Returns whether this copy contains all changes of the other one.</summary>
        public bool IsBasedOn(Copy other) => ChangeCounts.Zip(other.ChangeCounts).All(static pair => pair.First >= pair.Second);
    }
}
