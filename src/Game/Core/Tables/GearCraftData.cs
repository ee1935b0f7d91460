namespace Lampwarren.Game.Core.Tables;

/// <summary>The recipe of the gear row with the same idx.</summary>
public sealed class GearCraftData
{
    public int idx { get; set; }
    public int result { get; set; }

    /// <summary>The gear row of which one piece is used up; 0 for none.</summary>
    public int need { get; set; }

    /// <summary>Materials as "key:count".</summary>
    public List<string> mats { get; set; } = [];
}
