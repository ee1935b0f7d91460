using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Core.Save;

/// <summary>What a piece is by its row of the gear table.</summary>
public sealed partial class GearItem
{
    public GearData? Def => GearDB.Get(Idx);

    public int Grade => Def is { } row ? row.type is GearDB.Staff or GearDB.Acc ? Lv : row.grade : 0;

    /// <summary>The key of the staff, lantern or accessory that this piece is; null for anything else.</summary>
    public string? Staff => KeyIf(GearDB.Staff);
    public string? Lantern => KeyIf(GearDB.Lantern);
    public string? Acc => KeyIf(GearDB.Acc);

    public string? KeyIf(string type) => Def is { } row && row.type == type ? row.key : null;
}
