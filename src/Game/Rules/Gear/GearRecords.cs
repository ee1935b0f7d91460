using System.Collections.Immutable;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// One record for each gear row of a kind, by idx, made when first asked for and anew when other tables or another
/// language are there. Rows for which <paramref name="make"/> gives nothing have none.
/// </summary>
internal sealed class GearRecords<T>(string type, Func<GearData, T?> make) where T : class
{
    private Core.Tables.Gear? table;
    private string lang = "";
    private ImmutableArray<T> all = [];

    public ImmutableArray<T> All
    {
        get
        {
            var now = GearDB.Gears;
            if (now == table && Loc.Lang == lang) return all;
            all = [.. GearDB.OfType(type).Select(make).OfType<T>()];
            table = now;
            lang = Loc.Lang;
            return all;
        }
    }
}
