using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Travel;

/// <summary>
/// Places that the player saved on the map and can travel to for a feather. The save always has ten slots. How many of them the
/// player can use depends on the camp level and the bag pass.
/// </summary>
public static class Waypoints
{
    public const int MaxSlots = 10;
    /// <summary>Numbers of places that every player can save from the beginning, and that the bag pass adds.</summary>
    public const int FreeSlots = 3, PassSlots = 5;
    /// <summary>Price of one journey in feathers.</summary>
    public const int Cost = 1;
    /// <summary>Smallest distances from a new place to the camp and to all other saved places, in cells.</summary>
    public const float CampNear = 14, Near = 6;

    public static int Feathers
    {
        get => UserDataManager.Instance.Data.Currency.Feathers;
        set => UserDataManager.Instance.Data.Currency.Feathers = Math.Max(0, value);
    }

    private static List<Waypoint?> Slots
    {
        get
        {
            var slots = UserDataManager.Instance.Data.Camp.Waypoints;
            while (slots.Count < MaxSlots) slots.Add(null);
            return slots;
        }
    }

    public static Waypoint? At(int slot) => slot is >= 0 and < MaxSlots ? Slots[slot] : null;

    /// <summary>Deletes places outside of the world, which a damaged save can contain. Otherwise the player could pay for a journey to nowhere.</summary>
    public static void RemoveOutsideWorld()
    {
        for (var i = 0; i < MaxSlots; i++)
            if (Slots[i] is { } place && !WorldGenerator.InWorld(new Vector2(place.X, place.Y))) Slots[i] = null;
    }

    /// <summary>Returns the number of slots that the player can use.</summary>
    public static int Cap()
    {
        var cap = FreeSlots;
        foreach (var level in CampLevels.All)
            if (level.Lv <= UserDataManager.Instance.Data.Camp.Lv) cap += level.WpSlot;
        if (Inventory.HasPass) cap += PassSlots;
        return Math.Min(cap, MaxSlots);
    }

    public static bool Locked(int slot) => slot >= Cap();

    /// <summary>Returns the number of all saved places, including those in slots that the player can't use any more.</summary>
    public static int Saved() => UserDataManager.Instance.IsLoaded ? Slots.Count(w => w != null) : 0;

    /// <summary>Returns how many of the slots that the player can use contain a place.</summary>
    public static int Used() => Slots.Take(Cap()).Count(w => w != null);

    public static int FreeIndex() => Slots.FindIndex(0, Cap(), w => w == null);

    public static void Set(int slot, Waypoint? waypoint)
    {
        Slots[slot] = waypoint;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Returns the name of a place without the coordinates that the map adds in brackets.</summary>
    public static string Place(Waypoint? waypoint)
    {
        var name = waypoint?.Name ?? "";
        var bracket = name.LastIndexOf('(');
        if (bracket > 0) name = name[..bracket].Trim();
        return name.Length > 0 ? name : Loc.Get("wp_saved_place");
    }
}
