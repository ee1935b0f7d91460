namespace Lampwarren.Game.Core.Tables;

/// <summary>The recipes for crafting gear, by the idx of the gear row.</summary>
public sealed class GearCraft : KeyedTable<int, GearCraftData>
{
    protected override int KeyOf(GearCraftData row) => row.idx;
}
