using System.Diagnostics;
using Lampwarren.Game.Field.Paths;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Speed;

/// <summary>
/// Measures how long one core takes to create the cave and to read it. A chunk may take 1 ms, the whole world 1.2 s, and reading a loaded
/// cell a few nanoseconds.
/// </summary>
[Command("WorldSpeed")]
public static class CaveGenerationBenchmark
{
    public static void Run(string[] args)
    {
        var worldTimes = new List<double>();
        var chunkTimes = new List<double>();
        for (var seed = 1; seed <= 5; seed++) MeasureGeneration(seed, worldTimes, chunkTimes);
        chunkTimes.Sort();
        Console.WriteLine($"whole world   {worldTimes.Min():0} ms best, {worldTimes.Max():0} ms worst of {worldTimes.Count} seeds");
        Console.WriteLine($"chunk         {chunkTimes[chunkTimes.Count / 2]:0.000} ms median, "
            + $"{chunkTimes[chunkTimes.Count * 99 / 100]:0.000} ms 99th percentile, {chunkTimes[^1]:0.000} ms worst");

        var grid = CreateGrid(seed: 1);
        // Nobody needs this sum. It only makes sure that the cells are really read.
        var sumOfPickTiers = 0;
        PrintTimePerCall("Get           ", "ns", unitsPerSecond: 1e9, callCount: 1000 * 40 * 40, () =>
        {
            for (var i = 0; i < 1000; i++)
                for (var y = 980; y < 1020; y++)
                    for (var x = 980; x < 1020; x++) sumOfPickTiers += grid.Get(x, y).Need;
        });
        var flow = new FlowField(grid);
        PrintTimePerCall("flow field    ", "µs", unitsPerSecond: 1e6, callCount: 1000, () =>
        {
            // The hero moves to and fro, so that the flow field must be calculated again each time.
            for (var i = 0; i < 1000; i++) flow.Update(new(1000 + i % 2, 1000), dt: 0);
        });
        var sight = new FieldSight(grid, saved: null);
        PrintTimePerCall("look around   ", "µs", unitsPerSecond: 1e6, callCount: 1000, () =>
        {
            for (var i = 0; i < 1000; i++) sight.Update(new(1000, 1000), dt: 1);
        });
    }

    /// <summary>Generates a whole cave. Adds its time and those of its chunks to the lists.</summary>
    private static void MeasureGeneration(int seed, List<double> worldTimes, List<double> chunkTimes)
    {
        var grid = CreateGrid(seed);
        var start = Stopwatch.GetTimestamp();
        for (var cy = WorldGrid.ChunkMin; cy <= WorldGrid.ChunkMax; cy++)
            for (var cx = WorldGrid.ChunkMin; cx <= WorldGrid.ChunkMax; cx++)
            {
                var chunkStart = Stopwatch.GetTimestamp();
                grid.EnsureChunk(cx, cy);
                chunkTimes.Add(Stopwatch.GetElapsedTime(chunkStart).TotalMilliseconds);
            }
        worldTimes.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    private static WorldGrid CreateGrid(int seed) => new(new WorldGenerator(seed, campCorner: new(1000, 1000), campSize: 8), null);

    /// <summary>Makes all calls 20 times. Prints the time of the fastest run, because compiling and other programs slow some runs down.</summary>
    private static void PrintTimePerCall(string name, string unit, double unitsPerSecond, int callCount, Action makeCalls)
    {
        var best = double.MaxValue;
        for (var i = 0; i < 20; i++)
        {
            var start = Stopwatch.GetTimestamp();
            makeCalls();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalSeconds);
        }
        Console.WriteLine($"{name}{best * unitsPerSecond / callCount:0.0} {unit}");
    }
}
