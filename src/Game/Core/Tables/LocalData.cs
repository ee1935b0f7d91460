namespace Lampwarren.Game.Core.Tables;

/// <summary>One text in the game's three languages.</summary>
public sealed class LocalData
{
    public string key { get; set; } = "";
    public string ko { get; set; } = "";
    public string en { get; set; } = "";
    public string ja { get; set; } = "";
}
