namespace Lampwarren.Game.Core.Save;

/// <summary>The bag and what is worn; a worn place holds the piece's id, −1 for none.</summary>
public sealed class InventoryData
{
    public Dictionary<string, int> Mats = [];
    public List<GearItem> Weapons = [];
    public List<GearItem> Armors = [];
    public List<GearItem> Picks = [];
    public List<GearItem> Accs = [];
    public List<GearItem> Lanterns = [];
    /// <summary>Every material that was ever in the bag.</summary>
    public HashSet<string> SeenMats = [];
    public int WeaponOn = -1;
    public int ArmorOn = -1;
    public int PickOn = -1;
    public int AccOn = -1;
    public int AccOn2 = -1;
    /// <summary>Key of the worn lantern; empty for none.</summary>
    public string LanternOn = "";
    /// <summary>The last gear id handed out.</summary>
    public int Seq;
    /// <summary>The starting kit was given.</summary>
    public bool Started;
}
