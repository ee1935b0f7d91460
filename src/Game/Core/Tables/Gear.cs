namespace Lampwarren.Game.Core.Tables;

/// <summary>All pieces of gear, by their idx.</summary>
public sealed class Gear : KeyedTable<int, GearData>
{
    protected override int KeyOf(GearData row) => row.idx;
}
