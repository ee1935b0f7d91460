namespace Lampwarren.Game.Core.Tables;

public sealed class Temp_Level : KeyedTable<int, Temp_LevelData>
{
    protected override int KeyOf(Temp_LevelData row) => row.level;
}
