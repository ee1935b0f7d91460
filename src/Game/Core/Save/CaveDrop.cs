namespace Lampwarren.Game.Core.Save;

/// <summary>An item on the ground: a piece of gear, or an amount of a material.</summary>
public sealed class CaveDrop
{
    /// <summary>Key of the material, or "gear".</summary>
    public string K = "";
    public float X;
    public float Y;
    /// <summary>Amount of the material.</summary>
    public int N;
    public GearItem? Gear;
    /// <summary>True when the player took the item out of the bag and put it down here.</summary>
    public bool Laid;
}
