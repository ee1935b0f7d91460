namespace Lampwarren.Game.Core.Save;

/// <summary>
/// One owned piece of gear, in the save as in the running game. A piece moves between the bag, the storage, a lost bag,
/// drops and chests as one object, so it lies in one of them at a time.
/// </summary>
public sealed partial class GearItem
{
    /// <summary>Unique within the save.</summary>
    public int Id;
    /// <summary>The row of the gear table.</summary>
    public int Idx;
    /// <summary>The level; the grade of staffs and accessories.</summary>
    public int Lv;
    public bool Shiny;
    public List<GearOption> Opts = [];
    /// <summary>Rerolled options that the player may still take or leave.</summary>
    public List<GearOption>? NewOpts;
    /// <summary>Stars of an accessory.</summary>
    public int Star;
    /// <summary>The list that a loose piece belongs in: "weapon", "armor", "pick", "acc" or "lantern".</summary>
    public string? Cat;
}
