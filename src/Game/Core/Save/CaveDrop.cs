namespace Lampwarren.Game.Core.Save;

/// <summary>An item on the ground: a piece of gear, or an amount of a material.</summary>
public sealed class CaveDrop
{
    public string K = "";
    public float X;
    public float Y;
    public int N;
    public GearItem? Gear;
    /// <summary>The player put it there.</summary>
    public bool Laid;
}
