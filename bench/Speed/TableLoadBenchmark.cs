using System.Diagnostics;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Bench.Speed;

/// <summary>Measures how long all tables and texts take to load: once as after a fresh start, then four times again.</summary>
[Command("TableLoad")]
public static class TableLoadBenchmark
{
    public static void Run(string[] args)
    {
        // Use the log and the asset loader once, because the game has done this before it loads the tables.
        Log.Info("start");
        AssetLoader.Add("Bench/Any", () => "", "Bench");
        WaitFor(AssetLoader.LoadAll<string>("Bench"));
        for (var run = 1; run <= 5; run++)
        {
            StaticFieldReset.RunAll();
            var watch = Stopwatch.StartNew();
            var loading = TableManager.Instance.LoadTables();
            while (loading.MoveNext()) CompleteRequestsOfLoadedAssets();
            Console.WriteLine($"load {run}: {watch.Elapsed.TotalMilliseconds:0.0} ms");
        }
    }

    private static void WaitFor(AssetRequest<string> request)
    {
        while (!request.IsFinished) CompleteRequestsOfLoadedAssets();
    }

    private static void CompleteRequestsOfLoadedAssets()
    {
        Thread.Sleep(0);
        AssetLoader.CompleteReadyRequests();
    }
}
