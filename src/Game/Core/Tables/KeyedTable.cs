namespace Lampwarren.Game.Core.Tables;

/// <summary>The shape that every table shares: a list of rows, found by the key in one of their columns.</summary>
public abstract class KeyedTable<TKey, TRow> : TableBase where TKey : notnull where TRow : class
{
    public List<TRow> ListData { get; set; } = [];

    public Dictionary<TKey, TRow> DicData { get; } = [];

    /// <summary>A later row with the same key replaces the earlier one.</summary>
    public override void Load()
    {
        DicData.Clear();
        DicData.EnsureCapacity(ListData.Count);
        foreach (var row in ListData) DicData[KeyOf(row)] = row;
    }

    public TRow? GetData(TKey? key) => key is not null && DicData.TryGetValue(key, out var row) ? row : null;

    protected abstract TKey KeyOf(TRow row);
}
