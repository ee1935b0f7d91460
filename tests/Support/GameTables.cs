using Lampwarren.Engine.Assets;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Tests.Support;

/// <summary>The game's tables and texts, for any test that needs them.</summary>
public static class GameTables
{
    private static readonly Type[] All =
        [typeof(Local), typeof(Gear), typeof(GearAcc), typeof(GearCraft), typeof(GearLantern), typeof(GearStaff)];

    /// <summary>Loads everything now, without running frames.</summary>
    public static void Load(Action<bool>? done = null)
    {
        var loading = TableManager.Instance.LoadTables(done);
        while (loading.MoveNext())
        {
            Thread.Sleep(0);
            AssetLoader.CompleteLoads();
        }
    }

    /// <summary>Loads only these tables, made by the test, in place of the game's own.</summary>
    public static void LoadOnly(params TableBase[] tables)
    {
        _ = TableManager.Instance;
        foreach (var type in All)
        {
            var table = tables.FirstOrDefault(t => t.GetType() == type);
            AssetLoader.Add("Table/" + type.Name, () => table!, table == null ? [] : [TableManager.TableLabel]);
        }
        Load();
    }
}
