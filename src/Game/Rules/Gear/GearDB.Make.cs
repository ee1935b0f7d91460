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
        var row = Get(idx);
        if (row?.type == Staff)
        {
            item.Cat = Weapon;
            item.Lv = StaffBalance.ClampGrade(lv);
            row = Chain(Weapon, item.Lv);
        }
        if (row != null) item.Opts = FixedOptions(row) ?? CraftBalance.RollOptionsLv(row.opt_lv, row.opt_count, false);
        return item;
    }
}
