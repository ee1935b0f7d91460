using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

// Creating new pieces.
public static partial class GearDB
{
    /// <summary>Creates a piece with its options without adding it to a list.</summary>
    /// <param name="staffGrade">The grade of a new staff. Ignored when the piece is no staff.</param>
    public static GearItem Make(int rowNumber, int staffGrade)
    {
        var item = Inventory.NewItem(rowNumber);
        var row = Get(rowNumber);
        var optionSource = row;
        if (row?.type == Staff)
        {
            item.Cat = Weapon;
            item.Lv = StaffBalance.ClampGrade(staffGrade);
            // A staff has the attack and the options of the forged weapon whose tier equals its grade.
            optionSource = Chain(Weapon, tier: item.Lv);
        }
        if (optionSource != null)
            item.Opts = FixedOptions(optionSource) ?? CraftBalance.RollOptionsLv(optionSource.opt_lv, optionSource.opt_count, isAccessory: false);
        return item;
    }
}
