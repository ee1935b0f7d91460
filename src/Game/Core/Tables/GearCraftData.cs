namespace Lampwarren.Game.Core.Tables;

/// <summary>The recipe for the gear row with the same idx.</summary>
public sealed class GearCraftData
{
    public int idx { get; set; }
    /// <summary>The idx of the gear row that is made. It is the same as <see cref="idx"/>.</summary>
    public int result { get; set; }
    /// <summary>Crafting uses up one older piece of gear. This is the idx of its gear row, or 0 if no piece is needed.</summary>
    public int need { get; set; }
    /// <summary>The materials, each as "key:count".</summary>
    public List<string> mats { get; set; } = [];
}
