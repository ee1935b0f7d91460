namespace Lampwarren.Game.Core.Save;

/// <summary>What has changed since the last write, the least important change first. Each value includes the ones before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>Only fields marked with <see cref="MinorAttribute"/> have changed, or other code has requested a write without any change.</summary>
    Minor,
    /// <summary>The player has made progress.</summary>
    Progress,
    /// <summary>Progress after a minute of play, which chooses this session's save. It then replaces any other save in the main file.</summary>
    ProgressInChosenSave,
}
