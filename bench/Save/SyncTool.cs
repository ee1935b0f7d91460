namespace Lampwarren.Bench.Save;

internal enum SyncKind
{
    /// <summary>What was changed at two places stays at both, one of them under a name of the tool's own.</summary>
    KeepsBoth,

    /// <summary>What was changed at two places becomes the file that was written last.</summary>
    KeepsNewest,

    /// <summary>Always copies the file that was written last, and knows nothing of deletions.</summary>
    CopiesNewest,
}

/// <summary>A tool that keeps some folders alike: a while later, not always all files at once, some of them in two goes.</summary>
internal sealed class SyncTool(string[] folders, SaveContents contents, SyncKind kind, Random random)
{
    private readonly Dictionary<string, Copy>[] known = [.. folders.Select(static _ => new Dictionary<string, Copy>())];
    private readonly List<(FileStream File, byte[] Other)> halves = [];
    private int conflicts;

    public SyncKind Kind => kind;

    /// <summary>A file that held nothing new replaced one with more in it, only because it was written later.</summary>
    public bool HasBuried { get; private set; }

    /// <summary>Takes some of the files that differ from one folder to another, and back.</summary>
    public void Exchange(int a, int b)
    {
        Finish();
        Look(a);
        Look(b);
        var names = known[a].Keys.Union(known[b].Keys).ToArray();
        // Save and backup come together, or one of them alone, or whatever is ready.
        var only = random.Next(6) switch { 0 => "SaveData.dat", 1 => "SaveData.dat.bak", _ => null };
        var share = random.Next(2) == 0 ? 1 : 0.7;
        foreach (var name in names)
            if (only == null ? random.NextDouble() < share : name == only) Settle(name, a, b);
        contents.Touched(folders[a]);
        contents.Touched(folders[b]);
    }

    /// <summary>Files that were only half there become whole, whatever they are called by now.</summary>
    public void Finish()
    {
        foreach (var (file, rest) in halves)
        {
            file.Write(rest);
            file.Dispose();
        }
        if (halves.Count > 0) Array.ForEach(folders, contents.Touched);
        halves.Clear();
    }

    /// <summary>As from a device that was away for long: a name that was deleted stands there again.</summary>
    public void BringBack(int at)
    {
        Look(at);
        var gone = known[at].Values.Where(static one => one is { Now: null, Before: not null }).OrderBy(static one => one.Before!.Number).ToArray();
        if (gone.Length == 0) return;
        var copy = gone[random.Next(gone.Length)];
        File.WriteAllBytes(Path.Combine(folders[at], copy.Name), copy.Before!.Bytes);
        contents.Touched(folders[at]);
    }

    /// <summary>Notices what changed in a folder since the tool last looked.</summary>
    private void Look(int at)
    {
        var here = contents.In(folders[at]).ToDictionary(static file => file.Name, static file => file.Content);
        foreach (var name in here.Keys.Union(known[at].Keys).ToArray())
        {
            var (now, was) = (here.GetValueOrDefault(name), known[at].GetValueOrDefault(name));
            if (now == was?.Now) continue;
            var versions = was?.Versions.ToArray() ?? new int[folders.Length];
            versions[at]++;
            known[at][name] = new Copy(name, now, was?.Now ?? was?.Before, versions);
        }
    }

    private void Settle(string name, int a, int b)
    {
        var (one, two) = (known[a].GetValueOrDefault(name), known[b].GetValueOrDefault(name));
        if (one?.Now == two?.Now) return;
        var remembers = kind != SyncKind.CopiesNewest;
        if (remembers && (one == null || two != null && two.Follows(one))) (a, b, one, two) = (b, a, two, one);
        if (remembers && (two == null || one!.Follows(two)))
        {
            Put(b, one!);
            return;
        }
        // Changed at both: a deletion gives way, else the younger one has the name.
        if (one?.Now == null || two?.Now != null && two.Now.Number > one.Now.Number) (a, b, one, two) = (b, a, two, one);
        if (two?.Now is { } loser)
        {
            if (kind == SyncKind.KeepsBoth) File.WriteAllBytes(Path.Combine(folders[b], $"{name}.conflict-{++conflicts}"), loser.Bytes);
            else if (loser.Played != one!.Now!.Played && loser.Holds(one.Now.Played)) HasBuried = true;
        }
        var both = one! with { Versions = two == null ? one!.Versions : [.. one!.Versions.Zip(two.Versions, Math.Max)] };
        known[a][name] = both;
        Put(b, both);
    }

    private void Put(int at, Copy copy)
    {
        known[at][copy.Name] = copy;
        var path = Path.Combine(folders[at], copy.Name);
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
        halves.Add((half, bytes[(bytes.Length / 2)..]));
    }

    /// <param name="Now">Null where the file was deleted.</param>
    /// <param name="Before">What stood there until then.</param>
    /// <param name="Versions">How often each folder changed it.</param>
    private sealed record Copy(string Name, SaveContent? Now, SaveContent? Before, int[] Versions)
    {
        public bool Follows(Copy other) => Versions.Zip(other.Versions).All(static pair => pair.First >= pair.Second);
    }
}
