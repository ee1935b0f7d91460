using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Rules.Bag;

public static partial class Inventory
{
    /// <summary>Places for gear that isn't worn.</summary>
    public const int GearSlots = 25;

    public static GearItem? EquippedWeapon => Find(Data.Weapons, Data.WeaponOn);
    public static GearItem? EquippedArmor => Find(Data.Armors, Data.ArmorOn);
    public static GearItem? EquippedPick => Find(Data.Picks, Data.PickOn);

    public static int WornCount
    {
        get
        {
            var data = Data;
            var count = 0;
            if (EquippedWeapon != null) count++;
            if (EquippedArmor != null) count++;
            if (EquippedPick != null) count++;
            if (Find(data.Accs, data.AccOn) != null) count++;
            if (data.AccOn2 != data.AccOn && Find(data.Accs, data.AccOn2) != null) count++;
            if (LanternBalance.WornPiece != null) count++;
            return count;
        }
    }

    /// <summary>The hero wears this very piece, not only one like it.</summary>
    public static bool IsWorn(GearItem x) => x == EquippedWeapon || x == EquippedArmor || x == EquippedPick
        || x == AccBalance.Worn(1) || x == AccBalance.Worn(2) || x == LanternBalance.WornPiece;

    /// <summary>Pieces that aren't worn.</summary>
    public static int GearCount =>
        Data.Weapons.Count + Data.Armors.Count + Data.Picks.Count + Data.Accs.Count + Data.Lanterns.Count - WornCount;

    public static int GearRoom => Math.Max(0, GearSlots - GearCount);

    public static GearItem? Find(List<GearItem> list, int id)
    {
        foreach (var item in list)
            if (item.Id == id) return item;
        return null;
    }

    /// <summary>A new piece with an id of its own, not in any list yet.</summary>
    public static GearItem NewItem(int idx) => new() { Id = ++Data.Seq, Idx = idx };

    /// <summary>Gives a new hero something to hold and something to wear.</summary>
    public static void EnsureStart()
    {
        var data = Data;
        if (data.Started) return;
        data.Weapons.Add(NewItem(GearDB.Stick));
        data.WeaponOn = data.Weapons[^1].Id;
        data.Armors.Add(NewItem(GearDB.BasicCape));
        data.ArmorOn = data.Armors[^1].Id;
        data.Started = true;
        UserDataManager.Instance.Save();
    }
}
