namespace Lampwarren.Game.Core.Tables;

/// <summary>The additional data of lanterns, by the idx of their gear row.</summary>
public sealed class GearLantern : KeyedTable<int, GearLanternData>
{
    protected override int KeyOf(GearLanternData row) => row.idx;
}
