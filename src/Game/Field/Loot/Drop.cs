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
    /// <summary>The player put it there: it stays at its place.</summary>
    public bool Laid;
    /// <summary>Just laid there, or found there at the start: not picked up before the hero has walked away.</summary>
    public bool Lock;
    /// <summary>Seconds for which it still pulses because the bag had no room.</summary>
    public float Full;
    public GearItem? Gear;

    internal DropView? View;
}
