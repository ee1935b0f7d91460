namespace Lampwarren.Game.Core.Tables;

public sealed class GearAcc : KeyedTable<int, GearAccData>
{
    protected override int KeyOf(GearAccData row) => row.idx;
}
