using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>Remembers everything that was ever written into a file. Files with the same bytes share one <see cref="SaveContent"/>.</summary>
internal sealed class SaveContentCache
{
    private readonly Dictionary<(UInt128 Start, long Size), SaveContent> contentsByStart = [];
    private readonly Dictionary<string, (string Name, SaveContent Content)[]> filesByFolder = [];

    /// <summary>Returns a folder's files, the oldest content first. Names contain random numbers, so their order would differ between two runs.</summary>
    public (string Name, SaveContent Content)[] GetFiles(string folder) =>
        filesByFolder.TryGetValue(folder, out var files) ? files : filesByFolder[folder] = ReadFolder(folder);

    /// <summary>Call this after changing files in a folder. Otherwise <see cref="GetFiles"/> returns the old ones.</summary>
    public void ForgetFolder(string folder) => filesByFolder.Remove(folder);

    private (string Name, SaveContent Content)[] ReadFolder(string folder) =>
        [.. Directory.GetFiles(folder).Select(file => (Name: Path.GetFileName(file), Content: GetContent(file)))
            .OrderBy(static file => file.Content.CreationNumber).ThenBy(static file => file.Name)];

    private SaveContent GetContent(string path)
    {
        // Each save begins with 16 random bytes. Recognising it by these and its length is faster than reading the whole file again.
        using var file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        Span<byte> start = stackalloc byte[16];
        // A half copied file may be shorter.
        start.Clear();
        RandomAccess.Read(file, start, fileOffset: 0);
        var key = (MemoryMarshal.Read<UInt128>(start), RandomAccess.GetLength(file));
        if (!contentsByStart.TryGetValue(key, out var content)) contentsByStart[key] = content = new(contentsByStart.Count, File.ReadAllBytes(path));
        return content;
    }
}

/// <summary>
/// The content of a save file, and what was played in it. Everything that a player does in these histories has a number: each hour of playing, and
/// each short fight. A set of them is a BigInteger, in which the bit with that number is 1.
/// </summary>
internal sealed class SaveContent(int number, byte[] bytes)
{
    private readonly Lazy<BigInteger> playedSessionBits = new(() =>
        SaveFile.TryDecode(bytes, out var text, out _) && UserDataJson.Deserialize<UserData>(text) is { } data ? GetPlayedSessionBits(data) : BigInteger.MinusOne);
    /// <summary>Contents that were written later have higher numbers.</summary>
    public int CreationNumber => number;
    public byte[] Bytes => bytes;

    /// <summary>Everything that was played in this save; −1 if the file is damaged or only half copied.</summary>
    public BigInteger PlayedSessionBits => playedSessionBits.Value;
    public bool IsIntact => PlayedSessionBits >= 0;
    public bool ContainsSessions(BigInteger sessionBits) => IsIntact && PlayedSessionBits.IncludesSessions(sessionBits);

    /// <summary>Notes what was played as a bought profile frame, because the game doesn't use these to find out what a save contains.</summary>
    public static void AddPlayedSession(UserData data, int session) => data.Camp.Bought.Add($"{session}");

    public static BigInteger GetPlayedSessionBits(UserData data) =>
        data.Camp.Bought.Aggregate(BigInteger.Zero, static (sum, thing) => sum | BigInteger.One << int.Parse(thing, CultureInfo.InvariantCulture));
}

/// <summary>Compares sets of things that were played. <see cref="SaveContent"/> explains their bits.</summary>
internal static class SessionBits
{
    public static bool IncludesSessions(this BigInteger sessionBits, BigInteger otherSessionBits) => (otherSessionBits & ~sessionBits).IsZero;
    /// <summary>Returns how many things of the second set the first one lacks.</summary>
    public static int CountMissingSessions(this BigInteger sessionBits, BigInteger otherSessionBits) => (int)BigInteger.PopCount(otherSessionBits & ~sessionBits);
}
