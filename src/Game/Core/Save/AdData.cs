namespace Lampwarren.Game.Core.Save;

/// <summary>Rewarded ads of one game day, counted by key.</summary>
public sealed class AdData
{
    [Passing] public string? Day;
    public Dictionary<string, int> Used = [];
    /// <summary>How often gems were paid instead.</summary>
    public Dictionary<string, int> Gem = [];
}
