namespace Lampwarren.Game.Core.Tables;

public sealed class GearLantern : KeyedTable<int, GearLanternData>
{
    protected override int KeyOf(GearLanternData row) => row.idx;
}
