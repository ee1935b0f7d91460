namespace Lampwarren.Game.Core.Save;

public sealed class CommonData
{
    /// <summary>The moment of the last write.</summary>
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    public long PlayTimeSeconds;
    /// <summary>How often a write was tried.</summary>
    public int SaveCount;
    public bool IsFirstPlay = true;
    /// <summary>The runs of the game that this save went through, each with its last write; none while a new game is worth nothing yet.</summary>
    public Dictionary<string, int> Runs = [];

    private const int RunsMax = 50;
    private const string Old = "old ";

    /// <summary>A game wrote it that named no runs: only by itself it's known.</summary>
    internal bool IsOld => Runs.Count == 1 && Stamp.Run!.StartsWith(Old, StringComparison.Ordinal);

    /// <summary>Which write of which run this is.</summary>
    internal (string? Run, int Write) Stamp => Runs.Select(static run => ((string?)run.Key, run.Value)).OrderBy(static run => run.Value).LastOrDefault();

    internal void Enter((string? Run, int Write) stamp)
    {
        Runs[stamp.Run!] = stamp.Write;
        if (Runs.Count > RunsMax) Runs.Remove(Runs.MinBy(static one => one.Value).Key);
    }

    internal void EnterOld(UInt128 mark) => Enter((Old + mark, SaveCount));

    /// <summary>All that was played in the other save is in this one, too.</summary>
    internal bool Holds((string? Run, int Write) other) => other.Run == null || Runs.GetValueOrDefault(other.Run) >= other.Write;
}
