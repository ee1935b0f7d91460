namespace Lampwarren.Game.Core.Tables;

/// <summary>All texts of the game, by their localisation key.</summary>
public sealed class Local : KeyedTable<string, LocalData>
{
    protected override string KeyOf(LocalData row) => row.key;
}
