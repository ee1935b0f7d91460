namespace Lampwarren.Game.Core.Tables;

/// <summary>The spell of a staff. The key of the gear row decides which spell is cast.</summary>
public sealed class GearStaffData
{
    public int idx { get; set; }
    /// <summary>The spell's name, as shown to the player.</summary>
    public string spell { get; set; } = "";
    public int mana { get; set; }
}
