namespace Lampwarren.Game.Core.Save;

/// <summary>The camp with its storage and furnace, the hero's profile, missions and what was reached.</summary>
public sealed partial class CampData
{
    public int Lv = 1;
    /// <summary>The smith was visited; until then the smith shows an alert.</summary>
    public bool Talked;
    public int Tutorial;
    public int SmithTutorial;
    public int FaintTutorial;
    public int MapTutorial;
    public int MissionIndex;
    public int MissionCount;
    /// <summary>The current mission is complete and waits to be claimed.</summary>
    public bool MissionReady;
    /// <summary>Profile frames granted as mission rewards.</summary>
    public List<string> MissionFrames = [];
    public string? DefaultName;
    public string Name = "냥이";
    public string Frame = "basic";
    public string Icon = "hero";
    /// <summary>How often the name was changed.</summary>
    public int Renames;
    /// <summary>Profile frames that were bought.</summary>
    public List<string> Bought = [];
    /// <summary>Slots of saved places; null for an empty slot.</summary>
    public List<Waypoint?> Waypoints = [];
    /// <summary>The highest difficulty beaten of each boss: 1 normal, 2 hard.</summary>
    public Dictionary<string, int> Cleared = [];
    public List<string> StorySeen = [];
    /// <summary>Bosses whose key accessory was given.</summary>
    public Dictionary<string, bool> KeyAcc = [];
    /// <summary>Regions reached.</summary>
    public List<string> Regions = [];
    public Dictionary<string, int> StoreMats = [];
    public List<GearItem> StoreGear = [];
    /// <summary>Opened rows of the storage; 0 while it is closed.</summary>
    public int StoreRows;
    /// <summary>One job for each furnace slot; null for an empty slot.</summary>
    public List<SmeltJob?> Furnace = [];
    public int FurnaceSlots = 2;
    public double BlessUntil;
    /// <summary>A blessing from a mission waits until the hero leaves the camp.</summary>
    public bool BlessPending;
}
