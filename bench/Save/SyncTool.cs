namespace Lampwarren.Bench.Save;

/// <summary>How a tool that synchronises folders treats conflicts.</summary>
internal enum SyncKind
{
    /// <summary>If both computers have changed a file, both versions are kept, one of them under a new name.</summary>
    KeepsBoth,

    /// <summary>If both computers have changed a file, only the version that was written last is kept.</summary>
    KeepsNewest,

    /// <summary>Always copies the version that was written last. Deleted files come back.</summary>
    CopiesNewest,
}

/// <summary>
/// Simulates a tool that synchronises the save folders of several computers. It is late, it doesn't copy all files at once, and some files are
/// only half copied for a while.
/// </summary>
internal sealed class SyncTool(string[] folders, SaveContents contents, SyncKind kind, Random random)
{
    /// <summary>What the tool knows about the files of each folder, by their names.</summary>
    private readonly Dictionary<string, Copy>[] known = [.. folders.Select(static _ => new Dictionary<string, Copy>())];
    /// <summary>Files that are only half copied, with the bytes that are still missing.</summary>
    private readonly List<(FileStream File, byte[] Missing)> halfCopied = [];
    private int conflicts;

    public SyncKind Kind => kind;

    /// <summary>True when the tool has replaced a save by one with less in it, only because that one was written later.</summary>
    public bool HasReplacedByLess { get; private set; }

    /// <summary>Synchronises some of the files in two folders.</summary>
    public void Exchange(int a, int b)
    {
        FinishCopying();
        FindChanges(a);
        FindChanges(b);
        var names = known[a].Keys.Union(known[b].Keys).ToArray();
        // Only the main file, only the backup, or some of all files.
        var only = random.Next(6) switch { 0 => "SaveData.dat", 1 => "SaveData.dat.bak", _ => null };
        var share = random.Next(2) == 0 ? 1 : 0.7;
        foreach (var name in names)
            if (only == null ? random.NextDouble() < share : name == only) SynchroniseFile(name, a, b);
        contents.ForgetFiles(folders[a]);
        contents.ForgetFiles(folders[b]);
    }

    /// <summary>Completes the half copied files, even if they were renamed meanwhile.</summary>
    public void FinishCopying()
    {
        foreach (var (file, rest) in halfCopied)
        {
            file.Write(rest);
            file.Dispose();
        }
        if (halfCopied.Count > 0) Array.ForEach(folders, contents.ForgetFiles);
        halfCopied.Clear();
    }

    /// <summary>Brings back a deleted file, like a computer that was switched off for a long time.</summary>
    public void RestoreDeletedFile(int folder)
    {
        FindChanges(folder);
        var gone = known[folder].Values.Where(static one => one is { Now: null, Before: not null }).OrderBy(static one => one.Before!.Number).ToArray();
        if (gone.Length == 0) return;
        var copy = gone[random.Next(gone.Length)];
        File.WriteAllBytes(Path.Combine(folders[folder], copy.Name), copy.Before!.Bytes);
        contents.ForgetFiles(folders[folder]);
    }

    /// <summary>Notices which files of a folder have changed since the last call.</summary>
    private void FindChanges(int folder)
    {
        var here = contents.GetFiles(folders[folder]).ToDictionary(static file => file.Name, static file => file.Content);
        foreach (var name in here.Keys.Union(known[folder].Keys).ToArray())
        {
            var (now, was) = (here.GetValueOrDefault(name), known[folder].GetValueOrDefault(name));
            if (now == was?.Now) continue;
            var versions = was?.Versions.ToArray() ?? new int[folders.Length];
            versions[folder]++;
            known[folder][name] = new Copy(name, now, was?.Now ?? was?.Before, versions);
        }
    }

    private void SynchroniseFile(string name, int a, int b)
    {
        var (one, two) = (known[a].GetValueOrDefault(name), known[b].GetValueOrDefault(name));
        if (one?.Now == two?.Now) return;
        var remembers = kind != SyncKind.CopiesNewest;
        if (remembers && (one == null || two != null && two.IsBasedOn(one))) (a, b, one, two) = (b, a, two, one);
        if (remembers && (two == null || one!.IsBasedOn(two)))
        {
            WriteCopy(b, one!);
            return;
        }
        // Both have changed it. An existing file wins over a deletion, and otherwise the younger file gets the name.
        if (one?.Now == null || two?.Now != null && two.Now.Number > one.Now.Number) (a, b, one, two) = (b, a, two, one);
        if (two?.Now is { } loser)
        {
            if (kind == SyncKind.KeepsBoth) File.WriteAllBytes(Path.Combine(folders[b], $"{name}.conflict-{++conflicts}"), loser.Bytes);
            else if (loser.Played != one!.Now!.Played && loser.Contains(one.Now.Played)) HasReplacedByLess = true;
        }
        var both = one! with { Versions = two == null ? one!.Versions : [.. one!.Versions.Zip(two.Versions, Math.Max)] };
        known[a][name] = both;
        WriteCopy(b, both);
    }

    private void WriteCopy(int folder, Copy copy)
    {
        known[folder][copy.Name] = copy;
        var path = Path.Combine(folders[folder], copy.Name);
        if (copy.Now == null)
        {
            File.Delete(path);
            return;
        }
        var bytes = copy.Now.Bytes;
        if (random.Next(12) > 0)
        {
            File.WriteAllBytes(path, bytes);
            return;
        }
        var half = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, 0);
        half.Write(bytes.AsSpan(0, bytes.Length / 2));
        halfCopied.Add((half, bytes[(bytes.Length / 2)..]));
    }

    /// <param name="Now">The file's content; null if it was deleted.</param>
    /// <param name="Before">The content before the last change.</param>
    /// <param name="Versions">For each folder, how often the file was changed there.</param>
    private sealed record Copy(string Name, SaveContent? Now, SaveContent? Before, int[] Versions)
    {
        /// <summary>Returns whether this version contains all changes of the other one.</summary>
        public bool IsBasedOn(Copy other) => Versions.Zip(other.Versions).All(static pair => pair.First >= pair.Second);
    }
}
