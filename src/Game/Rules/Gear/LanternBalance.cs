using System.Collections.Immutable;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>Which lanterns there are, which the hero has and which is worn.</summary>
public static partial class LanternBalance
{
    /// <summary>The lantern that every hero gets first.</summary>
    public const string Basic = "basic-wood";
    /// <summary>Lights up ore in the walls, and now and then finds one more.</summary>
    public const string Miner = "miner";
    public const float MinerOre = 0.15f;
    /// <summary>So many cells away.</summary>
    public const int MinerSight = 12;

    /// <summary>How much wider the table's radii are than the light.</summary>
    public const float InShift = 120, OutShift = 100;

    /// <summary>Radii of what the hero sees without a lantern.</summary>
    public const float NoneIn = 80, NoneOut = 280;

    private static readonly Color Amber = new(1, 0.72f, 0.38f);

    private static readonly GearRecords<Lantern> Records =
        new(GearDB.Lantern, row => GearDB.LanternOf(row.idx) is { } more ? new Lantern(row, more) : null);

    /// <summary>The hero put another lantern on.</summary>
    public static event Action? WornChanged;

    public static ImmutableArray<Lantern> All => Records.All;

    private static readonly StaticReset Resets = new(static () => WornChanged = null);

    private static InventoryData? Bag =>
        UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Inventory : null;

    /// <summary>What the hero wears; null for nothing. A lantern that is gone gives way to the first one.</summary>
    public static Lantern? Worn
    {
        get
        {
            if (Bag is { } bag)
            {
                if (string.IsNullOrEmpty(bag.LanternOn)) return null;
                if (Owned(bag.LanternOn) && Of(bag.LanternOn) is { } worn) return worn;
                if (!Owned(Basic)) return null;
            }
            return All.FirstOrDefault();
        }
    }

    public static string? WornId => Worn?.Id;

    /// <summary>The piece of the bag that he wears: of two of a kind the first.</summary>
    public static GearItem? WornPiece => Bag is { } bag ? Find(bag.Lanterns, WornId) : null;

    public static Lantern? Of(string? id)
    {
        foreach (var lantern in All)
            if (lantern.Id == id) return lantern;
        return null;
    }

    /// <summary>Key of the region that a lantern belongs to.</summary>
    public static string RegionKey(Lantern? lantern) => lantern?.Region switch
    {
        "이끼 숲" => "moss",
        "꿀벌 둥지" => "hive",
        "사막" => "desert",
        "얼음 동굴" => "ice",
        "수정 성소" => "crystal",
        "지옥" => "hell",
        _ => "camp",
    };

    /// <summary>It's in the bag or worn.</summary>
    public static bool Owned(string? id) => Bag is { } bag ? Find(bag.Lanterns, id) != null : id == Basic;

    /// <summary>It's in the bag, worn or in the camp storage.</summary>
    public static bool Have(string? id) =>
        Owned(id) || Bag != null && Find(UserDataManager.Instance.Data.Camp.StoreGear, id) != null;

    /// <summary>Puts a new lantern into the bag; null for one that is there already.</summary>
    public static GearItem? Give(string? id)
    {
        if (Bag is not { } bag || Owned(id) || Of(id) is not { } lantern) return null;
        var item = Inventory.NewItem(lantern.Idx);
        item.Cat = GearDB.Lantern;
        bag.Lanterns.Add(item);
        Inventory.NotifyChanged();
        return item;
    }

    public static void Equip(string? id)
    {
        if (Bag is not { } bag || !Owned(id) || Of(id) is not { } lantern) return;
        bag.LanternOn = lantern.Id;
        WornChanged?.Invoke();
        Inventory.NotifyChanged();
    }

    /// <summary>The hero goes without a light.</summary>
    public static void TakeOff()
    {
        if (Bag is not { } bag) return;
        bag.LanternOn = "";
        WornChanged?.Invoke();
        Inventory.NotifyChanged();
    }

    private static GearItem? Find(List<GearItem> items, string? id)
    {
        if (id == null) return null;
        foreach (var item in items)
            if (item.Lantern == id) return item;
        return null;
    }
}
