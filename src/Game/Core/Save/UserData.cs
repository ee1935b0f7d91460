namespace Lampwarren.Game.Core.Save;

/// <summary>
/// The root of the save tree. What the file holds is exactly the public fields of these records, in the order in
/// which they are declared; a field's initial value is what a new save starts with and what it keeps when an older
/// save lacks it.
/// </summary>
public sealed class UserData
{
    [Passing] public CommonData Common = new();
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

    /// <summary>A new game is worth no file beside another until its first wall, kill, find or reward.</summary>
    internal bool IsWorthless => Common.Runs.Count == 0 && Cave is { Broken: 0, Kills: 0, Done.Count: 0 } && Camp is { Lv: 1, MissionIndex: 0 }
        && Inventory.SeenMats.Count == 0 && Log is { AdsCount: 0, InappCount: 0 };
}
