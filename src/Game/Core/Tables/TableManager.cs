using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Core.Tables;

/// <summary>Loads every data table at start-up and keeps it, by its type, for the whole run.</summary>
public sealed class TableManager
{
    public const string TableLabel = "Table";

    private static readonly StaticReset Resets = new(() => Instance = new TableManager());

    private readonly Dictionary<Type, TableBase> tables = [];

    /// <summary>Offers the authored tables anew, so that each game begins with untouched rows.</summary>
    private TableManager() => TableFiles.Register();

    public static TableManager Instance { get; private set; } = new();

    /// <summary>The last loading went well.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>Loads and indexes all tables anew; the listener hears whether that went well.</summary>
    public IEnumerator<Wait> LoadTables(Action<bool>? onComplete = null)
    {
        tables.Clear();
        IsLoaded = false;
        var request = AssetLoader.LoadAll<TableBase>(TableLabel);
        while (!request.IsFinished) yield return Wait.NextFrame;
        if (request.Results.Count == 0)
        {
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
        Log.Info($"[TableManager] 테이블 {tables.Count}개 로드 완료.");
        onComplete?.Invoke(true);
    }

    /// <summary>The loaded table of exactly this type, null when there is none.</summary>
    public T? GetTable<T>() where T : TableBase => tables.GetValueOrDefault(typeof(T)) as T;
}
