using Lampwarren.Engine.Assets;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Tests.Support;

public static class GameTables
{
    private static readonly Type[] All = [typeof(Local), typeof(Gear), typeof(GearAcc), typeof(GearCraft), typeof(GearLantern), typeof(GearStaff)];

    /// <summary>Loads all tables without running frames.</summary>
    public static void Load(Action<bool>? done = null)
    {
        var loading = TableManager.Instance.LoadTables(done);
        while (loading.MoveNext())
        {
            Thread.Sleep(0);
            AssetLoader.CompleteReadyRequests();
        }
    }

    /// <summary>Loads these tables of the test instead of the game's own.</summary>
    public static void LoadOnly(params TableBase[] tables)
    {
        // The manager registers the game's own tables when it is created. Create it first, and then replace them.
        _ = TableManager.Instance;
        foreach (var type in All)
        {
            var table = tables.FirstOrDefault(t => t.GetType() == type);
            // The manager loads every table that has this label. Tables that the test didn't pass get no label, so they aren't loaded.
            string[] labels = table == null ? [] : [TableManager.TableLabel];
            AssetLoader.Add("Table/" + type.Name, () => table!, labels);
        }
        Load();
    }
}
