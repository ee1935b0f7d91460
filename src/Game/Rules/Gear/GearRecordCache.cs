using System.Collections.Immutable;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>
/// Creates one record for each row of a gear type and keeps them, sorted by row number. Creates them again when the tables or
/// the language have changed.
/// </summary>
/// <param name="type">A type of the gear table, such as <see cref="GearDB.Staff"/>.</param>
/// <param name="create">Creates the record of a row. Rows for which it returns null are left out.</param>
internal sealed class GearRecordCache<T>(string type, Func<GearData, T?> create) where T : class
{
    private Core.Tables.Gear? cachedTable;
    private string cachedLanguage = "";
    private ImmutableArray<T> cachedRecords = [];

    public ImmutableArray<T> All
    {
        get
        {
            var currentTable = GearDB.Gears;
            if (currentTable == cachedTable && Loc.Lang == cachedLanguage) return cachedRecords;
            cachedRecords = [.. GearDB.OfType(type).Select(create).OfType<T>()];
            cachedTable = currentTable;
            cachedLanguage = Loc.Lang;
            return cachedRecords;
        }
    }
}
