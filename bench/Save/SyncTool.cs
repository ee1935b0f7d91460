namespace Lampwarren.Bench.Save;

/// <summary>
/// A fair tool that keeps some folders alike: whole files, a while later, deletions too. What was changed at two places stays at both, one
/// of them under a name of the tool's own.
/// </summary>
internal sealed class SyncTool(string[] folders, Random random)
{
    private readonly Dictionary<string, Copy>[] known = [.. folders.Select(static _ => new Dictionary<string, Copy>())];
    private int clock, conflicts;

    /// <summary>Takes some of the files that differ from one folder to another, and back.</summary>
    public void Exchange(int a, int b, double share = 0.8)
    {
        Look(a);
        Look(b);
        foreach (var name in known[a].Keys.Union(known[b].Keys).ToArray())
            if (random.NextDouble() < share) Settle(name, a, b);
    }

    /// <summary>As from a device that was away for long: a name that was deleted stands there again.</summary>
    public void BringBack(int at)
    {
        Look(at);
        var gone = known[at].Where(static one => one.Value is { Bytes: null, Before: not null }).ToArray();
        if (gone.Length == 0) return;
        var (name, copy) = gone[random.Next(gone.Length)];
        File.WriteAllBytes(Path.Combine(folders[at], name), copy.Before!);
    }

    /// <summary>Notices what changed in a folder since the tool last looked.</summary>
    private void Look(int at)
    {
        var here = Directory.GetFiles(folders[at]).ToDictionary(static path => Path.GetFileName(path), File.ReadAllBytes);
        foreach (var name in here.Keys.Union(known[at].Keys).ToArray())
        {
            var (now, was) = (here.GetValueOrDefault(name), known[at].GetValueOrDefault(name));
            if (Same(now, was?.Bytes)) continue;
            var versions = was?.Versions.ToArray() ?? new int[folders.Length];
            versions[at]++;
            known[at][name] = new Copy(now, was?.Bytes ?? was?.Before, versions, ++clock);
        }
    }

    private void Settle(string name, int a, int b)
    {
        var (one, two) = (known[a].GetValueOrDefault(name), known[b].GetValueOrDefault(name));
        if (one == null || two != null && two.Follows(one)) (a, b, one, two) = (b, a, two, one);
        if (two == null || one!.Follows(two))
        {
            Put(name, b, one!);
            return;
        }
        // Changed at both: a deletion gives way, else the younger one has the name.
        if (one.Bytes == null || two.Bytes != null && two.Changed > one.Changed) (a, b, one, two) = (b, a, two, one);
        if (two.Bytes != null && !Same(one.Bytes, two.Bytes))
            File.WriteAllBytes(Path.Combine(folders[b], $"{name}.conflict-{++conflicts}"), two.Bytes);
        var both = one with { Versions = [.. one.Versions.Zip(two.Versions, Math.Max)] };
        known[a][name] = both;
        Put(name, b, both);
    }

    private void Put(string name, int at, Copy copy)
    {
        known[at][name] = copy;
        var path = Path.Combine(folders[at], name);
        if (copy.Bytes == null) File.Delete(path);
        else File.WriteAllBytes(path, copy.Bytes);
    }

    private static bool Same(byte[]? a, byte[]? b) => a == null ? b == null : b != null && a.AsSpan().SequenceEqual(b);

    /// <param name="Bytes">Null where the file was deleted.</param>
    /// <param name="Before">What stood there until then.</param>
    /// <param name="Versions">How often each folder changed it.</param>
    private sealed record Copy(byte[]? Bytes, byte[]? Before, int[] Versions, int Changed)
    {
        public bool Follows(Copy other) => Versions.Zip(other.Versions).All(static pair => pair.First >= pair.Second);
    }
}
