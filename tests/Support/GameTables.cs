using Lampwarren.Engine.Assets;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Tests.Support;

/// <summary>The game's tables and texts, for any test that needs them.</summary>
public static class GameTables
{
    /// <summary>Loads everything now, without running frames.</summary>
    public static void Load()
    {
        var loading = TableManager.Instance.LoadTables();
        while (loading.MoveNext())
        {
            Thread.Sleep(0);
            AssetLoader.Deliver();
        }
    }
}
