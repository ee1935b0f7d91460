using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

public static partial class GearDB
{
    /// <summary>
    /// A new piece of a row with its options, in no list yet. Only staffs have a level; they roll like the weapon of
    /// that tier.
    /// </summary>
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
