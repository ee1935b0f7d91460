using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>All that ever stood in a file, numbered as it was written. Two files with the same bytes have the same content.</summary>
internal sealed class SaveContents
{
    private readonly Dictionary<(UInt128 Start, long Size), SaveContent> all = [];
    private readonly Dictionary<string, (string Name, SaveContent Content)[]> seen = [];

    /// <summary>The files of a folder, the oldest content first: their names hold random digits, and a history must repeat itself.</summary>
    public (string Name, SaveContent Content)[] In(string folder) => seen.TryGetValue(folder, out var files) ? files : seen[folder] = Look(folder);

    /// <summary>Whoever may have changed a file there says so.</summary>
    public void Touched(string folder) => seen.Remove(folder);

    private (string Name, SaveContent Content)[] Look(string folder) =>
        [.. Directory.GetFiles(folder).Select(file => (Name: Path.GetFileName(file), Content: At(file)))
            .OrderBy(static file => file.Content.Number).ThenBy(static file => file.Name)];

    private SaveContent At(string path)
    {
        using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        Span<byte> start = stackalloc byte[16];
        start.Clear();
        RandomAccess.Read(file, start, 0);
        var key = (MemoryMarshal.Read<UInt128>(start), RandomAccess.GetLength(file));
        if (!all.TryGetValue(key, out var content)) all[key] = content = new SaveContent(all.Count, File.ReadAllBytes(path));
        return content;
    }
}

internal sealed class SaveContent(int number, byte[] bytes)
{
    private readonly Lazy<BigInteger> played = new(() =>
        SaveFile.TryDecode(bytes, out var text, out _) && UserDataJson.Deserialize<UserData>(text) is { } data ? PlayedIn(data) : BigInteger.MinusOne);

    /// <summary>The greater, the later it was written.</summary>
    public int Number => number;

    public byte[] Bytes => bytes;

    public bool IsWhole => Played >= 0;

    /// <summary>A bit for each thing that was played; −1 where it's no whole save.</summary>
    public BigInteger Played => played.Value;

    public bool Holds(BigInteger things) => IsWhole && (things & ~Played).IsZero;

    /// <summary>The game's own account of what was played is tried here, so the truth stands where it doesn't look: among the frames that he bought.</summary>
    public static void Mark(UserData data, int thing) => data.Camp.Bought.Add($"{thing}");

    public static BigInteger PlayedIn(UserData data) =>
        data.Camp.Bought.Aggregate(BigInteger.Zero, static (sum, thing) => sum | BigInteger.One << int.Parse(thing, CultureInfo.InvariantCulture));
}
