using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>A stack of a material, or a piece of gear, on the ground.</summary>
public sealed class Drop
{
    public const string GearKey = "gear";

    public string Key = "";
    /// <summary>How many; 1 for gear.</summary>
    public int N;
    public Vector2 Pos;
    /// <summary>Where it is in its bobbing.</summary>
    public float T;
    /// <summary>Thrown out by the player: not picked up again before he has walked away.</summary>
    public bool Lock;
    /// <summary>Seconds for which it still pulses because the bag had no room.</summary>
    public float Full;
    public GearItem? Gear;

    internal DropView? View;
}
