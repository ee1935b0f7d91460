namespace Lampwarren.Game.Core.Save;

public sealed class CommonData
{
    /// <summary>The moment of the last write.</summary>
    public DateTime LastSaveTimeUtc = new(0, DateTimeKind.Utc);
    public long PlayTimeSeconds;
    /// <summary>How often a write was tried.</summary>
    public int SaveCount;
    public bool IsFirstPlay = true;
    /// <summary>The runs of the game that this save went through, each with the write that had the player's last change.</summary>
    public Dictionary<string, int> Runs = [];

    private const int RunsMax = 50;

    /// <summary>The youngest of <see cref="Runs"/>; nothing for a game that nobody has played.</summary>
    internal (string? Run, int Write) LastChange => Runs.Select(static run => ((string?)run.Key, run.Value)).OrderBy(static run => run.Value).LastOrDefault();

    /// <summary>The player has changed something since the last write.</summary>
    internal void Change(string run)
    {
        Runs[run] = SaveCount;
        if (Runs.Count > RunsMax) Runs.Remove(Runs.MinBy(static one => one.Value).Key);
    }

    /// <summary>All that was played in the other save is in this one, too.</summary>
    internal bool GoesOnFrom(CommonData other) => other.LastChange is ({ } run, var write) && Runs.GetValueOrDefault(run) >= write;
}
