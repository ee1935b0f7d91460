namespace Lampwarren.Game.Core.Tables;

/// <summary>The base class of all tables. It finds the rows by the key in one of their columns.</summary>
public abstract class KeyedTable<TKey, TRow> : TableBase where TKey : notnull where TRow : class
{
    /// <summary>The rows in their authored order.</summary>
    public List<TRow> Rows { get; set; } = [];

    public Dictionary<TKey, TRow> RowsByKey { get; } = [];

    /// <summary>Fills <see cref="RowsByKey"/>. If two rows have the same key, the later one is used.</summary>
    public override void Load()
    {
        RowsByKey.Clear();
        RowsByKey.EnsureCapacity(Rows.Count);
        foreach (var row in Rows) RowsByKey[KeyOf(row)] = row;
    }

    public TRow? GetData(TKey? key) => key is not null && RowsByKey.TryGetValue(key, out var row) ? row : null;

    protected abstract TKey KeyOf(TRow row);
}
