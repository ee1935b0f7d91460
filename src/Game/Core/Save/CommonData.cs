using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save;

/// <summary>Facts about the save itself. They tell whether it contains everything that was played in another save.</summary>
public sealed class CommonData
{
    /// <summary>The moment of the last write.</summary>
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    /// <summary>Unused, but kept because saves contain it.</summary>
    public long PlayTimeSeconds;
    /// <summary>Number of attempts to write this save.</summary>
    public int SaveCount;
    /// <summary>Unused, but kept because saves contain it.</summary>
    public bool IsFirstPlay = true;
    /// <summary>
    /// The runs of the game in which this save was played, each with the number of its last write that contained something played.
    /// Empty while nothing worth keeping has happened in a new game.
    /// </summary>
    public Dictionary<string, int> Runs = [];

    private const int MaxRuns = 50;
    private const string OldFilePrefix = "old ";

    /// <summary>True when an older version of the game wrote the file, which listed no runs.</summary>
    [JsonIgnore] internal bool IsFromOldVersion;

    /// <summary>The last write that contained something played: its run, and its number. The run is null if there was none.</summary>
    internal (string? Run, int Number) LastPlayedWrite =>
        Runs.Select(static run => ((string?)run.Key, run.Value)).OrderBy(static run => run.Value).LastOrDefault();

    internal void AddWrite((string? Run, int Number) write)
    {
        Runs[write.Run!] = write.Number;
        if (Runs.Count > MaxRuns) Runs.Remove(Runs.MinBy(static run => run.Value).Key);
    }

    /// <summary>Lists the file itself as a run, because an older version of the game listed none.</summary>
    internal void AddOldFile(UInt128 fileId)
    {
        IsFromOldVersion = true;
        AddWrite((OldFilePrefix + fileId, SaveCount));
    }

    /// <summary>Returns whether everything that was played until a write of another save is in this save, too.</summary>
    internal bool Contains((string? Run, int Number) write) => write.Run == null || Runs.GetValueOrDefault(write.Run) >= write.Number;
}
