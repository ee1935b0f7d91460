namespace Lampwarren.Game.Core.Tables;

/// <summary>The additional data of accessories, by the idx of their gear row.</summary>
public sealed class GearAcc : KeyedTable<int, GearAccData>
{
    protected override int KeyOf(GearAccData row) => row.idx;
}
