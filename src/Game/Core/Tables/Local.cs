namespace Lampwarren.Game.Core.Tables;

public sealed class Local : KeyedTable<string, LocalData>
{
    protected override string KeyOf(LocalData row) => row.key;
}
