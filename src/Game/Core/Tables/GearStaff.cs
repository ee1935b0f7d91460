namespace Lampwarren.Game.Core.Tables;

public sealed class GearStaff : KeyedTable<int, GearStaffData>
{
    protected override int KeyOf(GearStaffData row) => row.idx;
}
