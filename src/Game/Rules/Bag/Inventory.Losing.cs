using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Rules.Bag;

// When the hero faints, all materials and the gear that isn't worn stay behind.
public static partial class Inventory
{
    /// <summary>Moves what is lost into these containers; each piece notes what it is.</summary>
    public static void LoseBag(Dictionary<string, int> mats, List<GearItem> gear)
    {
        PeekBag(mats, gear);
        foreach (var key in Data.Mats.Keys.ToArray()) Data.Mats[key] = 0;
        foreach (var (list, cat, stays) in GearLists(Data))
        {
            var lost = list.FindAll(item => !stays(item));
            foreach (var item in lost) item.Cat = cat;
            list.RemoveAll(lost.Contains);
        }
        NotifyChanged();
    }

    /// <summary>Puts what would be lost now into these containers, and leaves everything where it is.</summary>
    public static void PeekBag(Dictionary<string, int> mats, List<GearItem> gear)
    {
        foreach (var (key, n) in Data.Mats)
            if (n > 0) mats[key] = n;
        foreach (var (list, _, stays) in GearLists(Data)) gear.AddRange(list.Where(item => !stays(item)));
    }

    /// <summary>Each list with the category of its pieces and which of them stay with the hero.</summary>
    private static (List<GearItem> List, string Cat, Func<GearItem, bool> Stays)[] GearLists(InventoryData data) =>
    [
        (data.Weapons, GearDB.Weapon, IsWorn),
        (data.Armors, GearDB.Armor, static x => IsWorn(x) || GearDB.IsBase(x)),
        (data.Picks, GearDB.Pick, IsWorn),
        (data.Accs, GearDB.Acc, IsWorn),
        (data.Lanterns, GearDB.Lantern, x => x.Lantern == data.LanternOn || x.Lantern == LanternBalance.Basic),
    ];
}
