using System.Collections.Immutable;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>The rules of lanterns: which kinds there are, which ones the hero has, and which one he wears.</summary>
public static partial class LanternBalance
{
    /// <summary>Id of the lantern that every hero starts with.</summary>
    public const string Basic = "basic-wood";
    /// <summary>Id of the lantern that makes ore in the walls visible and sometimes finds an additional ore.</summary>
    public const string MinerLanternId = "miner";
    public const float MinerExtraOreChance = 0.15f;
    public const int MinerOreSightCells = 12;

    /// <summary>A lantern's light begins to fade and ends this much nearer to the hero than the table says. In design pixels.</summary>
    public const float InShift = 120, OutShift = 100;

    /// <summary>Without a lantern, the hero's sight begins to fade and ends at these radii. In design pixels.</summary>
    public const float NoneIn = 80, NoneOut = 280;

    private static readonly Color DefaultLightColor = new(1, 0.72f, 0.38f);

    private static readonly GearRecordCache<Lantern> LanternCache =
        new(GearDB.Lantern, row => GearDB.LanternOf(row.idx) is { } details ? new Lantern(row, details) : null);

    public static event Action? WornChanged;

    public static ImmutableArray<Lantern> All => LanternCache.All;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => WornChanged = null);

    private static InventoryData? Bag => UserDataManager.Instance.IsLoaded ? UserDataManager.Instance.Data.Inventory : null;

    /// <summary>
    /// The lantern that the hero wears, null when he took it off. If he no longer has the lantern that the save names, he wears the
    /// one that he started with. The same holds before a save is loaded.
    /// </summary>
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

    /// <summary>The worn lantern as a piece of the bag. If the bag has two of the same kind, the first one counts as worn.</summary>
    public static GearItem? WornPiece => Bag is { } bag ? FindPiece(bag.Lanterns, WornId) : null;

    public static Lantern? Of(string? id)
    {
        foreach (var lantern in All)
            if (lantern.Id == id) return lantern;
        return null;
    }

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

    /// <summary>Whether the hero carries or wears this lantern.</summary>
    public static bool Owned(string? id) => Bag is { } bag ? FindPiece(bag.Lanterns, id) != null : id == Basic;

    /// <summary>Whether the player has this lantern, on the hero or in the camp storage.</summary>
    public static bool Have(string? id) => Owned(id) || Bag != null && FindPiece(UserDataManager.Instance.Data.Camp.StoreGear, id) != null;

    /// <summary>Adds a new lantern to the bag. Returns null when the bag already has one of this kind.</summary>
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

    public static void UnequipLantern()
    {
        if (Bag is not { } bag) return;
        bag.LanternOn = "";
        WornChanged?.Invoke();
        Inventory.NotifyChanged();
    }

    private static GearItem? FindPiece(List<GearItem> items, string? id)
    {
        if (id == null) return null;
        foreach (var item in items)
            if (item.LanternKey == id) return item;
        return null;
    }
}
