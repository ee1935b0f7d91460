using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>
/// The rules of the hero's bag: materials, gear, and which gear he wears. The data itself is in the save. Materials lie in
/// cells; a cell holds one stack of a material.
/// </summary>
public static partial class Inventory
{
    /// <summary>Largest number of units in one cell. <see cref="WallStack"/> is for wall materials.</summary>
    public const int Stack = 99;
    public const int WallStack = 999;

    public const int BaseMatSlots = 24;
    public const int PassMatSlots = 12;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        MatAdded = null;
        Changed = null;
    });

    /// <summary>Called when material was added to the bag, with its key and the number of units.</summary>
    public static event Action<string, int>? MatAdded;

    /// <summary>Called when anything changed in the bag, or what the hero wears.</summary>
    public static event Action? Changed;

    public static bool HasPass => UserDataManager.Instance.IsLoaded && UserDataManager.Instance.Data.Shop.Pass;

    /// <summary>Whether the player bought access to the camp storage from everywhere.</summary>
    public static bool HasRemote => UserDataManager.Instance.IsLoaded && UserDataManager.Instance.Data.Shop.Remote;

    /// <summary>The current time in milliseconds since 1970-01-01 00:00 UTC.</summary>
    public static double NowMs => (Clock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static int MatSlots => HasPass ? BaseMatSlots + PassMatSlots : BaseMatSlots;

    private static InventoryData Data => UserDataManager.Instance.Data.Inventory;

    private static Dictionary<string, int> StoredMaterials => UserDataManager.Instance.Data.Camp.StoreMats;

    public static int StackOf(string? key) => MaterialCatalog.Get(key)?.Kind == MaterialCatalog.Kind.Wall ? WallStack : Stack;

    /// <summary>Returns the number of cells that this many units of a material fill.</summary>
    public static int CellsOf(string? key, int count)
    {
        var stack = StackOf(key);
        return count <= 0 ? 0 : (count - 1) / stack + 1;
    }

    /// <summary>Returns the number of cells that all materials fill.</summary>
    /// <param name="incoming">Units that are still flying to the hero. They count as if they were in the bag.</param>
    public static int MatCells(IReadOnlyDictionary<string, int>? incoming = null)
    {
        var cells = 0;
        foreach (var def in MaterialCatalog.All) cells += CellsOf(def.Key, Count(def.Key, incoming));
        return cells;
    }

    /// <summary>Returns the number of units that still fit: into the last stack of the material, and into all free cells.</summary>
    public static int MatRoom(string key, IReadOnlyDictionary<string, int>? incoming = null) =>
        CountAddableUnits(key, Count(key, incoming), MatSlots - MatCells(incoming));

    public static int Count(string? key) => key == null ? 0 : Data.Mats.GetValueOrDefault(key);

    /// <summary>Returns the number of units in the bag and the camp storage together.</summary>
    public static int Total(string? key) => key == null ? 0 : Count(key) + StoredMaterials.GetValueOrDefault(key);

    public static bool CanSpend(Dictionary<string, int> cost)
    {
        foreach (var (key, count) in cost)
            if (Total(key) < count) return false;
        return true;
    }

    /// <summary>Adds as many units as fit and returns their number.</summary>
    public static int AddMat(string? key, int count)
    {
        if (count <= 0 || !MaterialCatalog.Has(key)) return 0;
        count = Math.Min(count, MatRoom(key));
        ForceAdd(key, count);
        return count;
    }

    /// <summary>Adds all units, even if the bag is full. Otherwise boss tokens that the player bought could be lost.</summary>
    public static void ForceAdd(string? key, int count)
    {
        if (count <= 0 || !MaterialCatalog.Has(key)) return;
        Data.Mats[key] = Count(key) + count;
        Data.SeenMats.Add(key);
        MatAdded?.Invoke(key, count);
        NotifyChanged();
    }

    public static void RemoveMat(string key, int count)
    {
        RemoveUnits(Data.Mats, key, count);
        NotifyChanged();
    }

    /// <summary>Pays a cost, first from the bag and then from the storage. Returns false and changes nothing if both together have too little.</summary>
    public static bool Spend(Dictionary<string, int> cost)
    {
        if (!CanSpend(cost)) return false;
        foreach (var (key, count) in cost)
        {
            var fromBag = Math.Min(Count(key), count);
            if (fromBag > 0) RemoveUnits(Data.Mats, key, fromBag);
            if (count > fromBag) RemoveUnits(StoredMaterials, key, count - fromBag);
        }
        NotifyChanged();
        return true;
    }

    /// <summary>Notifies all listeners and requests a save. Call it after changing the gear lists or what is worn.</summary>
    public static void NotifyChanged()
    {
        Changed?.Invoke();
        UserDataManager.Instance.Save();
    }

    /// <summary>Returns the number of units that fit into a container with this many free cells and this many units of the same material.</summary>
    internal static int CountAddableUnits(string key, int unitsHeld, int freeCells)
    {
        var stack = StackOf(key);
        var inLastStack = unitsHeld % stack;
        return (inLastStack == 0 ? 0 : stack - inLastStack) + Math.Max(0, freeCells) * stack;
    }

    internal static void RemoveUnits(Dictionary<string, int> materials, string key, int count)
    {
        var left = materials.GetValueOrDefault(key) - count;
        if (left > 0) materials[key] = left;
        else materials.Remove(key);
    }

    private static int Count(string key, IReadOnlyDictionary<string, int>? incoming) => Count(key) + (incoming?.GetValueOrDefault(key) ?? 0);
}
