using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Tables;

/// <summary>Loads all data tables when the game starts, and returns them by their type.</summary>
public sealed class TableManager
{
    public const string TableLabel = "Table";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = new TableManager());

    private readonly Dictionary<Type, TableBase> tables = [];

    /// <summary>Tests run several games in one process. Each game reads the tables anew, because an earlier one may have changed rows.</summary>
    private TableManager() => TableFiles.AddTablesToAssetLoader();

    public static TableManager Instance { get; private set; } = new();

    public bool IsLoaded { get; private set; }

    /// <summary>Loads all tables, even if they are loaded already.</summary>
    /// <param name="onComplete">Called with true if loading was successful.</param>
    public IEnumerator<Wait> LoadTables(Action<bool>? onComplete = null)
    {
        tables.Clear();
        IsLoaded = false;
        var request = AssetLoader.LoadAll<TableBase>(TableLabel);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Results.Count == 0)
        {
            // "The tables can't be loaded."
            Log.Error("[TableManager] 테이블 로드에 실패했습니다. label: " + TableLabel);
            if (request.Error != null) Log.Exception(request.Error);
            onComplete?.Invoke(false);
            yield break;
        }
        foreach (var table in request.Results)
        {
            table.Load();
            tables[table.GetType()] = table;
        }
        IsLoaded = true;
        // "Loaded ... tables."
        Log.Info($"[TableManager] 테이블 {tables.Count}개 로드 완료.");
        onComplete?.Invoke(true);
    }

    public T? GetTable<T>() where T : TableBase => tables.GetValueOrDefault(typeof(T)) as T;
}
