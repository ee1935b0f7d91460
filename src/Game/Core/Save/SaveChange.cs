namespace Lampwarren.Game.Core.Save;

/// <summary>What has happened since the last write, each more than the one before.</summary>
internal enum SaveChange
{
    None,
    /// <summary>The cat walked about, or somebody asked for a write: no reason to take the place from another save.</summary>
    Passing,
    Played,
    /// <summary>Played by somebody who has had time to leave the place to a save that came.</summary>
    Chosen,
}
