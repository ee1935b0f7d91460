using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Rules.Bag;

// Gear: the slots of the bag, and which pieces the hero wears.
public static partial class Inventory
{
    /// <summary>Slots for gear that isn't worn. Worn pieces need no slot.</summary>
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

    /// <summary>Whether the hero wears exactly this piece, and not just another one of the same kind.</summary>
    public static bool IsWorn(GearItem item) => item == EquippedWeapon || item == EquippedArmor || item == EquippedPick
        || item == AccBalance.Worn(1) || item == AccBalance.Worn(2) || item == LanternBalance.WornPiece;

    /// <summary>Number of pieces that aren't worn.</summary>
    public static int GearCount => Data.Weapons.Count + Data.Armors.Count + Data.Picks.Count + Data.Accs.Count + Data.Lanterns.Count - WornCount;

    public static int GearRoom => Math.Max(0, GearSlots - GearCount);

    public static GearItem? Find(List<GearItem> list, int id)
    {
        foreach (var item in list)
            if (item.Id == id) return item;
        return null;
    }

    /// <summary>Creates a piece with a new id. The caller adds it to a list.</summary>
    public static GearItem NewItem(int idx) => new() { Id = ++Data.Seq, Idx = idx };

    /// <summary>Gives a new hero the gear that everybody starts with.</summary>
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
