using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Rules.Bag;

// Fainting: the hero loses all materials and the gear that he doesn't wear.
public static partial class Inventory
{
    /// <summary>Moves everything that the hero loses from the bag into these collections.</summary>
    public static void LoseBag(Dictionary<string, int> lostMats, List<GearItem> lostGear)
    {
        PeekBag(lostMats, lostGear);
        foreach (var key in Data.Mats.Keys.ToArray()) Data.Mats[key] = 0;
        foreach (var (list, category, isKept) in GetGearLists(Data))
        {
            var lost = list.FindAll(item => !isKept(item));
            // The category tells into which list a piece belongs when the player picks the bag up again.
            foreach (var item in lost) item.Cat = category;
            list.RemoveAll(lost.Contains);
        }
        NotifyChanged();
    }

    /// <summary>Adds everything that the hero would lose now to these collections. Changes nothing in the bag.</summary>
    public static void PeekBag(Dictionary<string, int> mats, List<GearItem> gear)
    {
        foreach (var (key, count) in Data.Mats)
            if (count > 0) mats[key] = count;
        foreach (var (list, _, isKept) in GetGearLists(Data)) gear.AddRange(list.Where(item => !isKept(item)));
    }

    private static (List<GearItem> List, string Category, Func<GearItem, bool> IsKeptWhenFainting)[] GetGearLists(InventoryData data) =>
    [
        (data.Weapons, GearDB.Weapon, IsWorn),
        (data.Armors, GearDB.Armor, static item => IsWorn(item) || GearDB.IsBase(item)),
        (data.Picks, GearDB.Pick, IsWorn),
        (data.Accs, GearDB.Acc, IsWorn),
        (data.Lanterns, GearDB.Lantern, item => item.LanternKey == data.LanternOn || item.LanternKey == LanternBalance.Basic),
    ];
}
