namespace Lampwarren.Game.Core.Save;

/// <summary>What has changed since the last write, the least important change first. Each value includes the ones before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>Only fields marked with <see cref="MinorAttribute"/> have changed, or a caller asked for a write.</summary>
    Minor,
    /// <summary>The player has made progress.</summary>
    Progress,
    /// <summary>Progress, and the player has played for a minute. If there are two saves, they have thereby chosen this session's save.</summary>
    ProgressInChosenSave,
}
