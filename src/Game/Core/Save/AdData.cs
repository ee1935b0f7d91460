namespace Lampwarren.Game.Core.Save;

/// <summary>How often the player used each rewarded offer on one game day. The keys name the offers.</summary>
public sealed class AdData
{
    /// <summary>The game day for which the numbers are valid.</summary>
    [Minor] public string? Day;
    /// <summary>Number of ads watched.</summary>
    public Dictionary<string, int> Used = [];
    /// <summary>Number of times that the player paid gems instead of watching an ad.</summary>
    public Dictionary<string, int> Gem = [];
}
