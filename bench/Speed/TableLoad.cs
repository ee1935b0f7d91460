using System.Diagnostics;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Tables;

namespace Lampwarren.Bench.Speed;

/// <summary>How long all tables and texts take to load: the first time as in a fresh start, then warm.</summary>
public static class TableLoad
{
    public static void Run(string[] args)
    {
        // By then the game has written to its log and loaded assets.
        Log.Info("start");
        AssetLoader.Add("Bench/Any", () => "", "Bench");
        Finish(AssetLoader.LoadAll<string>("Bench"));
        for (var run = 1; run <= 5; run++)
        {
            StaticReset.RunAll();
            var watch = Stopwatch.StartNew();
            var loading = TableManager.Instance.LoadTables();
            while (loading.MoveNext()) Deliver();
            Console.WriteLine($"load {run}: {watch.Elapsed.TotalMilliseconds:0.0} ms");
        }
    }

    private static void Finish(AssetRequest<string> request)
    {
        while (!request.IsFinished) Deliver();
    }

    private static void Deliver()
    {
        Thread.Sleep(0);
        AssetLoader.CompleteLoads();
    }
}
