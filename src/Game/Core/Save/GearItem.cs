namespace Lampwarren.Game.Core.Save;

/// <summary>
/// One piece of gear that the player owns. The same object moves between the bag, the storage, a lost bag, the ground and chests, so it
/// is in only one of them at a time.
/// </summary>
public sealed partial class GearItem
{
    /// <summary>Unique within the save.</summary>
    public int Id;
    /// <summary>Number of its row in the gear table.</summary>
    public int Idx;
    /// <summary>Level of the piece. For staffs and accessories this is their grade.</summary>
    public int Lv;
    /// <summary>A shiny weapon or cape is 10 % stronger. No piece becomes shiny yet.</summary>
    public bool Shiny;
    public List<GearOption> Opts = [];
    /// <summary>New bonuses from a reroll, while the player hasn't accepted or rejected them; otherwise null.</summary>
    public List<GearOption>? NewOpts;
    /// <summary>Number of stars of an accessory.</summary>
    public int Star;
    /// <summary>For a piece outside the bag, the bag's list to which it belongs: "weapon", "armor", "pick", "acc" or "lantern".</summary>
    public string? Cat;
}
