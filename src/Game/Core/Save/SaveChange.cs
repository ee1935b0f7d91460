namespace Lampwarren.Game.Core.Save;

/// <summary>What has happened since the last write. Each value includes the ones before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>Only fields marked with <see cref="MinorAttribute"/> have changed, or somebody asked for a write.</summary>
    Minor,
    /// <summary>Something was played.</summary>
    Played,
    /// <summary>Something was played, and the player has chosen this game instead of another save. See UserDataManager.News.cs.</summary>
    Chosen,
}
