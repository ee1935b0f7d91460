namespace Lampwarren.Game.Core.Tables;

/// <summary>The additional data of staffs, by the idx of their gear row.</summary>
public sealed class GearStaff : KeyedTable<int, GearStaffData>
{
    protected override int KeyOf(GearStaffData row) => row.idx;
}
