using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>What a piece is by its row of the gear table.</summary>
public static class GearRowOf
{
    extension(GearItem item)
    {
        public GearData? Def => GearDB.Get(item.Idx);

        public int Grade => item.Def is { } row ? row.type is GearDB.Staff or GearDB.Acc ? item.Lv : row.grade : 0;

        /// <summary>The key of the staff, lantern or accessory that this piece is; null for anything else.</summary>
        public string? Staff => item.KeyIf(GearDB.Staff);
        public string? Lantern => item.KeyIf(GearDB.Lantern);
        public string? Acc => item.KeyIf(GearDB.Acc);

        public string? KeyIf(string type) => item.Def is { } row && row.type == type ? row.key : null;
    }
}
