using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

// Creating new pieces.
public static partial class GearDB
{
    /// <summary>Creates a piece with its options without adding it to a list.</summary>
    /// <param name="idx">Number of its row in the gear table.</param>
    /// <param name="lv">Grade of a staff. It gets the options of a forged weapon of this tier. Ignored for all other gear.</param>
    public static GearItem Make(int idx, int lv)
    {
        var item = Inventory.NewItem(idx);
        var rowWithOptions = Get(idx);
        if (rowWithOptions?.type == Staff)
        {
            item.Cat = Weapon;
            item.Lv = StaffBalance.ClampGrade(lv);
            // A staff gets the options of the sword whose tier in the forge equals the staff's grade.
            rowWithOptions = Chain(Weapon, item.Lv);
        }
        if (rowWithOptions != null)
            item.Opts = FixedOptions(rowWithOptions) ?? CraftBalance.RollOptionsLv(rowWithOptions.opt_lv, rowWithOptions.opt_count, false);
        return item;
    }
}
