namespace Lampwarren.Game.Core.Save;

/// <summary>The camp with its storage and furnace, the hero's profile, the missions, and the player's progress with regions and bosses.</summary>
public sealed partial class CampData
{
    public int Lv = 1;
    /// <summary>True when the player has visited the smith. Until then, the smith shows an alert.</summary>
    public bool Talked;
    /// <summary>The step that each tutorial has reached.</summary>
    public int Tutorial;
    public int SmithTutorial;
    public int FaintTutorial;
    public int MapTutorial;
    public int MissionIndex;
    /// <summary>Progress of the current mission, in the unit that its goal counts.</summary>
    public int MissionCount;
    /// <summary>True when the current mission is complete and the player can claim its reward.</summary>
    public bool MissionReady;
    /// <summary>Ids of the profile frames that were granted as mission rewards.</summary>
    public List<string> MissionFrames = [];
    /// <summary>Unused, but kept because saves contain it.</summary>
    public string? DefaultName;
    /// <summary>Read <see cref="DisplayName"/> to show the name.</summary>
    public string Name = "냥이";
    /// <summary>Ids of the chosen profile frame and icon.</summary>
    public string Frame = "basic";
    public string Icon = "hero";
    public int Renames;
    /// <summary>Ids of the profile frames that the player bought.</summary>
    public List<string> Bought = [];
    /// <summary>The places that the player marked on the map, one for each slot. Null is an empty slot.</summary>
    public List<Waypoint?> Waypoints = [];
    /// <summary>The highest difficulty at which each boss was beaten: 1 normal, 2 hard. The keys are boss ids.</summary>
    public Dictionary<string, int> Cleared = [];
    /// <summary>Ids of the bosses whose story was shown.</summary>
    public List<string> StorySeen = [];
    /// <summary>For bosses that are certain to drop their accessory once: true when the player has received it. The keys are boss ids.</summary>
    public Dictionary<string, bool> KeyAcc = [];
    /// <summary>Keys of the regions that the hero has reached.</summary>
    public List<string> Regions = [];
    /// <summary>Materials in the camp's storage, by their key.</summary>
    public Dictionary<string, int> StoreMats = [];
    public List<GearItem> StoreGear = [];
    /// <summary>Number of additional rows that the player has bought for the storage.</summary>
    public int StoreRows;
    /// <summary>One job for each furnace slot. Null is an empty slot.</summary>
    public List<SmeltJob?> Furnace = [];
    public int FurnaceSlots = 2;
    /// <summary>Unused, but kept because saves contain it.</summary>
    public double BlessUntil;
    /// <summary>True when a mission has granted a blessing that will begin as soon as the hero leaves the camp.</summary>
    public bool BlessPending;
}
