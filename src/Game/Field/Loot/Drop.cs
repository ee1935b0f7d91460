using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>A stack of a material, or a piece of gear, on the ground.</summary>
public sealed class Drop
{
    public string Key = "";
    public int N;
    public Vector2 Pos;
    public GearItem? Gear;
}
