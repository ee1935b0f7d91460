namespace Lampwarren.Game.Core.Save;

/// <summary>What has changed since the last write, the least important change first. Each value includes the ones before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>Only fields marked with <see cref="MinorAttribute"/> have changed, or a caller asked for a write.</summary>
    Minor,
    /// <summary>The player has made progress.</summary>
    Progress,
    /// <summary>The player has made progress, and has chosen this session's save as the main file. See UserDataManager.Messages.cs.</summary>
    ProgressInChosenSave,
}
