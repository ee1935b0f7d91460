using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Travel;

/// <summary>
/// Places that the player keeps on the map, to travel there for a feather. The save always has ten slots; how many of them
/// can be used depends on the camp and on the bag pass.
/// </summary>
public static class Waypoints
{
    public const int MaxSlots = 10;
    public const int FreeSlots = 3;
    /// <summary>More with the bag pass.</summary>
    public const int PassSlots = 5;
    /// <summary>Feathers for one trip.</summary>
    public const int Cost = 1;
    /// <summary>Cells that a new place keeps from the camp and from the other places.</summary>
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

    public static Waypoint? At(int i) => i is >= 0 and < MaxSlots ? Slots[i] : null;

    /// <summary>Forgets places that no world has, as a damaged save may hold them: nobody shall pay for a way there.</summary>
    public static void DropStrays()
    {
        for (var i = 0; i < MaxSlots; i++)
            if (Slots[i] is { } place && !WorldGenerator.InWorld(new Vector2(place.X, place.Y))) Slots[i] = null;
    }

    /// <summary>How many slots can be used.</summary>
    public static int Cap()
    {
        var cap = FreeSlots;
        foreach (var level in CampLevels.All)
            if (level.Lv <= UserDataManager.Instance.Data.Camp.Lv) cap += level.WpSlot;
        if (Inventory.HasPass) cap += PassSlots;
        return Math.Min(cap, MaxSlots);
    }

    public static bool Locked(int i) => i >= Cap();

    /// <summary>All kept places, also those whose slot can't be used any more.</summary>
    public static int Saved() => UserDataManager.Instance.IsLoaded ? Slots.Count(w => w != null) : 0;

    /// <summary>Places in slots that can be used.</summary>
    public static int Used() => Slots.Take(Cap()).Count(w => w != null);

    /// <summary>The first free slot, −1 for none.</summary>
    public static int FreeIndex() => Slots.FindIndex(0, Cap(), w => w == null);

    /// <summary>Fills a slot, or empties it.</summary>
    public static void Set(int i, Waypoint? w)
    {
        Slots[i] = w;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>The place's name without the cell that the map writes behind it.</summary>
    public static string Place(Waypoint? w)
    {
        var name = w?.Name ?? "";
        var bracket = name.LastIndexOf('(');
        if (bracket > 0) name = name[..bracket].Trim();
        return name.Length > 0 ? name : Loc.Get("wp_saved_place");
    }
}
