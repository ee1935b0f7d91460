using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>
/// The storage at the camp. Items in it are safe when the hero faints. Each move between bag and storage is one write of the
/// save, so that an item is never in both places or in neither. The methods that store and take return null when they
/// succeeded, otherwise a text that tells the player why they didn't.
/// </summary>
public static class CampStorage
{
    public const int CellsWithoutExtraRow = 18;
    public const int ExtraRowCells = 6;
    public const int ExtraRowGemPrice = 300;
    private const int MaxExtraRows = 1;

    public static int Capacity => CellsWithoutExtraRow + Math.Min(Camp.StoreRows, MaxExtraRows) * ExtraRowCells;

    public static bool HasExtraRow => Camp.StoreRows > 0;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static InventoryData Bag => UserDataManager.Instance.Data.Inventory;

    public static int CountUsedCells()
    {
        var cells = Camp.StoreGear.Count;
        foreach (var (key, count) in Camp.StoreMats) cells += Inventory.CellsOf(key, count);
        return cells;
    }

    /// <summary>Returns the gear in the order in which it was stored, then the materials in the order of their catalogue.</summary>
    public static List<StoredCell> GetCells() => [.. Camp.StoreGear.Select(static item => new StoredCell(item, null, 0)), .. SplitIntoStacks(Camp.StoreMats)];

    /// <summary>Splits amounts of materials into cells. Each material has its full stacks first.</summary>
    public static IEnumerable<StoredCell> SplitIntoStacks(IReadOnlyDictionary<string, int> materials)
    {
        foreach (var def in MaterialCatalog.All)
        {
            var (size, left) = (Inventory.StackOf(def.Key), materials.GetValueOrDefault(def.Key));
            for (var i = 0; left > 0; i++, left -= size) yield return new StoredCell(null, def.Key, Math.Min(size, left)) { MaterialStackIndex = i };
        }
    }

    /// <summary>Moves units of a material from the bag into the storage, as many as fit.</summary>
    public static string? StoreMaterialOrGetProblem(string key, int count, out int moved)
    {
        int storedUnits = Camp.StoreMats.GetValueOrDefault(key), freeCells = Capacity - CountUsedCells();
        var room = Inventory.CountAddableUnits(key, storedUnits, freeCells);
        // The lambda below can't use an out parameter.
        var units = Math.Min(Math.Min(count, Inventory.Count(key)), room);
        moved = units;
        if (units <= 0) return Loc.Get("storage_full");
        ApplyAndSave(() =>
        {
            Inventory.RemoveMat(key, units);
            Camp.StoreMats[key] = Camp.StoreMats.GetValueOrDefault(key) + units;
        });
        return null;
    }

    /// <summary>Moves a piece of gear from the bag into the storage.</summary>
    /// <param name="item">A piece from the bag that isn't worn.</param>
    /// <param name="category">Category of the bag's list that contains the piece, such as <see cref="GearDB.Pick"/>.</param>
    public static string? StoreGearOrGetProblem(GearItem item, string category)
    {
        if (CountUsedCells() >= Capacity) return Loc.Get("storage_full");
        ApplyAndSave(() =>
        {
            if (!GetBagList(category).Remove(item)) return;
            item.Cat = category;
            Camp.StoreGear.Add(item);
        });
        return null;
    }

    /// <summary>Moves units of a material from the storage into the bag, as many as fit.</summary>
    public static string? WithdrawMaterialOrGetProblem(string key, int count, out int moved)
    {
        // The lambda below can't use an out parameter.
        var units = Math.Min(Math.Min(count, Camp.StoreMats.GetValueOrDefault(key)), Inventory.MatRoom(key));
        moved = units;
        if (units <= 0) return Loc.Get("storage_bag_mat_full");
        ApplyAndSave(() =>
        {
            Inventory.RemoveUnits(Camp.StoreMats, key, units);
            Inventory.ForceAdd(key, units);
        });
        return null;
    }

    public static string? WithdrawGearOrGetProblem(GearItem item)
    {
        if (Inventory.GearRoom == 0) return Loc.Get("storage_bag_gear_full");
        ApplyAndSave(() =>
        {
            if (!Camp.StoreGear.Remove(item)) return;
            // The save names worn gear by id and may still contain the old id. With a new one, the piece isn't worn at once.
            item.Id = ++Bag.Seq;
            GetBagList(item.Cat).Add(item);
            // Only pieces outside the bag need to remember to which list they belong (Cat).
            item.Cat = null;
        });
        return null;
    }

    public static void DeleteContentOf(in StoredCell cell)
    {
        var (gear, key, count) = cell;
        ApplyAndSave(() =>
        {
            if (gear != null) Camp.StoreGear.Remove(gear);
            else Inventory.RemoveUnits(Camp.StoreMats, key!, count);
        });
    }

    /// <summary>Buys the extra row of cells for gems. Returns false when it is bought already or too expensive.</summary>
    public static bool BuyExtraRow(out string? message)
    {
        message = null;
        if (HasExtraRow) return false;
        var paid = false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            paid = UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, ExtraRowGemPrice);
            if (paid) Camp.StoreRows++;
        });
        if (paid) LogParams.GemUse("storage_row", ExtraRowGemPrice);
        message = paid ? Loc.Get("storage_expanded", Capacity, ExtraRowGemPrice) : Loc.Get("storage_no_gems", ExtraRowGemPrice);
        return paid;
    }

    public static List<GearItem> GetBagList(string? category) => category switch
    {
        GearDB.Pick => Bag.Picks,
        GearDB.Armor => Bag.Armors,
        GearDB.Acc => Bag.Accs,
        GearDB.Lantern => Bag.Lanterns,
        _ => Bag.Weapons,
    };

    public static CraftBalance.Cat GetForgeCategory(GearItem item) => item.Cat switch
    {
        GearDB.Pick => CraftBalance.Cat.Pick,
        GearDB.Armor => CraftBalance.Cat.Armor,
        _ => CraftBalance.Cat.Weapon,
    };

    private static void ApplyAndSave(Action change)
    {
        UserDataManager.Instance.SaveTogether(() =>
        {
            change();
            Inventory.NotifyChanged();
        });
    }
}
