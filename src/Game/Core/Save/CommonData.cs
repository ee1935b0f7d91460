using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save;

// When players share their saves between computers, the same save may be continued on both. The game must then find out whether one save
// includes all progress of the other. So each save lists the sessions that added progress to it. A session is the time from one start of the
// game to its end. Writes are numbered, and the list contains for each session the number of its last write with new progress.
// Example: the newest progress of save A is write 7 of session S. Save B includes all progress of A if it lists session S with 7 or more.

/// <summary>Facts about the save itself, and the list that tells which progress it includes.</summary>
public sealed class CommonData
{
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    /// <summary>Unused, but kept because saves contain it.</summary>
    public long PlayTimeSeconds;
    /// <summary>Number of attempts to write this save.</summary>
    public int SaveCount;
    /// <summary>Unused, but kept because saves contain it.</summary>
    public bool IsFirstPlay = true;
    /// <summary>The id of each session, and the number of its last write with new progress. Empty until a new game has its first progress.</summary>
    public Dictionary<string, int> Runs = [];

    private const int MaxSessions = 50;
    private const string RunsKeyPrefixForOldVersions = "old ";

    /// <summary>True when the file was written by an older version of the game, which didn't list sessions.</summary>
    [JsonIgnore] internal bool IsFromOldVersion;

    /// <summary>The session that added the newest progress, and the number of its write. The session is null if there is no progress.</summary>
    internal (string? Session, int WriteNumber) NewestProgress =>
        Runs.Select(static entry => ((string?)entry.Key, entry.Value)).OrderBy(static entry => entry.Value).LastOrDefault();

    internal void MarkSessionProgressAsIncluded((string? Session, int WriteNumber) newest)
    {
        Runs[newest.Session!] = newest.WriteNumber;
        if (Runs.Count > MaxSessions) Runs.Remove(Runs.MinBy(static entry => entry.Value).Key);
    }

    /// <summary>Adds an entry that stands for all progress in the file of an older version, which didn't list sessions.</summary>
    internal void CountOldVersionFileAsSession(UInt128 fileId)
    {
        IsFromOldVersion = true;
        MarkSessionProgressAsIncluded((RunsKeyPrefixForOldVersions + fileId, SaveCount));
    }

    /// <summary>Returns whether this save includes all progress of the save that has this <see cref="NewestProgress"/>.</summary>
    internal bool IncludesProgressUpTo((string? Session, int WriteNumber) newest) =>
        newest.Session == null || Runs.GetValueOrDefault(newest.Session) >= newest.WriteNumber;
}
