namespace Lampwarren.Game.Core.Tables;

/// <summary>An example of a table with numbers as keys. The game doesn't use it.</summary>
public sealed class Temp_Level : KeyedTable<int, Temp_LevelData>
{
    protected override int KeyOf(Temp_LevelData row) => row.level;
}
