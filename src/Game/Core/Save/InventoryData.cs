namespace Lampwarren.Game.Core.Save;

/// <summary>The bag, and which gear the hero wears. The fields that end in "On" contain the id of the worn piece, or −1 for none.</summary>
public sealed class InventoryData
{
    /// <summary>Amounts of the materials in the bag, by their key.</summary>
    public Dictionary<string, int> Mats = [];
    public List<GearItem> Weapons = [];
    public List<GearItem> Armors = [];
    public List<GearItem> Picks = [];
    public List<GearItem> Accs = [];
    public List<GearItem> Lanterns = [];
    /// <summary>Keys of all materials that have ever been in the bag.</summary>
    public HashSet<string> SeenMats = [];
    public int WeaponOn = -1;
    public int ArmorOn = -1;
    public int PickOn = -1;
    public int AccOn = -1;
    public int AccOn2 = -1;
    /// <summary>Key of the worn lantern; empty for none.</summary>
    public string LanternOn = "";
    /// <summary>The highest <see cref="GearItem.Id"/> that was given to a piece of gear.</summary>
    public int Seq;
    /// <summary>True when the hero has received the gear with which a new game begins.</summary>
    public bool Started;
}
