using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>Values that an owned piece of gear takes from its row of the gear table.</summary>
public static class GearItemExtensions
{
    extension(GearItem item)
    {
        public GearData? Def => GearDB.Get(item.Idx);

        /// <summary>Each staff or accessory has its own grade. All other gear has the grade in its row.</summary>
        public int Grade
        {
            get
            {
                if (item.Def is not { } row) return 0;
                return row.type is GearDB.Staff or GearDB.Acc ? item.Lv : row.grade;
            }
        }

        /// <summary>The key of the staff, null when the piece is no staff. The next two do the same for lanterns and accessories.</summary>
        public string? StaffKey => item.GetKeyIfOfType(GearDB.Staff);
        public string? LanternKey => item.GetKeyIfOfType(GearDB.Lantern);
        public string? AccessoryKey => item.GetKeyIfOfType(GearDB.Acc);

        public string? GetKeyIfOfType(string type) => item.Def is { } row && row.type == type ? row.key : null;
    }
}
