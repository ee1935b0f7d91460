namespace Lampwarren.Game.Core.Tables;

/// <summary>Loads every data table at start-up and keeps it, by its type, for the whole run.</summary>
public sealed class TableManager
{
    public const string TableLabel = "Table";

    private readonly Dictionary<Type, TableBase> tables = [];

    private TableManager()
    {
    }

    public static TableManager Instance { get; } = new();

    /// <summary>The last loading went well.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>The loaded table of exactly this type, null when there is none.</summary>
    public T? GetTable<T>() where T : TableBase => tables.GetValueOrDefault(typeof(T)) as T;
}
