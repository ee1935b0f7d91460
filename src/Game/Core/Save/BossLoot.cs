using System.Text.Json.Serialization;

namespace Lampwarren.Game.Core.Save;

/// <summary>The contents of a boss's chest.</summary>
public sealed class BossLoot
{
    public int Gems;
    public int Token;
    /// <summary>True when the tokens include the bonus for the first win on hard. Nothing reads it yet.</summary>
    public bool TokenFirst;
    public Dictionary<string, int> Mats = [];
    public GearItem? Staff;
    public GearItem? Acc;
    /// <summary>Id of the boss that was fought.</summary>
    public string Battle = "";
    /// <summary>Difficulty of that fight: 1 normal, 2 hard.</summary>
    public int Diff;
    /// <summary>The second staff and accessory, if the player doubled the loot.</summary>
    [JsonIgnore] public GearItem? Staff2;
    [JsonIgnore] public GearItem? Acc2;
}
