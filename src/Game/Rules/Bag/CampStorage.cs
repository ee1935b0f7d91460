using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>
/// The storage at the camp: what lies in it is safe. Each move is one write of the save, so a thing is never in two places or
/// in none. Moves answer why they were refused, null when they weren't.
/// </summary>
public static class CampStorage
{
    public const int Base = 18;
    /// <summary>More cells with the row that can be bought, and its price.</summary>
    public const int RowCells = 6, RowGems = 300;
    private const int MaxRows = 1;

    public static int Cap => Base + Math.Min(Camp.StoreRows, MaxRows) * RowCells;

    public static bool RowBought => Camp.StoreRows > 0;

    private static CampData Camp => UserDataManager.Instance.Data.Camp;

    private static InventoryData Bag => UserDataManager.Instance.Data.Inventory;

    public static int Used()
    {
        var cells = Camp.StoreGear.Count;
        foreach (var (key, n) in Camp.StoreMats) cells += Inventory.CellsOf(key, n);
        return cells;
    }

    /// <summary>Gear in the order in which it was stored, then materials in the order of their catalogue.</summary>
    public static List<StoredCell> Cells() =>
        [.. Camp.StoreGear.Select(static g => new StoredCell(g, null, 0)), .. Stacks(Camp.StoreMats)];

    /// <summary>Full stacks first, of each material.</summary>
    public static IEnumerable<StoredCell> Stacks(IReadOnlyDictionary<string, int> mats)
    {
        foreach (var def in MaterialCatalog.All)
        {
            var (size, left) = (Inventory.StackOf(def.Key), mats.GetValueOrDefault(def.Key));
            for (var i = 0; left > 0; i++, left -= size) yield return new StoredCell(null, def.Key, Math.Min(size, left)) { Stack = i };
        }
    }

    /// <summary>Stores what fits.</summary>
    public static string? StoreMat(string key, int n, out int moved)
    {
        var room = Inventory.RoomIn(key, Camp.StoreMats.GetValueOrDefault(key), Cap - Used());
        var units = moved = Math.Min(Math.Min(n, Inventory.Count(key)), room);
        if (units <= 0) return Loc.Get("storage_full");
        Change(() =>
        {
            Inventory.RemoveMat(key, units);
            Camp.StoreMats[key] = Camp.StoreMats.GetValueOrDefault(key) + units;
        });
        return null;
    }

    /// <param name="g">A piece that isn't worn.</param>
    /// <param name="cat">Which list of the bag it lies in.</param>
    public static string? StoreGear(GearItem g, string cat)
    {
        if (Used() >= Cap) return Loc.Get("storage_full");
        Change(() =>
        {
            if (!ListOf(cat).Remove(g)) return;
            g.Cat = cat;
            Camp.StoreGear.Add(g);
        });
        return null;
    }

    /// <summary>Takes out what fits into the bag.</summary>
    public static string? TakeMat(string key, int n, out int moved)
    {
        var units = moved = Math.Min(Math.Min(n, Camp.StoreMats.GetValueOrDefault(key)), Inventory.MatRoom(key));
        if (units <= 0) return Loc.Get("storage_bag_mat_full");
        Change(() =>
        {
            Inventory.Take(Camp.StoreMats, key, units);
            Inventory.ForceAdd(key, units);
        });
        return null;
    }

    /// <summary>It comes back under a new id: whoever wore the old one wears nothing.</summary>
    public static string? TakeGear(GearItem g)
    {
        if (Inventory.GearRoom == 0) return Loc.Get("storage_bag_gear_full");
        Change(() =>
        {
            if (!Camp.StoreGear.Remove(g)) return;
            g.Id = ++Bag.Seq;
            ListOf(g.Cat).Add(g);
            g.Cat = null;
        });
        return null;
    }

    public static void Delete(in StoredCell cell)
    {
        var (gear, key, n) = cell;
        Change(() =>
        {
            if (gear != null) Camp.StoreGear.Remove(gear);
            else Inventory.Take(Camp.StoreMats, key!, n);
        });
    }

    /// <param name="told">What to tell the player, if anything.</param>
    public static bool BuyRow(out string? told)
    {
        told = null;
        if (RowBought) return false;
        var paid = false;
        UserDataManager.Instance.SaveTogether(() =>
        {
            if (paid = UserDataManager.Instance.Data.Currency.TrySpend(CurrencyType.Gem, RowGems)) Camp.StoreRows++;
        });
        if (paid) LogParams.GemUse("storage_row", RowGems);
        told = paid ? Loc.Get("storage_expanded", Cap, RowGems) : Loc.Get("storage_no_gems", RowGems);
        return paid;
    }

    /// <summary>The list of the bag that holds pieces of a category.</summary>
    public static List<GearItem> ListOf(string? cat) => cat switch
    {
        GearDB.Pick => Bag.Picks,
        GearDB.Armor => Bag.Armors,
        GearDB.Acc => Bag.Accs,
        GearDB.Lantern => Bag.Lanterns,
        _ => Bag.Weapons,
    };

    /// <summary>Of a stored piece.</summary>
    public static CraftBalance.Cat CatOf(GearItem g) => g.Cat switch
    {
        GearDB.Pick => CraftBalance.Cat.Pick,
        GearDB.Armor => CraftBalance.Cat.Armor,
        _ => CraftBalance.Cat.Weapon,
    };

    private static void Change(Action move)
    {
        UserDataManager.Instance.SaveTogether(() =>
        {
            move();
            Inventory.NotifyChanged();
        });
    }
}
