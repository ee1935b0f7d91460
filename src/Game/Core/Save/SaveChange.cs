namespace Lampwarren.Game.Core.Save;

/// <summary>What has changed since the last write, the least important change first. Each value includes the ones before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>Only fields marked with <see cref="MinorAttribute"/> have changed, or a caller asked for a write.</summary>
    Minor,
    /// <summary>The player has made progress.</summary>
    Progress,
    /// <summary>Progress after a minute of play. If another save has replaced the main file, this session's save now replaces it in turn.</summary>
    ProgressInChosenSave,
}
