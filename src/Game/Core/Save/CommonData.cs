using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save;

public sealed class CommonData
{
    /// <summary>The moment of the last write.</summary>
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    public long PlayTimeSeconds;
    /// <summary>How often a write was tried.</summary>
    public int SaveCount;
    public bool IsFirstPlay = true;
    /// <summary>
    /// The runs of the game in which this save was played, each with the number of its last write that contained something played.
    /// Empty while nothing worth keeping has happened in a new game.
    /// </summary>
    public Dictionary<string, int> Runs = [];

    private const int RunsMax = 50;
    private const string Old = "old ";

    /// <summary>True when an older version of the game wrote the file, which listed no runs.</summary>
    [JsonIgnore] internal bool IsOld;

    /// <summary>The last write that contained something played: its run, and its number.</summary>
    internal (string? Run, int Write) Stamp => Runs.Select(static run => ((string?)run.Key, run.Value)).OrderBy(static run => run.Value).LastOrDefault();

    internal void Enter((string? Run, int Write) stamp)
    {
        Runs[stamp.Run!] = stamp.Write;
        if (Runs.Count > RunsMax) Runs.Remove(Runs.MinBy(static one => one.Value).Key);
    }

    /// <summary>Lists the file itself as a run, because an older version of the game listed none.</summary>
    internal void EnterOld(UInt128 mark)
    {
        IsOld = true;
        Enter((Old + mark, SaveCount));
    }

    /// <summary>All that was played in the other save is in this one, too.</summary>
    internal bool Holds((string? Run, int Write) other) => other.Run == null || Runs.GetValueOrDefault(other.Run) >= other.Write;
}
