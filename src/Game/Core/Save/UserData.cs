namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The root of the save. The file contains the public fields of this class and of the records below it, in the order of their
/// declaration. A new save begins with the initial values of the fields. Older saves get them for fields that they lack.
/// </summary>
public sealed class UserData
{
    [Minor] public CommonData Common = new();
    public CurrencyData Currency = new();
    public BuildingData Building = new();
    public OptionData Option = new();
    public InventoryData Inventory = new();
    public CampData Camp = new();
    public CaveData Cave = new();
    public TrainData Train = new();
    public ShopData Shop = new();
    public AdData Ad = new();
    public LogData Log = new();

    /// <summary>True until a new game's first broken wall, kill, found material or reward. Such a save needn't be kept beside another one.</summary>
    internal bool IsWorthless => Common.Runs.Count == 0 && Cave is { Broken: 0, Kills: 0, Done.Count: 0 } && Camp is { Lv: 1, MissionIndex: 0 }
        && Inventory.SeenMats.Count == 0 && Log is { AdsCount: 0, InappCount: 0 };
}
