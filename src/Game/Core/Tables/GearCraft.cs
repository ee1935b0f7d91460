namespace Lampwarren.Game.Core.Tables;

public sealed class GearCraft : KeyedTable<int, GearCraftData>
{
    protected override int KeyOf(GearCraftData row) => row.idx;
}
