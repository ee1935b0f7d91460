using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Rules.Bag;

/// <summary>
/// What the hero carries: materials, gear and what is worn. All of it lies in the save tree; here are the rules by
/// which it changes.
/// </summary>
public static partial class Inventory
{
    /// <summary>Units in one cell of the bag; wall materials stack higher.</summary>
    public const int Stack = 99, WallStack = 999;

    public const int BaseMatSlots = 24;
    /// <summary>More cells with the bag pass.</summary>
    public const int PassMatSlots = 12;

    private static readonly StaticReset Resets = new(() =>
    {
        MatAdded = null;
        Changed = null;
    });

    /// <summary>Material came into the bag: its key and how much of it.</summary>
    public static event Action<string, int>? MatAdded;

    /// <summary>Anything in the bag or on the hero changed.</summary>
    public static event Action? Changed;

    public static bool HasPass => UserDataManager.Instance.IsLoaded && UserDataManager.Instance.Data.Shop.Pass;

    /// <summary>The camp storage is within reach everywhere.</summary>
    public static bool HasRemote => UserDataManager.Instance.IsLoaded && UserDataManager.Instance.Data.Shop.Remote;

    /// <summary>Milliseconds since 1970-01-01 00:00 UTC.</summary>
    public static double NowMs => (Clock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static int MatSlots => HasPass ? BaseMatSlots + PassMatSlots : BaseMatSlots;

    private static InventoryData Data => UserDataManager.Instance.Data.Inventory;

    private static Dictionary<string, int> Store => UserDataManager.Instance.Data.Camp.StoreMats;

    public static int StackOf(string? key) =>
        MaterialCatalog.Get(key)?.Kind == MaterialCatalog.Kind.Wall ? WallStack : Stack;

    /// <summary>Cells that so many units take.</summary>
    public static int CellsOf(string? key, int n)
    {
        var stack = StackOf(key);
        return n <= 0 ? 0 : (n - 1) / stack + 1;
    }

    /// <param name="extra">Amounts on their way, counted as if they were in the bag.</param>
    public static int MatCells(IReadOnlyDictionary<string, int>? extra = null)
    {
        var cells = 0;
        foreach (var def in MaterialCatalog.All) cells += CellsOf(def.Key, Count(def.Key, extra));
        return cells;
    }

    /// <summary>Units that still fit: what is left in the last stack, and all free cells.</summary>
    public static int MatRoom(string key, IReadOnlyDictionary<string, int>? extra = null) =>
        RoomIn(key, Count(key, extra), MatSlots - MatCells(extra));

    public static int Count(string? key) => key == null ? 0 : Data.Mats.GetValueOrDefault(key);

    /// <summary>In the bag and in the camp storage.</summary>
    public static int Total(string? key) => key == null ? 0 : Count(key) + Store.GetValueOrDefault(key);

    public static bool CanSpend(Dictionary<string, int> cost)
    {
        foreach (var (key, n) in cost)
            if (Total(key) < n) return false;
        return true;
    }

    /// <summary>Adds what fits and returns how much that was.</summary>
    public static int AddMat(string? key, int n)
    {
        if (n <= 0 || !MaterialCatalog.Has(key)) return 0;
        n = Math.Min(n, MatRoom(key));
        ForceAdd(key, n);
        return n;
    }

    /// <summary>Adds everything, even above what the bag holds.</summary>
    public static void ForceAdd(string? key, int n)
    {
        if (n <= 0 || !MaterialCatalog.Has(key)) return;
        Data.Mats[key] = Count(key) + n;
        Data.SeenMats.Add(key);
        MatAdded?.Invoke(key, n);
        NotifyChanged();
    }

    public static void RemoveMat(string key, int n)
    {
        Take(Data.Mats, key, n);
        NotifyChanged();
    }

    /// <summary>Pays from the bag first and then from the storage; false, and nothing changes, when both lack something.</summary>
    public static bool Spend(Dictionary<string, int> cost)
    {
        if (!CanSpend(cost)) return false;
        foreach (var (key, n) in cost)
        {
            var fromBag = Math.Min(Count(key), n);
            if (fromBag > 0) Take(Data.Mats, key, fromBag);
            if (n > fromBag) Take(Store, key, n - fromBag);
        }
        NotifyChanged();
        return true;
    }

    /// <summary>For whoever edited the gear lists or what is worn: tells everybody and asks for a save.</summary>
    public static void NotifyChanged()
    {
        Changed?.Invoke();
        UserDataManager.Instance.Save();
    }

    /// <summary>What fits where so many of a material lie already, and so many cells are free.</summary>
    internal static int RoomIn(string key, int held, int freeCells)
    {
        var stack = StackOf(key);
        var last = held % stack;
        return (last == 0 ? 0 : stack - last) + Math.Max(0, freeCells) * stack;
    }

    internal static void Take(Dictionary<string, int> mats, string key, int n)
    {
        var left = mats.GetValueOrDefault(key) - n;
        if (left > 0) mats[key] = left;
        else mats.Remove(key);
    }

    private static int Count(string key, IReadOnlyDictionary<string, int>? extra) =>
        Count(key) + (extra?.GetValueOrDefault(key) ?? 0);
}
