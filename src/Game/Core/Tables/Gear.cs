namespace Lampwarren.Game.Core.Tables;

public sealed class Gear : KeyedTable<int, GearData>
{
    protected override int KeyOf(GearData row) => row.idx;
}
