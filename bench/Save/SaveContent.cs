using System.Globalization;
using Lampwarren.Game.Core.Save;

namespace Lampwarren.Bench.Save;

/// <summary>
/// The content of a save file, and what was played in it. A session is an hour of playing or a short fight in a simulation, and has a
/// number. A set of sessions is a BigInteger. For example, its bit 5 is 1 if the set contains session 5.
/// </summary>
internal sealed class SaveContent(int indexInWritingOrder, byte[] bytes)
{
    private readonly Lazy<BigInteger> playedSessionBits = new(() =>
        SaveFile.TryDecode(bytes, out var text, out _) && UserDataJson.Deserialize<UserData>(text) is { } data ? GetSessionBits(data) : BigInteger.MinusOne);

    public int IndexInWritingOrder => indexInWritingOrder;
    public byte[] Bytes => bytes;

    /// <summary>The sessions that were played in this save; −1 if the file is damaged or only half copied.</summary>
    public BigInteger PlayedSessionBits => playedSessionBits.Value;
    public bool IsIntact => PlayedSessionBits >= 0;
    public bool ContainsSessions(BigInteger sessionBits) => IsIntact && PlayedSessionBits.IncludesSessions(sessionBits);

    /// <summary>Notes a session in the save. It is stored as a bought profile frame, because the game ignores these when it compares saves.</summary>
    public static void AddPlayedSession(UserData data, int sessionNumber) => data.Camp.Bought.Add($"{sessionNumber}");

    public static BigInteger GetSessionBits(UserData data) =>
        data.Camp.Bought.Aggregate(BigInteger.Zero, static (sum, thing) => sum | BigInteger.One << int.Parse(thing, CultureInfo.InvariantCulture));
}

internal readonly record struct SavedFile(string Name, SaveContent Content);

/// <summary>Compares sets of sessions. <see cref="SaveContent"/> explains their bits.</summary>
internal static class SessionBits
{
    public static bool IncludesSessions(this BigInteger sessionBits, BigInteger otherBits) => (otherBits & ~sessionBits).IsZero;
    /// <summary>Returns how many sessions of the second set the first one lacks.</summary>
    public static int CountSessionsOnlyInOther(this BigInteger sessionBits, BigInteger otherBits) => (int)BigInteger.PopCount(otherBits & ~sessionBits);
}
