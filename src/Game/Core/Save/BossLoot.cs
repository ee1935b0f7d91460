using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save;

/// <summary>What one boss chest pays out.</summary>
public sealed class BossLoot
{
    public int Gems;
    /// <summary>Boss tokens.</summary>
    public int Token;
    public bool TokenFirst;
    public Dictionary<string, int> Mats = [];
    public GearItem? Staff;
    public GearItem? Acc;
    /// <summary>Id of the boss that was fought.</summary>
    public string Battle = "";
    public int Diff;
    /// <summary>The second pieces of a doubled payout.</summary>
    [JsonIgnore] public GearItem? Staff2;
    [JsonIgnore] public GearItem? Acc2;
}
