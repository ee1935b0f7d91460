using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

// Creating new pieces.
public static partial class GearDB
{
    /// <summary>Creates a piece with its options without adding it to a list.</summary>
    /// <param name="staffGrade">Grade of a staff. It gets the options of a forged weapon of this tier. Ignored for all other gear.</param>
    public static GearItem Make(int rowNumber, int staffGrade)
    {
        var item = Inventory.NewItem(rowNumber);
        var optionSource = Get(rowNumber);
        if (optionSource?.type == Staff)
        {
            item.Cat = Weapon;
            item.Lv = StaffBalance.ClampGrade(staffGrade);
            optionSource = Chain(Weapon, tier: item.Lv); // The forged weapon of the same tier.
        }
        if (optionSource != null)
            item.Opts = FixedOptions(optionSource) ?? CraftBalance.RollOptionsLv(optionSource.opt_lv, optionSource.opt_count, isAccessory: false);
        return item;
    }
}
